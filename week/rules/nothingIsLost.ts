import { listByTable } from '@/devserver/catalogue';
import type { Entry, Week } from '@/week/Week';

/** One form for what the app and the office write in two: times, flags, empty fields. */
function plain(value: unknown): unknown {
  if (value === null || value === undefined || value === '' || value === false) return 0;
  if (value === true) return 1;
  const time = typeof value === 'string' && /^\d{4}-\d\d-\d\dT/.test(value) ? Date.parse(value) : NaN;
  return Number.isNaN(time) ? value : Math.trunc(time / 1000);
}

/** Others may have added more to a list. */
const holds = (now: unknown, entered: unknown): boolean =>
  Array.isArray(entered)
    ? Array.isArray(now) && entered.every((id) => now.includes(id))
    : plain(entered) === plain(now);

/** Columns that were entered together must come from one and the same save. */
export async function nothingIsLost({ entries, office }: Week): Promise<string[]> {
  const groups = new Map<string, Entry[]>();
  for (const entry of entries) {
    if (entry.isAdded) continue;
    const key = [entry.tableName, entry.id.toLowerCase(), ...Object.keys(entry.values)].join(' ');
    groups.set(key, [...(groups.get(key) ?? []), entry]);
  }
  const findings: string[] = [];
  for (const [key, group] of groups) {
    const stored = group.filter(({ isStored, isKept }) => isStored || isKept);
    if (stored.length === 0) continue;
    const { tableName, id, values } = group[0]!;
    const row = office.company.find(listByTable(tableName)!, id) ?? {};
    const isThere = (entry: Entry) =>
      Object.entries(entry.values).every(([column, value]) => holds(row[column], value));
    // Whoever makes a row hasn't seen another one there that he could have changed.
    const isLost = stored.every(({ isNew }) => isNew) && !stored.every(isThere);
    if (group.some(isThere) && !isLost) continue;
    const now = Object.fromEntries(Object.keys(values).map((column) => [column, row[column]]));
    const entered = group.map((entry) => `${entry.who}: ${JSON.stringify(entry.values)}`);
    findings.push(`${key} is ${JSON.stringify(now)}; entered were ${entered.join(', ')}`);
  }
  return findings;
}
