import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { textOf, type Answers } from '@/app/forms/engine/answers';
import {
  narrowingColumns,
  optionsOf,
  type DropdownFilter,
  type FormComponent,
} from '@/app/forms/engine/template';
import { translator } from '@/app/strings/translator';
import { pushSelectionsToTopKeyExtractor } from '@/app/widgets/pickers/pushSelectionsToTop';
import { SelectionListItem } from '@/app/widgets/pickers/SelectionListItem';
import { Console } from '@/KorvaneLib/bridges/Console';
import { isTrue, type AnyRow } from '@/KorvaneLib/Database/conversions';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { CompoundFilter, Filter, type AnyFilter } from '@/KorvaneLib/Database/Filter';
import { getTableBySourceName, tables } from '@/KorvaneLib/Database/registry';
import { currentPlaces } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import type { Table } from '@/KorvaneLib/Database/Table';

/** A row or a fixed option, as the list hands it to its question. */
export interface FormPick {
  id: string;
  name: string;
  entity?: AnyRow;
  /** The row's table. */
  type?: Table;
}

/** What a list is asked for. */
export interface Listing {
  question: Omit<FormComponent, 'componentID'>;
  /** The answers that the question's filter may name. */
  formItems?: Answers;
  /** These come first, when they are among the rows. */
  selectedItems: readonly FormPick[];
}

export function listSourceOf({ dropdown, radiobuton }: Listing['question']): {
  source: string;
  filter: DropdownFilter;
} {
  const { source, filter } = dropdown ?? radiobuton ?? {};
  return { source: source ?? '', filter: filter ?? {} };
}

export const listsOptions = (question: Listing['question']): boolean =>
  Object.keys(listSourceOf(question).filter).length === 0 && optionsOf(question).length > 0;

/** Puts the values in the places of "%s", one after another. */
function sprintf(template: string, ...values: unknown[]): string {
  return template.replaceAll('%s', () => String(values.shift()));
}

/** Every word must occur in one of the columns. A lone dash, as in the name of an asset, is no word. */
function searchFilter(text: string, columns: readonly string[], splitWords = true): CompoundFilter {
  const words = splitWords ? text.split(' ').filter((word) => word !== '' && word !== '-') : [text];
  const inAnyColumn = (word: string) =>
    new CompoundFilter(
      columns.map((column) => new Filter(column, word, false)),
      'OR',
    );
  return new CompoundFilter(words.map(inAnyColumn), 'AND');
}

const captions: Record<(typeof narrowingColumns)[number], { key: string; fallback: string }> = {
  assetTypeID: { key: 'error-asset-type', fallback: 'Asset Type' },
  clientID: { key: 'error-client', fallback: 'Client' },
  assetMakeID: { key: 'error-asset-make', fallback: 'Asset Make' },
};

/** Each of these that the filter names: by its id, or by the question whose answer is that id. */
function resolvedReferences({ question, formItems }: Listing) {
  const { filter } = listSourceOf(question);
  return narrowingColumns.flatMap((column) => {
    const given = filter[column];
    if (given === null || given === undefined) return [];
    const answer = formItems?.[given];
    const { key, fallback } = captions[column];
    return { column, key, value: answer ? textOf(answer.value) : given, name: answer?.name || fallback };
  });
}

/** A message for each question that has to be answered before there is anything to list. */
export const unansweredReferences = (listing: Listing): { key: string; message: string }[] =>
  resolvedReferences(listing)
    .filter(({ value }) => value === '')
    .map(({ key, name }) => ({
      key,
      message: sprintf(translator('scenes.forms.selectionlist.errorstring'), name),
    }));

function dataFilters(
  listing: Listing,
  table: Table,
  searchText: string,
  regionID: string | null | undefined,
): AnyFilter {
  const { usersRegion, field, values } = listSourceOf(listing.question).filter;
  const filters: AnyFilter[] = [searchFilter(searchText, table.type.displayName.split(','))];
  if (table.tableName === tables.Location.tableName)
    filters.push(new Filter('name', null, true, true), currentPlaces);
  const offered = table.offeredRows();
  if (offered) filters.push(offered);
  // Rows that can have no region are of none.
  if (isTrue(usersRegion) && regionID && table.columns.includes('regionID')) {
    filters.push(new Filter('regionID', null).or([new Filter('regionID', regionID)]));
  }
  const resolved = resolvedReferences(listing);
  filters.push(...resolved.map(({ column, value }) => new Filter(column, value)));
  if (resolved.length === 0 && Array.isArray(values) && field && table.columns.includes(field)) {
    filters.push(new Filter(field, values));
  }
  return new CompoundFilter(filters, 'AND');
}

/** What a question offers: its fixed options, or the first hundred rows of its table. */
export async function readPicks(
  listing: Listing,
  searchText: string,
  regionID?: string | null,
): Promise<FormPick[]> {
  const { question, selectedItems } = listing;
  if (listsOptions(question)) {
    return optionsOf(question)
      .map((option) => ({
        id: option.value,
        name: String(option.display ?? option.value),
        entity: { ...option },
      }))
      .filter(({ id, name }) => id && name.toLowerCase().includes(searchText.toLowerCase()));
  }
  const { source } = listSourceOf(question);
  const table = getTableBySourceName(source);
  if (!table) Console.debug(`FormsSelectionList.getData() missing table for source: ${source}`);
  if (!table || unansweredReferences(listing).length > 0) return [];

  const rows = await DatabaseBase.getFilteredData<AnyRow>({
    table,
    filter: dataFilters(listing, table, searchText, regionID),
    orderBy: { terms: SelectionListItem.sortOrderTerms(table) ?? [] },
    limit: LIST_MAX_LIMIT,
  });
  const picks = rows.map((row) => ({
    id: table.getEntityID(row),
    name: typeof row.display === 'string' && row.display ? row.display : table.getDisplayName(row),
    entity: row,
    type: table,
  }));
  return pushSelectionsToTopKeyExtractor<FormPick>(picks, selectedItems, ({ id }) => id);
}
