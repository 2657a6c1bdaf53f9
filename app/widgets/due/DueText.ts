import type { TextIn, TextKey, TextValues } from '@/app/strings/translator';

export type Translate = (key: TextKey, values?: TextValues) => string;

/** How far away something is, with the colours of its badge. Empty when nothing is known to fall due. */
export interface DueText {
  duration?: string;
  /** Where the text stands without a badge, this is its colour. */
  badgebackgroundColor?: string;
  textcolor?: string;
}

export type DueTextName = TextIn<'utils.generateddurationstrings'>;

/** The texts about falling due: `dueText('days', 3, t)`. */
export const dueText = (key: DueTextName, due: string | number | undefined, t: Translate): string =>
  t(`utils.generateddurationstrings.${key}`, { due });
