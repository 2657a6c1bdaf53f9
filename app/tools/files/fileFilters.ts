import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { compareNames } from '@/app/kit/lists/compareNames';
import { searchRows } from '@/app/kit/lists/searchData';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { TaggedFile } from '@/KorvaneLib/Database/tables/files/fileManagerQueries';

/** The tag that was chosen in one column. */
export interface AppliedFilter {
  /** The column, and its header. */
  filterID: string;
  displayName: string;
  /** The tag; empty to clear the column. */
  id: string;
  name: string;
}

/** A column keeps its place among the filters when another of its tags is chosen. */
export function withFilter(filters: readonly AppliedFilter[], change: AppliedFilter): AppliedFilter[] {
  const isOther = ({ filterID }: AppliedFilter) => filterID !== change.filterID;
  if (!change.id) return filters.filter(isOther);
  return filters.every(isOther)
    ? [...filters, change]
    : filters.map((filter) => (isOther(filter) ? filter : change));
}

export const passesFilters = ({ tags }: TaggedFile, filters: readonly AppliedFilter[]): boolean =>
  filters.every((filter) => tags.some(({ id }) => isSameID(id, filter.id)));

/** As many as a list shows of the files that have the text in their name or among their tags. */
export function searchFiles(files: readonly TaggedFile[], search: string): TaggedFile[] {
  const textsOfFile = ({ name, tags }: TaggedFile) => [name, JSON.stringify(tags.map((tag) => tag.name))];
  return searchRows(files, search, textsOfFile).slice(0, LIST_MAX_LIMIT);
}

/** The names of a file's tags: the one by which it is listed first, the others in order. */
export function shownTags({ tags }: TaggedFile, menuOptionName: string | null): string[] {
  const names = [...new Set(tags.filter(({ id }) => id).map(({ name }) => name ?? ''))];
  const rank = (name: string) => Number(name !== menuOptionName);
  return names.sort((one, other) => rank(one) - rank(other) || compareNames(one, other));
}
