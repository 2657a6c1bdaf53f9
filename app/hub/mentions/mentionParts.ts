import {
  MentionTextRegex,
  personOrAssetRegexSplit,
  personOrAssetRegexSplitReplace,
  personOrAssetRegexSplitReplaceGroups,
} from '@/app/constants/mentions';

// A message is stored with a token for each mention, and shown and edited with names in their places.

export interface MentionPart {
  /** A mention, not plain text. */
  match: boolean;
  /** As it is stored. */
  text: string;
  displayText: string;
  /** Its place in the shown text; the end is one past it. */
  startIndex: number;
  endIndex: number;
}

/** Plain text and mentions take turns, and plain text, if only empty, stands at both ends. */
export function readParts(stored: string): MentionPart[] {
  let endIndex = 0;
  return stored.split(personOrAssetRegexSplit).map((text, place) => {
    const match = place % 2 === 1;
    const displayText = match
      ? text.replace(personOrAssetRegexSplitReplace, personOrAssetRegexSplitReplaceGroups)
      : text;
    const startIndex = endIndex;
    endIndex += displayText.length;
    return { match, text, displayText, startIndex, endIndex };
  });
}

export const shownText = (parts: readonly MentionPart[]): string =>
  parts.map((part) => part.displayText).join('');

/** A stored text, and where the cursor belongs in what is shown of it. */
export interface Edited {
  text: string;
  cursor: number;
}

/** What is stored for a stretch of the shown text. A mention that isn't whole in it becomes plain letters. */
const storedBetween = (parts: readonly MentionPart[], start: number, end: number): string =>
  parts
    .map(({ text, displayText, startIndex, endIndex }) =>
      startIndex >= start && endIndex <= end
        ? text
        : displayText.slice(Math.max(0, start - startIndex), Math.max(0, end - startIndex)),
    )
    .join('');

function replaced(parts: readonly MentionPart[], start: number, end: number, inserted: string): Edited {
  const head = storedBetween(parts, 0, start) + inserted;
  return { text: head + storedBetween(parts, end, Infinity), cursor: shownText(readParts(head)).length };
}

const cutMention = (parts: readonly MentionPart[], place: number) =>
  parts.find(({ match, startIndex, endIndex }) => match && startIndex < place && place < endIndex);

/** The stretch of the shown text that an edit has replaced. */
function changedStretch(parts: readonly MentionPart[], now: string): [start: number, end: number] {
  const before = shownText(parts);
  const shorter = Math.min(before.length, now.length);
  let [same, sameAtEnd] = [0, 0];
  while (same < shorter && before[same] === now[same]) same += 1;
  while (sameAtEnd < shorter && before.at(-1 - sameAtEnd) === now.at(-1 - sameAtEnd)) sameAtEnd += 1;
  if (same + sameAtEnd <= shorter) return [same, before.length - sameAtEnd];

  // Among equal letters it may have happened in several places: one that cuts no mention is taken.
  const removed = before.length - shorter;
  for (let start = same; start >= shorter - sameAtEnd; start -= 1) {
    if (!cutMention(parts, start) && !cutMention(parts, start + removed)) return [start, start + removed];
  }
  return [same, same + removed];
}

/**
 * The stored text after the shown one has become `now`. Deleting from within a mention takes all of it; any other
 * change of a mention leaves its letters as plain text.
 */
export function applyEdit(parts: readonly MentionPart[], now: string): Edited {
  const growth = now.length - shownText(parts).length;
  const [start, end] = changedStretch(parts, now);
  const typed = now.slice(start, end + growth);
  const first = parts.find(({ endIndex }) => endIndex > start);
  if (growth >= 0 || !first?.match) return replaced(parts, start, end, typed);
  return replaced(parts, first.startIndex, cutMention(parts, end)?.endIndex ?? end, typed);
}

/** A mention that is being typed. */
export interface SuggestionRequest {
  suggestionType: '#' | '@';
  /** From that sign up to the cursor. */
  suggestionText: string;
  /** Its words, without the sign. */
  suggestionTokens: string[];
}

/** What is being typed right before the cursor, from its "@" or "#" on. Such signs within a mention's name don't count. */
export function getSuggestionMatch(parts: readonly MentionPart[], cursor: number): string | null {
  const text = parts.map(({ match, displayText }) =>
    match ? displayText.replace(/[#@]/g, ' ') : displayText,
  );
  const last = [...text.join('').slice(0, cursor).matchAll(MentionTextRegex)].at(-1);
  return last && last.index + last[0].length === cursor ? last[0] : null;
}

export const requestOf = (suggestionText: string): SuggestionRequest => ({
  suggestionType: suggestionText.startsWith('#') ? '#' : '@',
  suggestionText,
  suggestionTokens: suggestionText.slice(1).split(' ').filter(Boolean),
});

/** Puts what was picked in place of the mention that is being typed. Null when there is none at the cursor. */
export function applySuggestion(
  parts: readonly MentionPart[],
  cursor: number,
  picked: string,
): Edited | null {
  const typed = getSuggestionMatch(parts, cursor);
  return typed === null ? null : replaced(parts, cursor - typed.length, cursor, picked);
}
