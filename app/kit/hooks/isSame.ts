const isTree = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' &&
  value !== null &&
  [Object.prototype, Array.prototype].includes(Object.getPrototypeOf(value));

const isNothing = (value: unknown) => value === undefined || value === null || value === '';

/** Whether two values say the same to a person. A field that was emptied again holds nothing, as when it was null. */
export function isSame(one: unknown, other: unknown): boolean {
  if (one === other || (isNothing(one) && isNothing(other))) return true;
  if (isTree(one) && isTree(other))
    return Object.keys({ ...one, ...other }).every((key) => isSame(one[key], other[key]));
  // Of a moment, the time; of a number that was typed, the text.
  const [value, otherValue] = [one?.valueOf(), other?.valueOf()];
  return (
    [value, otherValue].every((each) => /string|number/.test(typeof each)) &&
    String(value) === String(otherValue)
  );
}
