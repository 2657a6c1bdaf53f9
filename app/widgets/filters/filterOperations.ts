import type { FilterEntry, FilterItem, FilterLabel, FilterState, FilterTemplate } from './FilterTemplate';

const itemsOf = (template: FilterTemplate | null | undefined): FilterItem[] =>
  (template?.filterSections ?? []).flatMap(({ filterItems }) => filterItems);

export const getFilterItem = (
  template: FilterTemplate | null | undefined,
  filterProperty: string,
): FilterItem | undefined => itemsOf(template).find((item) => item.filterProperty === filterProperty);

/** What is chosen for an item. A toggle has no entries. */
export function chosenEntries(
  filters: FilterState | null | undefined,
  filterProperty: string,
): readonly FilterEntry[] {
  const value = filters?.[filterProperty];
  return Array.isArray(value) ? (value as readonly FilterEntry[]) : [];
}

/** The name of the one chosen entry, or how many there are. */
export function shownValue({ showSingleValue }: FilterItem, entries: readonly FilterEntry[]): string {
  const [first] = entries;
  return showSingleValue && first && entries.length === 1 ? first.name : String(entries.length);
}

/** The chips of the filters that are set, in the template's order. */
export function getFilterLabels(
  template: FilterTemplate | null | undefined,
  filters: FilterState | null | undefined,
): FilterLabel[] {
  return itemsOf(template).flatMap((item) => {
    const entries = chosenEntries(filters, item.filterProperty);
    if (entries.length === 0) return [];
    return [{ id: item.filterProperty, value: `${item.title}: ${shownValue(item, entries)}` }];
  });
}

/** How many filters are set. Toggles don't count. */
export function getFilterCount(
  template: FilterTemplate | null | undefined,
  filters: FilterState | null | undefined,
): number {
  return Object.keys(filters ?? {}).filter(
    (property) => chosenEntries(filters, property).length > 0 && getFilterItem(template, property),
  ).length;
}

/** The state without what the template lacks: it may have been stored under a wider one. */
export function sanitizeFilters<State extends FilterState | null | undefined>(
  template: FilterTemplate | null | undefined,
  filters: State,
): State {
  if (!filters || Object.keys(filters).length === 0) return filters;
  const known = Object.entries(filters).filter(([property]) => getFilterItem(template, property));
  return Object.fromEntries(known) as State;
}
