/*
 * Runs the statements that filters, fragments and `buildQuery` put together against a real
 * database, instead of comparing SQL text. Three rows are stored once and only read afterwards, so
 * the tests don't depend on each other's order. Most of them go through `find`, which turns the
 * matching rows into a short string of their ids.
 */
import { databaseService } from '@/platform/database';
import { sql, type Sql } from '@/platform/database/sql';
import { buildQuery, DatabaseBase } from './DatabaseBase';
import { type CompoundFilter, Filter } from './Filter';
import {
  getFilterQueryBase,
  getOrderByClauseMultipleIDs,
  getSearchStringQuery,
  JSONQUERY,
  reduceArray,
} from './fragments';
import { tables } from './registry';

/**
 * Holds an accent, both kinds of quotes, a percent sign, a backslash, a line break and a tab:
 * characters that SQL, a search pattern or JSON may treat in a special way.
 */
const name = 'École "50%" \\ O\'Brien\n\tpump';

beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'queries.db' });
  // The first two rows have entity ids that differ only in letter case, the second has a number as
  // text, and the third has nulls.
  await tables.Identifiers.saveEntitiesLocally([
    { identifierID: 'a', code: name, entityID: 'X', entityTypeID: 150 },
    { identifierID: 'b', code: '42', entityID: 'x', entityTypeID: 1870 },
    { identifierID: 'c', code: null, entityID: 'y', entityTypeID: null },
  ]);
});
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'queries.db' });
});

/**
 * The ids stand in the order of the result: `ab` means the first two rows, and an empty string
 * means that none matched.
 */
const find = async (condition: Sql, order = sql`identifierID`) => {
  const rows = await DatabaseBase.getData2<{ identifierID: string }>(
    'Identifiers',
    sql`SELECT identifierID FROM Identifiers WHERE ${condition} ORDER BY ${order}`,
  );
  return rows.map(({ identifierID }) => identifierID).join('');
};

// Two results are easy to get wrong. The empty list finds nothing even when the filter is turned
// round, and `another value` leaves out the row whose value is null.
test.each<[string, Filter | CompoundFilter, string]>([
  ['one text, in any letter case', new Filter('entityID', 'X'), 'ab'],
  ['a list of ids, in any letter case', new Filter('entityID', ['X', 'Y']), 'abc'],
  ['numbers in a text column', new Filter('code', [42]), 'b'],
  ['texts in a number column', new Filter('entityTypeID', ['150']), 'a'],
  ['no list', new Filter('entityID', [], true, true), ''],
  ['none of a list', new Filter('entityID', ['Y'], true, true), 'ab'],
  ['a part, in any letter case', new Filter('code', ['PUMP', '4'], false), 'ab'],
  ['nothing stored', new Filter('code', null), 'c'],
  ['something stored', new Filter('code', null, true, true), 'ab'],
  ['another value', new Filter('entityTypeID', 150, true, true), 'b'],
  [
    'one of two, and a third',
    new Filter('identifierID', 'a').and([new Filter('entityID', 'y').or([new Filter('entityID', 'x')])]),
    'a',
  ],
  ['an empty condition among others', new Filter('', 'x').or([new Filter('entityID', 'y')]), 'c'],
])('a filter finds %s', async (_, filter, expected) => {
  expect(await find(filter.queryString())).toBe(expected);
});

// The second case needs the brackets around the words: AND binds tighter than OR, so without them
// row b would come in through its 42 although its type isn't 150.
test.each<[string, Sql, string]>([
  ['every word', getSearchStringQuery(' éCOLE PUMP ', '', ['code', 'entityID']), 'a'],
  [
    'any word, among other conditions',
    sql`entityTypeID = 150 ${getSearchStringQuery('pump 42', 'Identifiers', ['code'], 'AND', true)}`,
    'a',
  ],
  ['no identifier', sql`identifierID IN (${reduceArray([])})`, ''],
  ['no picked item', getFilterQueryBase([], 'identifierID'), ''],
  ['parts of a list text', getFilterQueryBase([{ id: '4' }, { id: '50%' }], 'code', false), 'ab'],
])('a fragment finds %s', async (_, condition, expected) => {
  expect(await find(condition)).toBe(expected);
});

test('given pairs come first', async () => {
  // The comma as suffix lets another term follow. Row b has the given pair and gets 0, the others
  // get 1 and are sorted by id, which makes `bac`.
  const order = getOrderByClauseMultipleIDs(['entityID', 'entityTypeID'], [['x', 1870]], '', ',');
  expect(await find(sql`1`, sql`${order} identifierID`)).toBe('bac');
});

test('a list is sorted and cut as told', async () => {
  // `X` and `x` count as equal here, so the second term decides, and its descending order puts b
  // before a.
  const order = { terms: [{ property: 'entityID' }, { property: 'identifierID', ascending: false }] };
  const statement = buildQuery('Identifiers', ['identifierID'], null, order, 2, sql`code IS NOT NULL`);
  expect(await DatabaseBase.getData2('Identifiers', statement)).toEqual([
    { identifierID: 'b' },
    { identifierID: 'a' },
  ]);
});

test('a nested record holds any text, and defaults for what is missing', async () => {
  // `type` stays a number because it isn't treated as a string, whereas the `id` inside `inner`
  // becomes the text `150`. `inner` is JSON already and would be escaped into a text if it were
  // marked as a string.
  const record = JSONQUERY([
    { key: 'code', column: 'code' },
    { key: 'text', column: 'code', default: 'a "b"' },
    { key: 'type', column: 'entityTypeID', isString: false, default: 0 },
    { key: 'inner', column: JSONQUERY([{ key: 'id', column: 'entityTypeID' }]), isString: false },
  ]);
  const rows = await DatabaseBase.getData2<{ record: string }>(
    'Identifiers',
    sql`SELECT ${record} AS record FROM Identifiers WHERE identifierID <> 'b' ORDER BY identifierID`,
  );
  expect(rows.map((row) => JSON.parse(row.record))).toEqual([
    { code: name, text: name, type: 150, inner: { id: '150' } },
    { code: null, text: 'a "b"', type: 0, inner: { id: null } },
  ]);
});
