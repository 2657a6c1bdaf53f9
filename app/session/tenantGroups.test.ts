/*
 * Checks the order of groups, the mark for local data and the search on one shared, already
 * arranged list.
 */
import { arrangeGroups, searchTenants } from './tenantGroups';

/**
 * The tenant's ID is the first letter of its name: 'South' becomes 'S', which the file names below
 * refer to.
 */
const group = (name: string | null, ...names: string[]) => ({
  groupID: String(name),
  name,
  shards: names.map((displayName) => ({ shardID: displayName.slice(0, 1), displayName })),
});

/**
 * For u1 both Depot and South have a file, but South comes first in this unsorted input, so it
 * alone is marked.
 */
const groups = arrangeGroups(
  [group('alpha', 'North Plant', 'South'), group('Zeta', 'Depot'), group(null, 'Main')],
  'u1',
  ['D-u1.db', 'S-u1.db', 'N-u2.db'],
);

test('groups without a name come first, the others by their letters; one tenant is marked as being here', () => {
  expect(groups.map(({ name }) => name)).toEqual([null, 'Zeta', 'alpha']);
  const here = groups.flatMap(({ shards }) => shards).filter(({ downloaded }) => downloaded);
  expect(here.map(({ displayName }) => displayName)).toEqual(['South']);
});

test.each([
  ['north', ['North Plant']],
  ['o', ['Depot', 'North Plant', 'South']],
  ['  ', ['Main', 'Depot', 'North Plant', 'South']],
  ['nothing', []],
])('searching for %p', (text, expected) => {
  const found = searchTenants(groups, text);
  expect(found.flatMap(({ shards }) => shards.map(({ displayName }) => displayName))).toEqual(expected);
  expect(found.every(({ shards }) => shards.length > 0)).toBe(true);
});
