import dayjs from 'dayjs';

export type PickerMode = 'date' | 'time';

/** The picked day with the time of day that the dialog was opened with, or the picked time on that day. */
export function pickedDateTime(opened: Date, picked: Date, mode: PickerMode): Date {
  const [day, time] = mode === 'time' ? [opened, picked] : [picked, opened];
  return new Date(
    day.getFullYear(),
    day.getMonth(),
    day.getDate(),
    time.getHours(),
    time.getMinutes(),
    time.getSeconds(),
  );
}

/** A limit as the dialog takes it. */
export const dateOf = (limit: dayjs.ConfigType): Date | undefined =>
  limit ? dayjs(limit).toDate() : undefined;
