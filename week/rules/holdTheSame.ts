/*
 * Compares each phone with a fresh one of the same owner, table by table and column by column.
 * readRows fetches the rows of both, compare pairs them by primary key, and describe writes out
 * what differs. A finding names the table, the row and what either side holds; no findings mean
 * that both hold the same.
 */
import type { ColumnDefinition } from '@/KorvaneLib/Database/columns';
import type { StoredRow } from '@/platform/database/contract';
import type { Phone } from '@/week/Phone';
import type { Week } from '@/week/Week';

/** What each device notes for itself. */
const OWN = new Set([
  'modDate',
  'patchID',
  'expirationDate',
  'lastViewedTime',
  'signatureData',
  'currentSubmittedFormIDs',
  'nextSubmittedFormIDs',
]);

/** The answers of a deleted draft leave the phone, and stay at the office. */
async function readRows({ app }: Phone, tableName: string): Promise<StoredRow[]> {
  const rows = await app.readTable(tableName);
  if (tableName !== 'FormItem') return rows;
  const forms = await app.readTable('FormSubmission');
  const deleted = forms.flatMap((form) => (form.deleted ? [form.formSubmissionID] : []));
  // Left out on both phones, or the fresh one would be reported for answers that the other has
  // dropped.
  return rows.filter(({ formSubmissionID }) => !deleted.includes(formSubmissionID!));
}

const describe = (row: StoredRow | undefined, columns: readonly string[]) =>
  row ? JSON.stringify(Object.fromEntries(columns.map((column) => [column, row[column]]))) : 'nothing';

async function compare(phone: Phone, fresh: Phone): Promise<string[]> {
  const findings: string[] = [];
  for (const table of Object.values(phone.app.tables)) {
    if (!table.modelObject) continue;
    const { primaryKey } = table.type;
    // The keys are in lower case, so that an ID written in capitals on one side still meets its
    // row on the other.
    const read = async (from: Phone) =>
      new Map(
        (await readRows(from, table.tableName)).map((row) => [String(row[primaryKey]).toLowerCase(), row]),
      );
    const [here, there] = [await read(phone), await read(fresh)];
    // The IDs of both sides, so that a row is found whether it is missing here or there.
    for (const id of new Set([...here.keys(), ...there.keys()])) {
      const [own, wanted] = [here.get(id), there.get(id)];
      // A flag that nobody has set is not set.
      const valueIn = (row: StoredRow | undefined, { columnName, columnType }: ColumnDefinition) =>
        row && columnType[0] === 'BOOLEAN' ? (row[columnName] ?? 0) : row?.[columnName];
      const columns = table.columnDefinitions
        .filter((column: ColumnDefinition) => valueIn(own, column) !== valueIn(wanted, column))
        .map(({ columnName }: ColumnDefinition) => columnName)
        .filter((column: string) => !OWN.has(column));
      if (columns.length === 0) continue;
      // Where one side has no row, the key is enough. Otherwise only the columns that differ are
      // shown, with both values.
      const shown = own && wanted ? columns : [primaryKey];
      findings.push(
        `${table.tableName} ${id}: ${phone.owner} has ${describe(own, shown)}, the office ${describe(wanted, shown)}`,
      );
    }
  }
  return findings;
}

/** What the office holds is what a new phone of the same person downloads. */
export async function holdTheSame(week: Week): Promise<string[]> {
  const findings: string[] = [];
  for (const phone of week.phones) {
    const fresh = await week.newPhone(phone.owner);
    findings.push(...(await compare(phone, fresh)));
    // Each fresh phone is removed before the next one is made, so there is only one of them at a
    // time here.
    await fresh.remove();
  }
  return findings;
}
