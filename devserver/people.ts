/*
 * Describes the sample's tenants, the accounts that may enter them and the groups in which the
 * tenants are listed. Tenant numbers are written once and used by both accounts and groups, and
 * ids are asked of one seed by kind and key. The accounts are built afresh on each call, while the
 * groups are one array made when the module loads.
 */
import type { Account, TenantGroup } from './accounts';
import { Seed } from './sample/Seed';

const seed = new Seed('accounts');

export const tenants = {
  main: '1001',
  plant: '1002',
  depot: '1003',
  /** Has settings and people, but no work: the other end of a measurement. */
  empty: '1008',
  scale: '1009',
} as const;

/**
 * Options are spread last, so they replace the defaults. A list of `shardIDs` therefore takes the
 * place of the main tenant and is not added to it.
 */
const account = (
  userName: string,
  name: string,
  note: string,
  options: Partial<Pick<Account, 'terms' | 'singleSignOn' | 'isSysAdmin' | 'shardIDs'>> = {},
): Account => {
  // The first word becomes the first name and the rest, joined again, the last name; a single word
  // leaves the last name empty.
  const [firstName = '', ...lastName] = name.split(' ');
  return {
    userID: seed.id('user', userName),
    userName,
    firstName,
    lastName: lastName.join(' '),
    password: 'sample',
    terms: 'Accepted',
    singleSignOn: false,
    isSysAdmin: false,
    shardIDs: [tenants.main],
    note,
    ...options,
  };
};

/** Made anew for each server, since accounts change while it runs. */
export function sampleAccounts(scale: boolean): Account[] {
  // Without `scale` this gives 1001, 1002, 1003 and 1008; with it 1009 comes too, and so does the
  // account at the end of the list that belongs to that tenant alone.
  const several: string[] = Object.values(tenants).filter((shardID) => scale || shardID !== tenants.scale);
  return [
    account('tech@sample.test', 'Zoë Brannigan', 'a technician'),
    account('lead@sample.test', "Seán O'Rourke", 'a supervisor with all rights'),
    account('admin@sample.test', 'Marguerite Lefèvre', 'several tenants, may act as others', {
      isSysAdmin: true,
      shardIDs: several,
    }),
    account('new@sample.test', 'José Núñez', 'has new terms of service to accept', { terms: 'NotAccepted' }),
    account('updated@sample.test', 'Ingrid Sørensen', 'has updated terms to accept', { terms: 'Updated' }),
    account('sso@sample.test', 'Tomáš Dvořák', 'signs in on a web page', { singleSignOn: true }),
    account('empty@sample.test', 'Nell Okafor', 'a tenant without work', { shardIDs: [tenants.empty] }),
    account(
      'plant@sample.test',
      'Priya Raman',
      'completes tasks with signature, scan, readings and checked-out parts',
      { shardIDs: [tenants.plant] },
    ),
    ...(scale
      ? [account('scale@sample.test', 'Priya Raman', '20,000 work orders', { shardIDs: [tenants.scale] })]
      : []),
  ];
}

/**
 * The large tenant is listed here whether or not `sampleAccounts` was asked for `scale`. The first
 * group has no name, so whoever reads a group must expect null.
 */
export const tenantGroups: TenantGroup[] = [
  {
    groupID: seed.id('group', 1),
    name: null,
    shards: [{ shardID: tenants.main, displayName: 'Alder Ridge Field Services' }],
  },
  {
    groupID: seed.id('group', 2),
    name: 'Plants',
    shards: [
      { shardID: tenants.plant, displayName: 'North Plant' },
      { shardID: tenants.depot, displayName: "Côté & Sons' Depot" },
    ],
  },
  {
    groupID: seed.id('group', 3),
    name: 'Measuring',
    shards: [
      { shardID: tenants.empty, displayName: 'Empty company' },
      { shardID: tenants.scale, displayName: 'Large company' },
    ],
  },
];
