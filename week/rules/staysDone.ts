import { lists, type ListName } from '@/devserver/catalogue';
import type { Week } from '@/week/Week';

/** What the office has ever heard of as done, by list and row. */
const done = new WeakMap<Week, Map<string, unknown>>();

/** Only the office has something done again. A colleague who knows may still delete a finished task. */
export const staysDone =
  (list: ListName, state: string) =>
  async (week: Week): Promise<string[]> => {
    const known = done.get(week) ?? new Map<string, unknown>();
    done.set(week, known);
    return week.office.company.rows(list).flatMap((row) => {
      const id = String(row[lists[list].key]);
      const key = `${list} ${id}`;
      const before = known.get(key);
      known.set(key, row[state]);
      const isReopened = week.entries.some(
        (entry) =>
          entry.id === id && state in entry.values && !week.phones.some(({ owner }) => owner === entry.who),
      );
      return before && row[state] !== before && !isReopened
        ? [`${state} of ${key} was ${String(before)}, and is ${String(row[state])}`]
        : [];
    });
  };
