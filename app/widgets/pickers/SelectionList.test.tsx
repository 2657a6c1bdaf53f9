/*
 * Runs the selection list against a database file filled with 250 asset types. The tests cover the
 * order of chosen rows, search beyond the first page, how many rows are read, double taps,
 * leaving, and a retry after a failed read. Reported choices collect in a shared array that is
 * emptied before each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import type { ChosenEntry } from './pickerRows';
import { SelectionList, type SelectionListProps } from './SelectionList';

// A busy machine may take long between two taps.
doubleTap.interval = 60_000;
const file = 'selectionList.db';
/**
 * Padding to three digits makes the order by name equal the order by number, so Type 002 comes
 * before Type 010.
 */
const names = Array.from({ length: 250 }, (_, index) => `Type ${String(index).padStart(3, '0')}`);

// Each test gets its own filled database, so no rows carry over.
beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: file });
  await tables.AssetType.saveData(names.map((name) => ({ assetTypeID: `id ${name}`, name })));
});
// The connection is closed before its file is deleted.
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: file });
});

const calls: ChosenEntry[][] = [];
const onCancel = jest.fn();
// splice returns the removed entries; void keeps the hook from returning them.
beforeEach(() => void calls.splice(0));

async function open(props: Partial<SelectionListProps> = {}) {
  render(
    <SelectionList
      entityType={tables.AssetType}
      onSelectedItem={(entries) => calls.push(entries)}
      onCancel={onCancel}
      {...props}
    />,
  );
  // The list appears only after the first read, so callers of open can look at rows at once.
  await screen.findByTestId('list');
}
const listed = () => (screen.getByTestId('list').props.data as ChosenEntry[]).map(({ name }) => name);
/**
 * Waits in real time inside act, so that state changes from reads and delays are applied before
 * the next check.
 */
const settle = (time = 250) => act(() => new Promise((resolve) => setTimeout(resolve, time)));

test('chosen rows lead, the last of them first; a search finds rows beyond those shown', async () => {
  // A selected item may be a bare id or an object with one.
  await open({ isMultiSelect: true, selectedItems: ['id Type 001', { id: 'id Type 003' }] });
  expect(listed()).toHaveLength(100);
  expect(listed().slice(0, 4)).toEqual(['Type 003', 'Type 001', 'Type 000', 'Type 002']);
  expect(screen.getByTestId('Type 001-CheckBox-true')).toBeTruthy();

  // Matches inside the name and in any case: Type 200 to Type 249 make the 50 rows expected, all
  // of them beyond the first 100.
  fireEvent.changeText(screen.getByTestId('searchbar'), 'PE 2');
  await settle(450);
  expect(listed()).toHaveLength(50);
  fireEvent.press(screen.getByText('Type 200'));
  fireEvent.press(screen.getByText('Save'));
  await settle();
  const entries = calls[0]!;
  // The report keeps the order of choosing, with earlier choices first, unlike the list, which
  // puts the last one on top.
  expect(entries.map(({ id }) => id)).toEqual(['id Type 001', 'id Type 003', 'id Type 200']);
  // The list reads a few columns; its callers get the whole row.
  expect(entries[2]).toMatchObject({ name: 'Type 200', entity: { createdOn: null } });
});

test('a long table opens with the rows that are shown, chosen and associated ones from its end among them', async () => {
  // The spy lets the calls through and only records their answers.
  const read = jest.spyOn(tables.AssetType.db, 'getData2');
  const selectedItems = ['id Type 240', 'id Type 001', 'id Type 230', 'id Type 220'];
  const filter = new Filter('name', 'Type 220', true, true);
  await open({ isMultiSelect: true, selectedItems, filter, associatedItemID: 'id Type 249' });
  // Type 220 is chosen too, but the filter keeps it out, so Type 230 is followed by Type 001.
  expect(listed().slice(0, 4)).toEqual(['Type 240', 'Type 230', 'Type 001', 'Type 000']);
  expect(screen.getByText('Type 249')).toBeTruthy();
  const answers = await Promise.all(read.mock.results.map(({ value }) => value));
  // Counts row objects, so a row read twice would count twice. 103 fits a page of 100 plus Type
  // 240, Type 230 and Type 249 from the end; Type 001 is in the page already.
  expect(new Set(answers.flat()).size).toBe(103);
  read.mockRestore();
});

test('a tap picks one row, a hasty second one does not take it back, and the way out changes nothing', async () => {
  await open({ selectedItems: [{ id: 'id Type 001', name: 'Type 001' }] });
  fireEvent.press(screen.getByText('Type 002'));
  fireEvent.press(screen.getByText('Type 002'));
  await settle();
  // One call with one row: a second tap that got through would have added another call.
  expect(calls.map((entries) => entries.map(({ name }) => name))).toEqual([['Type 002']]);

  fireEvent.press(screen.getByTestId('headerlefticon'));
  expect(onCancel).toHaveBeenCalled();
  // Leaving calls onCancel and reports no choice.
  expect(calls).toHaveLength(1);
});

test('rows that can not be read are told, and read again', async () => {
  // Only the first read fails; the next one reaches the database again, so Retry can succeed.
  const read = jest.spyOn(tables.AssetType.db, 'getData2').mockRejectedValueOnce(new Error('busy'));
  render(
    <SelectionList entityType={tables.AssetType} query={sql`SELECT * FROM AssetType`} onCancel={onCancel} />,
  );
  fireEvent.press(await screen.findByTestId('Retry'));
  await screen.findByTestId('list');
  read.mockRestore();
  expect(listed()).toHaveLength(100);
});
