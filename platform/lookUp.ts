/** For text that comes from outside: a plain object also has "constructor" and "__proto__", which nobody put there. */
export const lookUp = <Value>(table: Readonly<Record<string, Value>>, key: string): Value | undefined =>
  Object.hasOwn(table, key) ? table[key] : undefined;
