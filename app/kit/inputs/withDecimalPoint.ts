import dayjs from 'dayjs';

const COMMA_LANGUAGES = ['es', 'fr'];

/** The text of a field for numbers, with a point where people of the app's language type a comma. */
export const withDecimalPoint = (text: string): string =>
  COMMA_LANGUAGES.includes(dayjs.locale()) && !text.includes('.') ? text.replace(',', '.') : text;
