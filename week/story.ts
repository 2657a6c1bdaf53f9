import dayjs from 'dayjs';

/** "8:00–12:00", as the week's story tells of a span of time. */
export const shownTimes = ({ start, end }: { start?: unknown; end?: unknown }): string =>
  [start, end].map((time) => (time ? dayjs(String(time)).format('H:mm') : '')).join('–');
