/*
 * Turns changed column values into text for a person: a title where one is found, then a line per
 * value. describeChange reads the stored row, drops columns that would tell a reader nothing, and
 * has valueText write the others by column type. An ID is written as the name of the row it points
 * to, which ownerOf and nameOf look up through the registry of tables.
 */
import dayjs from 'dayjs';

import { APPROVED, REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { translator, type TextKey } from '@/app/strings/translator';
import type { ColumnDefinition } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isTrue } from '@/KorvaneLib/Database/conversions';
import { getTableByEntityTypeID, tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';

/**
 * status and boardColumnID share one label. A column that is missing here gets its name from
 * inWords.
 */
const labels: Readonly<Record<string, TextKey>> = {
  start: 'scenes.reliability.workordersfilters.start',
  end: 'scenes.reliability.workordersfilters.end',
  notes: 'scenes.time.notes',
  status: 'utils.filters.status',
  boardColumnID: 'utils.filters.status',
  description: 'utils.taskdetailformatter.description',
  instructions: 'utils.taskdetailformatter.instructions',
  quantity: 'utils.taskdetailformatter.quantity',
  deleted: 'utils.alerts.messages.deletion',
  entityID: 'scenes.common.addasset.linkto',
};

/**
 * valueText looks these up with Number(value), so a status stored as text finds the same entry as
 * a number.
 */
const timerStatuses: Readonly<Record<number, TextKey>> = {
  [UNSUBMITTED]: 'scenes.time.status.pending',
  [SUBMITTED]: 'scenes.time.status.submitted',
  [APPROVED]: 'scenes.time.status.approved',
  [REJECTED]: 'scenes.time.status.rejected',
};

/** What nobody has typed or chosen. */
const UNTYPED = [
  ...['updatedOn', 'updatedByID', 'createdOn', 'entityTypeID', 'identifierTypeID'],
  ...['userModifiedQuantity', 'signatureFileID'],
];

/** "specialInstructions": "Special instructions". Most columns are called what their fields are. */
const inWords = (column: string) =>
  column
    .replace(/ID$/, '')
    .replace(/([a-z])([A-Z])/g, (_, end: string, start: string) => `${end} ${start.toLowerCase()}`)
    .replace(/^./, (first) => first.toUpperCase());

const nameIn = (row: AnyRow | null): string | null => {
  // The description steps in for a name that is null or undefined, not for an empty one. An empty
  // name gives null, and the callers then turn to the table for a name.
  const name = row && (row.name ?? row.description);
  return typeof name === 'string' && name ? name : null;
};

/** "completedByEmployeeID" names an employee. */
const namesRowOf = (columnName: string, { type, modelObject }: Table): boolean =>
  Boolean(modelObject) && columnName.toLowerCase().endsWith(type.primaryKey.toLowerCase());

/** By which the person knows the row again. */
export const titleOf = async (table: Table, row: AnyRow | null): Promise<string | null> =>
  row && (nameIn(row) ?? (await table.describe(row)));

/** The table of the rows that a column names. */
const ownerOf = (columnName: string, row: AnyRow): Table | undefined =>
  columnName === 'entityID'
    ? getTableByEntityTypeID(Number(row.entityTypeID))
    : (Object.values(tables) as Table[])
        .filter((table) => namesRowOf(columnName, table))
        .sort((one, other) => other.type.primaryKey.length - one.type.primaryKey.length)[0];

async function nameOf(owner: Table | undefined, id: string): Promise<string | null | undefined> {
  const row = (await owner?.getEntity(id)) as AnyRow | null | undefined;
  // Without an owner there is no row either, so the owner is certain to exist where getDisplayName
  // is called.
  return row && (nameIn(row) ?? owner!.getDisplayName(row));
}

async function valueText(table: Table, column: ColumnDefinition, row: AnyRow): Promise<string> {
  const value = row[column.columnName];
  // Must come before the switch, whose default would write null as "null". 0 and false count as
  // values and go on.
  if (value === null || value === undefined || value === '') return '–';
  if (table.tableName === 'Timers' && column.columnName === 'status') {
    const status = timerStatuses[Number(value)];
    // A status without an entry falls through and is written by its column type.
    if (status) return translator(status);
  }
  switch (column.columnType[0]) {
    case 'BOOLEAN':
      return translator(isTrue(value) ? 'global.yes' : 'global.no');
    case 'DATETIME':
      // dayjs writes the time in the zone of the device.
      return dayjs(value as string).format('MM/DD/YYYY h:mm A');
    case 'UNIQUEIDENTIFIER':
      // The || also catches an empty name, so an ID that leads to no name reads "…" and the raw ID
      // isn't shown.
      return (await nameOf(ownerOf(column.columnName, row), String(value))) || '…';
    case 'ARRAY':
      // Tells how many entries there are: three of them read "3".
      return Array.isArray(value) ? String(value.length) : '…';
    default:
      return String(value);
  }
}

/** A line for each value that the person has changed, under the name of what it belongs to. */
export async function describeChange(table: Table, id: string, changes: AnyRow): Promise<string> {
  const stored = (await table.getEntity(id)) as AnyRow | null;
  const lines = table.columnDefinitions
    .filter(({ columnName }) => columnName in changes && !UNTYPED.includes(columnName))
    .filter(({ columnName }) => !columnName.endsWith('IANA'))
    // A task's board comes with its status.
    .filter(({ columnName }) => columnName !== 'boardID' || !('boardColumnID' in changes))
    // Whoever enters planned hours says that they are there: that is no news where they are.
    .filter(
      ({ columnName }) => columnName !== 'deleted' || isTrue(changes.deleted) || isTrue(stored?.deleted),
    )
    .map(async (column) => {
      const { columnName } = column;
      const label = labels[columnName];
      const name = label ? translator(label) : inWords(columnName);
      // Changes win over stored values, and the stored ones fill the gaps: where just entityID has
      // changed, ownerOf still finds the entityTypeID it needs.
      return `${name}: ${await valueText(table, column, { ...stored, ...changes })}`;
    });
  const title = await titleOf(table, stored);
  // The lookups run side by side, yet Promise.all keeps the lines in the order of the column
  // definitions.
  return [...(title ? [title] : []), ...(await Promise.all(lines))].join('\n');
}
