/*
 * Tests the grouping and search of the labour list on rows that were stored in a database and read
 * back, and the check-out rule on parts built by hand.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import type { LineItemListRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { canCheckOut, idOfRow, laborDays } from './listRules';

withDatabase();

test('a day lists its authorisations first, and a search finds only line items', async () => {
  await storeJobWork();
  await tables.PreworkAuthorizations.saveEntityLocally({
    preworkAuthorizationID: 'later',
    jobID: 'job',
    startOfService: '2024-03-09T12:00:00Z',
    signaturePrintedName: 'Ann',
  });
  const lineItems = await tables.Assignments.getAssignments('job', { includeInProductionSchedule: 1 });
  const authorizations = await tables.PreworkAuthorizations.getPreworkAuthorizations('job');
  const shown = (searchText: string) =>
    laborDays(lineItems, authorizations, searchText).map(({ data }) => data.map(idOfRow));

  // A blank search counts as none. The authorisation has a day of its own ahead of the line items,
  // and it drops out once the search has text, although its signer is called Ann.
  expect(shown(' ')).toEqual([['later'], ['go', 'weld', 'grind']]);
  expect(shown('ANN')).toEqual([['weld', 'grind']]);
  expect(shown(' ann')).toEqual([]);
});

// The second case needs the rounding: unrounded, 0.7 + 0.1 is just below 0.8 and would pass as not
// fully taken. In the third, the empty quantity counts as 0, and 0 is not less than 0.
test.each([
  [{ quantity: '3.0', totalTaken: 2 }, true],
  [{ quantity: '0.8', totalTaken: 0.7 + 0.1 }, false],
  [{ quantity: '', totalTaken: 0 }, false],
  [{ quantity: '3', totalTaken: 0, productID: '' }, false],
])('whether %j can be checked out: %s', (part, expected) => {
  expect(canCheckOut({ part: JSON.stringify({ productID: 'belt', ...part }) } as LineItemListRow)).toBe(
    expected,
  );
});
