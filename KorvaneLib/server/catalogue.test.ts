/*
 * Keeps the table registry, the sample server and the lists of a download in step.
 */
import { downloadableLists, lists } from '@/devserver/catalogue';
import { tables } from '@/KorvaneLib/Database/registry';
import { globalModelObjects } from './catalogue';
import { CHART_LISTS } from '@/KorvaneLib/Database/tables/pm/chartData';

test('every table that the server fills is asked for, and the sample server knows its list', () => {
  const filled = Object.values(tables).flatMap(({ modelObject, tableName, type }) =>
    modelObject === null ? [] : [[modelObject, { table: tableName, key: type.primaryKey }] as const],
  );
  expect(Object.fromEntries(filled)).toEqual(lists);
  // Sorted, because order doesn't matter here; a list entered twice on one side only still fails.
  expect([...globalModelObjects.flat(), ...CHART_LISTS].sort()).toEqual([...downloadableLists].sort());
});
