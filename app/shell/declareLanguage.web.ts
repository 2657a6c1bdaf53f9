import { shownLanguage } from '@/app/strings/translator';

/** Screen readers choose their voice by the language of the page. */
export function declareLanguage(): void {
  document.documentElement.lang = shownLanguage;
}
