/*
 * Maps a row of each registered table twice, once whole and once cut down to `columnsOf`, and
 * expects equal entries, so a column that the mapping uses but `columnsOf` omits fails here.
 */
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { SelectionListItem } from './SelectionListItem';

test('lists read all columns that their rows are drawn from', () => {
  for (const table of Object.values(tables) as Table[]) {
    // A null name brings out the columns that matter only when a row has no name.
    for (const name of ['A name', null]) {
      const whole: AnyRow = Object.fromEntries(table.columns.map((column) => [column, `Any ${column}`]));
      if ('name' in whole) whole.name = name;
      const read = Object.fromEntries(
        SelectionListItem.columnsOf(table).map((column) => [column, whole[column]]),
      );
      const [full, short] = [whole, read].map((row) => {
        const { id, name: title, subtitleText } = SelectionListItem.listItemMapper(row, table);
        return { table: table.tableName, id, title, subtitleText };
      });
      expect(short).toEqual(full);
    }
  }
});
