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

/** What came and what went between two lists, told apart by one field. */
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
 * What a person did to a list, done to the list as it is stored `now`: what was taken away goes, what was added comes,
 * and what others have done meanwhile stays. Two items are the same when `identify` gives the same for both.
 */
export function redoListEdit<T>(
  before: readonly T[],
  after: readonly T[],
  now: readonly T[],
  identify: (item: T) => unknown = identityOf,
): T[] {
  const [old, wanted, stored] = [before, after, now].map((list) => new Set(list.map(identify)));
  // Nobody else has changed it: the person's order holds, too.
  if (before.length === now.length && now.every((item) => old!.has(identify(item)))) return [...after];
  return [
    ...now.filter((item) => wanted!.has(identify(item)) || !old!.has(identify(item))),
    ...after.filter((item) => !old!.has(identify(item)) && !stored!.has(identify(item))),
  ];
}
