import type { Row } from './Company';
import { isRecord } from './http';

const idsIn = (list: unknown): string[] =>
  Array.isArray(list) ? list.filter((item) => typeof item === 'string') : [];

/**
 * The lists that a change names, with what it has added and taken away done to the company's own. Where nobody else has
 * changed one, it is the list that was sent, in its order.
 */
export function editedLists(before: Row, changes: Row, edits: unknown): Row {
  if (!isRecord(edits)) return {};
  const lists: Row = {};
  for (const [column, edit] of Object.entries(edits)) {
    if (!(column in changes) || !isRecord(edit)) continue;
    const [added, removed, sent] = [edit.added, edit.removed, changes[column]].map(idsIn) as [
      string[],
      string[],
      string[],
    ];
    const has = (list: readonly string[], id: string) =>
      list.some((other) => other.toLowerCase() === id.toLowerCase());
    const kept = idsIn(before[column]).filter((id) => !has(removed, id));
    const own = [...kept, ...added.filter((id) => !has(kept, id))];
    const isSent = own.length === sent.length && own.every((id) => has(sent, id));
    lists[column] = isSent ? changes[column] : own;
  }
  return lists;
}

/** The company's own readings that a change leaves: they are higher, and others than its sender has corrected. */
export const laterReadings = (before: Row, changes: Row, meters: unknown): Row =>
  Object.fromEntries(
    Object.entries(isRecord(meters) ? meters : {})
      .map(([meter, seen]) => [meter, Number(before[meter]), Number(seen)] as const)
      .filter(([meter, own, seen]) => own > Number(changes[meter]) && own !== seen)
      .map(([meter]) => [meter, before[meter]]),
  );

/** The quantities that a change names, with what it has added to each added to the company's own. */
export function countedValues(before: Row, changes: Row, counts: unknown): Row {
  if (!isRecord(counts)) return {};
  const added = Object.entries(counts).filter(([column, count]) => column in changes && Number(count));
  return Object.fromEntries(
    added.map(([column, count]) => [
      column,
      Number(((Number(before[column]) || 0) + Number(count)).toFixed(6)),
    ]),
  );
}
