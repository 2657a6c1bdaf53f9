import type { Hand } from './deeds/Deed';

/** Each day new labels lie in the drawer. The office may have printed one without a phone knowing it yet. */
export function pickLabel({ dice, say }: Hand): string {
  const number = `${new Date().getDay()}${1 + dice.below(3)}`;
  say(`label ${number}`);
  return `1abe1000-0000-4000-8000-0000000000${number}`;
}

/** What a scan of the label reads. */
export const codeOf = (labelID: string): string => `https://app.sample.test/r2/${labelID}`;
