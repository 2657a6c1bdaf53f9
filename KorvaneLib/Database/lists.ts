export function isNonEmptyArray(value: unknown): value is unknown[] {
  return Array.isArray(value) && value.length > 0;
}

/** The elements of the first list that the second lacks. */
export function arrayDiff<T>(first: readonly T[], second: readonly T[]): T[] {
  return first.filter((item) => !second.includes(item));
}

export function containsAll<T>(first: readonly T[], second: readonly T[]): boolean {
  return first.length === second.length && first.every((item) => second.includes(item));
}

/** Copies plain records and lists; everything else (table objects, functions, dates) stays the same reference. */
export function deepCopy<T>(value: T): T {
  if (Array.isArray(value)) return value.map(deepCopy) as T;
  if (value === null || typeof value !== 'object') return value;
  const prototype = Object.getPrototypeOf(value);
  if (prototype !== Object.prototype && prototype !== null) return value;
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, deepCopy(item)])) as T;
}

/** What came and what went between two lists, told apart by one field. @spare */
export function getArrayChanges<T extends object>(
  before: readonly T[] | null | undefined,
  after: readonly T[] | null | undefined,
  key: keyof T,
): { itemsAdded: T[]; itemsRemoved: T[] } {
  if (!isNonEmptyArray(before)) return { itemsAdded: deepCopy([...(after ?? [])]), itemsRemoved: [] };
  if (!isNonEmptyArray(after)) return { itemsAdded: [], itemsRemoved: deepCopy([...(before as T[])]) };
  const old = before as readonly T[];
  const current = after as readonly T[];
  return {
    itemsAdded: current.filter((item) => !old.some((other) => other[key] === item[key])),
    itemsRemoved: old.filter((item) => !current.some((other) => other[key] === item[key])),
  };
}

const identityOf = (item: unknown): unknown =>
  typeof item === 'string' ? item.toLowerCase() : JSON.stringify(item);

/**
 * What is left to do of a person's edit of a list, now that others may have changed the stored one: which stored items
 * go, and which new ones come. Two items are the same when `identify` gives the same for both.
 */
export function listEditFor<Item, Stored>(
  before: readonly Item[] | null | undefined,
  after: readonly Item[] | null | undefined,
  stored: readonly Stored[],
  identify: (item: Item | Stored) => unknown = identityOf,
): { added: Item[]; removed: Stored[] } {
  const known = (list: readonly (Item | Stored)[] | null | undefined) => new Set((list ?? []).map(identify));
  const [old, wanted, present] = [known(before), known(after), known(stored)];
  const isNew = (item: Item) => !old.has(identify(item)) && !present.has(identify(item));
  return {
    added: [...new Map((after ?? []).filter(isNew).map((item) => [identify(item), item])).values()],
    removed: stored.filter((item) => old.has(identify(item)) && !wanted.has(identify(item))),
  };
}

/** The stored list with a person's edit done to it. If nobody else has changed it, the person's order holds, too. */
export function redoListEdit<Item>(
  before: readonly Item[],
  after: readonly Item[],
  stored: readonly Item[],
): Item[] {
  const old = before.map(identityOf);
  if (old.length === stored.length && stored.every((item) => old.includes(identityOf(item))))
    return [...after];
  const { added, removed } = listEditFor(before, after, stored);
  return [...stored.filter((item) => !removed.includes(item)), ...added];
}

/** How a list of ids was changed, so that the change can be done to another state of it. */
export interface ListEdit {
  added: string[];
  removed: string[];
}

/** Null for a list of records: of one that two people have changed, both versions would stay. */
export function listEditOf(before: unknown, after: unknown): ListEdit | null {
  const [old, now] = [before ?? [], after ?? []];
  const isIDs = (list: unknown): list is string[] =>
    Array.isArray(list) && list.every((item) => typeof item === 'string');
  return isIDs(old) && isIDs(now) ? listEditFor(old, now, old) : null;
}
