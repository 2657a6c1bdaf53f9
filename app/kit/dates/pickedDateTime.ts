import dayjs from 'dayjs';

export type PickerMode = 'date' | 'time';

/**
 * `picked` in the offset that the time had before, where that exists: the hour that comes twice when summer time ends
 * would else always be taken for the first one.
 */
export function inOffsetOf(before: Date, picked: Date): Date {
  const offset = before.getTimezoneOffset();
  const other = new Date(picked.getTime() + (offset - picked.getTimezoneOffset()) * 60_000);
  return other.getTimezoneOffset() === offset ? other : picked;
}

/** The picked day with the time of day that the dialog was opened with, or the picked time on that day. */
export function pickedDateTime(opened: Date, picked: Date, mode: PickerMode): Date {
  const [day, time] = mode === 'time' ? [opened, picked] : [picked, opened];
  const date = new Date(
    day.getFullYear(),
    day.getMonth(),
    day.getDate(),
    time.getHours(),
    time.getMinutes(),
    time.getSeconds(),
  );
  return inOffsetOf(opened, date);
}

/** A limit as the dialog takes it. */
export const dateOf = (limit: dayjs.ConfigType): Date | undefined =>
  limit ? dayjs(limit).toDate() : undefined;
