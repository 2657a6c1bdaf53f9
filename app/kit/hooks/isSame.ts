import { namesRows } from '@/KorvaneLib/Database/columns';

const isTree = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' &&
  value !== null &&
  [Object.prototype, Array.prototype].includes(Object.getPrototypeOf(value));

const isNothing = (value: unknown) => value === undefined || value === null || value === '';

/** Of a moment, its time; of a number that is typed, the text. Ids name the same row in any letters. */
function wordsOf(value: unknown, name: string): string | null {
  const plain = value?.valueOf();
  if (typeof plain !== 'string' && typeof plain !== 'number') return null;
  return namesRows(name) ? String(plain).toLowerCase() : String(plain);
}

/** Whether two values say the same to a person. A field that was emptied holds nothing, as when it was null. */
export function isSame(one: unknown, other: unknown, name = ''): boolean {
  if (one === other || (isNothing(one) && isNothing(other))) return true;
  if (isTree(one) && isTree(other))
    return Object.keys({ ...one, ...other }).every((key) =>
      isSame(one[key], other[key], Array.isArray(one) ? name : key),
    );
  const words = wordsOf(one, name);
  return words !== null && words === wordsOf(other, name);
}
