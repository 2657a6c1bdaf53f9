import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { OrderTerm } from '@/KorvaneLib/Database/DatabaseBase';
import { reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { type AddressLine, getAddressSingleLine } from './getAddressSingleLine';

/** A row as pickers show and hand it out: the row's own fields, and these. */
export interface PickerEntry extends AnyRow {
  id: string;
  name: string;
  /** A second line. */
  subtitleText?: string | null;
  /** At the right end of a row that is picked alone. */
  value?: string | null;
}

interface Peculiarity {
  /** What the mapping reads beside the key and the columns that name a row. */
  columns: readonly string[];
  map?: (row: AnyRow) => Partial<PickerEntry>;
  /** The name that `map` gives, as an SQL expression. */
  name?: string;
}

const peculiarities = new Map<Table, Peculiarity>([
  [tables.Components, { columns: [], map: ({ description }) => ({ name: description as string }) }],
  [
    tables.JobLocations,
    {
      columns: ['street', 'street2', 'city', 'state', 'postalCode', 'latitude', 'longitude'],
      map: (row) => ({ subtitleText: getAddressSingleLine(row as AddressLine) }),
    },
  ],
  // A place without a name is known by one of these.
  [tables.Location, { columns: ['street', 'latitude', 'longitude'] }],
  [tables.Routes, { columns: [], map: () => ({ sequenceNumber: '' }) }],
  [
    tables.StockroomOrganizationAreaTable,
    { columns: ['quantity'], map: ({ quantity }) => ({ value: quantity ? `Qty: ${String(quantity)}` : '' }) },
  ],
  [
    tables.Tasks,
    {
      columns: ['taskExternalMessagingID'],
      map: ({ description, taskExternalMessagingID }) => ({
        name: String(description || (taskExternalMessagingID ?? '')),
      }),
      name: `CASE WHEN description <> '' THEN description ELSE taskExternalMessagingID END`,
    },
  ],
]);

export class SelectionListItem {
  readonly id: string;
  readonly name: string;
  readonly mappedItem: PickerEntry;

  constructor(row: AnyRow, table?: Table | null) {
    this.mappedItem = SelectionListItem.listItemMapper(row, table);
    this.id = this.mappedItem.id;
    this.name = this.mappedItem.name;
  }

  /** The picker's entry for a row of the table, or for a ready one with `id` and `display`. */
  static listItemMapper(row: AnyRow, table?: Table | null): PickerEntry;
  static listItemMapper(row: AnyRow | null | undefined, table?: Table | null): PickerEntry | null;
  static listItemMapper(row: AnyRow | null | undefined, table?: Table | null): PickerEntry | null {
    if (!row) return null;
    if (row.display && row.id) return { ...row, name: row.display } as PickerEntry;
    if (!table) {
      reportDatabaseError(
        'Missing entity type or id and display inside raw query in  item in SelectionListItem.listItemMapper',
      );
      return { ...row } as PickerEntry;
    }
    const { primaryKey } = table.type;
    return {
      ...row,
      id: (primaryKey in row ? row[primaryKey] : row.id) as string,
      name: table.getDisplayName(row) || (row.name as string),
      ...peculiarities.get(table)?.map?.(row),
    };
  }

  /** The columns that `listItemMapper` needs of the table's rows. */
  static columnsOf(table: Table): string[] {
    const { primaryKey, displayName } = table.type;
    const names = displayName.split(',').map((name) => name.trim());
    const wanted = new Set([primaryKey, ...names, 'name', ...(peculiarities.get(table)?.columns ?? [])]);
    return table.columns.filter((column) => wanted.has(column));
  }

  /** The name that `listItemMapper` gives to a row with these columns, as an SQL expression. */
  static nameQuery(columns: ReadonlySet<string>, table?: Table | null): string {
    const own = table && (peculiarities.get(table)?.name ?? table.displayNameQuery(columns));
    const name = columns.has('name') ? `IFNULL(NULLIF(${own || "''"}, ''), name)` : own || "''";
    return columns.has('display') && columns.has('id') ? `IFNULL(NULLIF(display, ''), ${name})` : name;
  }

  /** The order in which the table's rows are listed. */
  static sortOrderTerms(table?: Table | null): OrderTerm[] | undefined {
    if (!table?.type.defaultSort) return undefined;
    return table.type.defaultSort.split(',').map((term) => {
      const [property = '', direction = 'ASC'] = term.trim().split(/\s+/);
      return { property, ascending: direction.toUpperCase() !== 'DESC' };
    });
  }
}
