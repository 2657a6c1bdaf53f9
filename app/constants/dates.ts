import dayjs from 'dayjs';

import { type TextIn, translator } from '@/app/strings/translator';
import { DATE_SLASH_FORMAT } from './formats';

/** The names of formats that `formatDate` knows. */
export const DATE_TIME_FORMATS = {
  SLASH: 'slash',
  DAY_DATE_TIME: 'dayDateTime',
  DAY_DATE: 'dayDate',
  SHORT_TIME: 'shorttime',
  TIME: 'time',
  SHORT_DATE: 'shortdate',
  COMPACT_DATE: 'compactdate',
  MonthDateYear: 'monthDateYearformat',
  SHORT_DATE_SHORT_TIME: 'shortdateshorttime',
  SHORT_DATE_TIME: 'shortdatetime',
  DATE_TIME: 'datetime',
  LONG_DATE_TIME: 'longdatetime',
} as const;

export type DateTimeFormat = (typeof DATE_TIME_FORMATS)[keyof typeof DATE_TIME_FORMATS] | 'date@time' | 'MDY';

const ofLanguage = (name: TextIn<'global.datetime'>) => () => translator(`global.datetime.${name}`);

const patterns: Record<DateTimeFormat, () => string> = {
  slash: () => DATE_SLASH_FORMAT,
  dayDateTime: () => 'ddd MMM D, YYYY h:mm a',
  dayDate: () => 'ddd, MMM D',
  'date@time': () => 'MMM D @ h:mm a',
  shorttime: ofLanguage('shorttime'),
  time: ofLanguage('shorttime'),
  shortdate: ofLanguage('shortdate'),
  compactdate: ofLanguage('compactdate'),
  monthDateYearformat: ofLanguage('monthDateYearformat'),
  MDY: ofLanguage('monthDateYearformat'),
  shortdateshorttime: () =>
    `${translator('global.datetime.shortdate')}, ${translator('global.datetime.shorttime')}`,
  shortdatetime: ofLanguage('shortdatetime'),
  datetime: ofLanguage('shortdatetime'),
  longdatetime: ofLanguage('longdatetime'),
};

/**
 * Without its seconds. `startOf` would go back an hour where the clocks have just been set back: the same time of day comes
 * twice then, and it takes the first.
 */
export const wholeMinute = (moment: dayjs.ConfigType = Date.now()): dayjs.Dayjs =>
  dayjs(Math.floor(dayjs(moment).valueOf() / 60_000) * 60_000);

/** By what is shown: punches keep their seconds, and a time that was typed has none. */
export const isMinuteBefore = (one: dayjs.ConfigType, other: dayjs.ConfigType): boolean =>
  wholeMinute(one).isBefore(wholeMinute(other));

/** In local time and the person's language. A missing or unreadable date gives no text. */
export function formatDate(date: dayjs.ConfigType, format: DateTimeFormat): string {
  // The date library would take a missing date for now.
  const read = dayjs(date ?? null);
  return read.isValid() ? read.format(patterns[format]()) : '';
}
