import { enStrings } from './en';
import { esStrings } from './es';
import { frStrings } from './fr';
import { pseudoLocale } from './pseudoLocale';

/** The string tables by language. No device asks for "dev", so that table is made only when someone reads it. */
export const resources = {
  en: { translation: enStrings },
  es: { translation: esStrings },
  get dev() {
    return { translation: pseudoLocale(enStrings) };
  },
  fr: { translation: frStrings },
};
