/*
 * Keeps one company for each tenant and fills it with sample data on the first request. Later
 * requests get the same object, so changes made to it last as long as this instance does. The
 * accounts are made up front, because they decide which tenants exist and who their users are.
 */
import { Accounts } from './accounts';
import { Company } from './Company';
import { BadRequest } from './http';
import { sampleAccounts, tenantGroups, tenants } from './people';
import { makeSample } from './sample';
import { largeSize, smallSize, type SampleSize } from './sample/Sample';

/** Whether there is a large company, or what it has less than usual. */
export type Scale = boolean | Partial<SampleSize>;

/** The tenants' data, each made when it is first asked for. */
export class Companies {
  readonly accounts: Accounts;
  private readonly made = new Map<string, Company>();

  /**
   * Holds just the tenants of unusual size. Others find nothing here and get `smallSize`.
   */
  private readonly sizes: Record<string, SampleSize>;

  constructor(scale: Scale) {
    this.accounts = new Accounts(sampleAccounts(Boolean(scale)), tenantGroups);
    // Spreading `false` adds nothing, so a plain true or false leaves the large size as it is, and
    // an object overrides just the numbers it names.
    this.sizes = {
      [tenants.scale]: { ...largeSize, ...(typeof scale === 'object' && scale) },
      [tenants.empty]: { ...smallSize, workOrders: 0 },
    };
  }

  get(shardID: string): Company {
    let company = this.made.get(shardID);
    if (!company) {
      const users = this.accounts.all.filter((account) => account.shardIDs.includes(shardID));
      // A tenant exists if some account may enter it. Throwing here keeps an unknown identifier
      // out of `made`.
      if (users.length === 0) throw new BadRequest('There is no such tenant.');
      company = new Company(shardID, makeSample(shardID, this.sizes[shardID] ?? smallSize, users));
      this.made.set(shardID, company);
    }
    return company;
  }
}
