import dayjs from 'dayjs';

import type { TextKey } from '@/app/strings/translator';
import { namesRows } from './columns';
import { type AnyRow, isSameID, isSet } from './conversions';

/** Something that a row has come to, such as a task that is completed or a form that is submitted. */
export interface State<Column extends string = string> {
  /** Set from then on. */
  column: Column;
  /** What nobody decides any more who takes the row to be where it was. */
  closes: readonly Column[];
  /** Says so where not even those decide it who know: a customer has signed for it. */
  forAll?: TextKey;
  /** Who has read of it may go on with his change. */
  yields?: true;
}

/** Whether these changes are of what a state closes. Who brings a row back takes nothing away. */
export const decides = ({ closes }: State, changes: AnyRow): boolean =>
  closes.some((column) => column in changes && !(column === 'deleted' && !isSet(changes.deleted)));

/** Why nobody makes these changes any more. */
export const closedForAll = (states: readonly State[], row: AnyRow, changes: AnyRow): TextKey | undefined =>
  states.find((state) => state.forAll && isSet(row[state.column]) && decides(state, changes))?.forAll;

/**
 * How far the row had come for whoever makes these changes: the server refuses them if somebody else has gone further.
 * What has been reached is known to him, and only a link may lead to something else by now.
 */
export function replacedBy(states: readonly State[], row: AnyRow, changes: AnyRow): AnyRow | null {
  const seen = states
    .filter((state) => decides(state, changes))
    .map(({ column }) => [column, isSet(row[column]) ? row[column] : null] as const)
    .filter(([column, value]) => value === null || namesRows(column));
  return seen.length > 0 ? Object.fromEntries(seen) : null;
}

const isTime = (value: unknown): boolean => /^\d{4}-\d\d-\d\dT/.test(String(value));

/** Phones and the server write a time each in their own way. */
const isSame = (one: unknown, other: unknown): boolean =>
  isTime(one) && isTime(other)
    ? dayjs(one as string).isSame(other as string, 'second')
    : isSameID(one, other);

/** Who links to the same, or enters the same hours, has done the same. Of two who finish in the same minute, one was first. */
const isSameDeed = (column: string, row: AnyRow, changes: AnyRow): boolean =>
  column === 'start'
    ? isSame(row.start, changes.start) && (!('end' in changes) || isSame(row.end, changes.end))
    : isSameID(row[column], changes[column]) && !isTime(row[column]);

/** The column in which a row has gone further than `replaces` says, and than the changes take it. Nothing is free for all. */
export const findPassed = (row: AnyRow, replaces: AnyRow | null, changes: AnyRow): string | undefined =>
  Object.keys(replaces ?? {}).find(
    (column) =>
      isSet(row[column]) && !isSame(row[column], replaces![column]) && !isSameDeed(column, row, changes),
  );
