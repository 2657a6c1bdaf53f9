import dayjs from 'dayjs';
import en from 'dayjs/locale/en';
import es from 'dayjs/locale/es';
import fr from 'dayjs/locale/fr';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import { createInstance } from 'i18next';

import type { enStrings } from './en';
import { shownNumber } from './decimalMark';
import { resources } from './resources';
import { supplement } from './supplement';

type Texts<Table> = {
  [Name in keyof Table & string]: Table[Name] extends string ? Name : `${Name}.${Texts<Table[Name]>}`;
}[keyof Table & string];

type Groups<Table> = {
  [Name in keyof Table & string]: Table[Name] extends string
    ? never
    : Name | `${Name}.${Groups<Table[Name]>}`;
}[keyof Table & string];

type GroupsOfPaths<Path> = Path extends `${infer Name}.${infer Rest}`
  ? Name | `${Name}.${GroupsOfPaths<Rest>}`
  : never;

type Below<Key, Group extends string> = Key extends `${Group}.${infer Name}` ? Name : never;

/** The path of a text in the English table or its supplement. */
export type TextKey = Texts<typeof enStrings> | keyof typeof supplement;

type TextGroup = Groups<typeof enStrings> | GroupsOfPaths<keyof typeof supplement>;

/** The rest of the path, for the texts of one group. */
export type TextIn<Group extends TextGroup> = Below<TextKey, Group>;

export type TextValues = Record<string, string | number | null | undefined>;

/** The device's language, as two letters. Fixed until the next start, since routes and menus keep their texts. */
const language = Intl.DateTimeFormat().resolvedOptions().locale.slice(0, 2);

const texts = createInstance({
  lng: language,
  fallbackLng: 'en',
  resources,
  compatibilityJSON: 'v3',
  fallbackNS: 'supplement',
  returnEmptyString: false,
  returnObjects: true,
  nsSeparator: false,
  interpolation: { escapeValue: false },
  // A name that a user typed may hold "{{": it comes back as it is.
  parseMissingKeyHandler: (key) => key,
  // Tables of constants are translated while they load, right after this module.
  initImmediate: false,
});
void texts.init();
for (const [key, languages] of Object.entries(supplement))
  for (const [code, text] of Object.entries(languages)) texts.addResource(code, 'supplement', key, text);

/**
 * For a text that is data and may or may not be a key, such as a stored label or a caption from the server. One that is
 * no key comes back unchanged. A key that stands in the code goes to `translator`, where the compiler checks it.
 */
export function translateIfKey(keyOrText: string, values: TextValues = {}): string {
  const count = values.count === undefined ? undefined : Number(values.count);
  const shown = Object.entries(values).map(([name, value]) => [
    name,
    typeof value === 'number' ? shownNumber(value) : value,
  ]);
  const text: unknown = texts.t(keyOrText, { count, replace: Object.fromEntries(shown) });
  return typeof text === 'string' ? text : keyOrText;
}

/**
 * The text of a key in the app's language, else in English, with `values` in the places marked "{{name}}".
 * `count` also chooses between the key and its "_plural" partner.
 */
export const translator: (key: TextKey, values?: TextValues) => string = translateIfKey;

/** What the key reads in each language, the app's own first. */
export const inAllLanguages = (key: TextKey): string[] => [
  ...new Set([translator(key), ...Object.keys(resources).map((lng) => texts.t(key, { lng }))]),
];

/** The translator of one group: `textsOf('scenes.home')('weeklyhours')`. */
export const textsOf =
  <Group extends TextGroup>(group: Group) =>
  (name: TextIn<Group>, values?: TextValues): string =>
    translateIfKey(`${group}.${name}`, values);

dayjs.extend(advancedFormat);
dayjs.extend(customParseFormat);
dayjs.extend(localizedFormat);

/** The library knows these by heart for showing "LL", but not for showing "ll", nor for reading either. */
const englishFormats = {
  LT: 'h:mm A',
  LTS: 'h:mm:ss A',
  L: 'MM/DD/YYYY',
  LL: 'MMMM D, YYYY',
  LLL: 'MMMM D, YYYY h:mm A',
  LLLL: 'dddd, MMMM D, YYYY h:mm A',
};

const dateLocales: Record<string, ILocale> = { en: { ...en, formats: englishFormats }, es, fr };

/** The language in which the texts are shown. */
export const shownLanguage = language in resources ? language : 'en';

/** Gives dates the names and formats of the app's language, and weeks their first day (0 is Sunday). */
export function updateLocale(firstDayOfWeek = 0): void {
  const locale = dateLocales[language] ?? dateLocales.en!;
  dayjs.locale({ ...locale, weekStart: firstDayOfWeek });
}

updateLocale();

const weekdays = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];

/** The number of an English weekday name, 0 to 6; 0 without a name, nothing for any other text. */
export function getDayOfWeekNumberFrom(name: string | null | undefined): number | undefined {
  if (!name) return 0;
  const day = weekdays.indexOf(name.toLowerCase());
  return day < 0 ? undefined : day;
}
