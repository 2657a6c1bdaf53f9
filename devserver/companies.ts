import { Accounts } from './accounts';
import { Company } from './Company';
import { BadRequest } from './http';
import { sampleAccounts, tenantGroups, tenants } from './people';
import { makeSample } from './sample';
import { largeSize, smallSize, type SampleSize } from './sample/Sample';

const sizes: Record<string, SampleSize> = {
  [tenants.scale]: largeSize,
  [tenants.empty]: { assets: 0, workOrders: 0, tasksPerWorkOrder: 0 },
};

/** The tenants' data, each made when it is first asked for. */
export class Companies {
  readonly accounts: Accounts;
  private readonly made = new Map<string, Company>();

  constructor(scale: boolean) {
    this.accounts = new Accounts(sampleAccounts(scale), tenantGroups);
  }

  get(shardID: string): Company {
    let company = this.made.get(shardID);
    if (!company) {
      const users = this.accounts.all.filter((account) => account.shardIDs.includes(shardID));
      if (users.length === 0) throw new BadRequest('There is no such tenant.');
      company = new Company(shardID, makeSample(shardID, sizes[shardID] ?? smallSize, users));
      this.made.set(shardID, company);
    }
    return company;
  }
}
