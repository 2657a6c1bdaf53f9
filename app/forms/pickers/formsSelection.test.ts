/*
 * Checks which rows a dropdown offers for a filter, a search text and a region, and what happens
 * while a question named by the filter has no answer. Three assets, differing in client and
 * region, are saved before each test.
 */
import { createFormItem, type AnswerValue } from '@/app/forms/engine/answers';
import type { DropdownFilter } from '@/app/forms/engine/template';
import { tables } from '@/KorvaneLib/Database/registry';
import { ask } from '@/testing/forms';
import { withDatabase } from '@/testing/withDatabase';
import { readPicks, unansweredReferences } from './formsSelection';

withDatabase();
beforeEach(() =>
  tables.Asset.saveData([
    { assetID: 'pump', unitID: 'A-1', description: 'Pump', clientID: 'mine', regionID: 'north' },
    { assetID: 'fan', unitID: 'A-2', description: 'Fan', clientID: 'port', regionID: 'south' },
    { assetID: 'belt', unitID: 'B-3', description: 'Fan belt', clientID: 'mine' },
  ]),
);

/**
 * The default stands in for undefined alone, so a null passed by a test does reach the answer.
 */
const listing = async (filter: DropdownFilter, value: AnswerValue = 'mine') => ({
  question: { dropdown: { source: 'Assets', filter } },
  formItems: { Customer: { ...(await createFormItem(ask('Customer', 'dropdown'), 'form', 'check')), value } },
  selectedItems: [],
});

// "Customer" names an answer and resolves to its value "mine", whereas "port" matches no answer
// and is taken as the id itself. In the third case the client rules and `values` is ignored, or
// nothing would be left.
test.each<[DropdownFilter, string, string[]]>([
  [{}, 'a-2 - fan', ['fan']],
  [{ clientID: 'Customer' }, '', ['pump', 'belt']],
  [{ clientID: 'port', field: 'unitID', values: ['A-1'] }, '', ['fan']],
  [{ field: 'unitID', values: ['A-1'] }, '', ['pump']],
  [{ field: 'unitID', values: [] }, '', []],
  [{ field: '0) OR (1', values: ['A-1'] }, 'fan', ['fan', 'belt']],
  [{ usersRegion: 'true' }, '', ['pump', 'belt']],
])('the filter %j and the search "%s" offer %j', async (filter, searchText, ids) => {
  // The region matters just where `usersRegion` is set: "north" then keeps the pump and the belt,
  // which has no region.
  const picks = await readPicks(await listing(filter), searchText, 'north');
  expect(picks.map(({ id }) => id)).toEqual(ids);
});

test.each(['', null])('nothing is offered while the question that a filter names holds %j', async (value) => {
  const unanswered = await listing({ clientID: 'Customer' }, value);
  expect(await readPicks(unanswered, '')).toEqual([]);
  expect(unansweredReferences(unanswered)).toEqual([
    { key: 'error-client', message: 'Filter this list by answering the question: "Customer"' },
  ]);
});
