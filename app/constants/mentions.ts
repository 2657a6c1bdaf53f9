// How message texts mention people and work: a prefix, the entity's id and type, and the text to show, as in
// "@[<user id>_2630][Jo Miller]". This file imports nothing.

/** Finds a mention, whatever stands before it. Cutting a text with it keeps the mentions as pieces of their own. */
export const personOrAssetRegexSplit = /((?:A |J |WO |@)\[[\w-]+\]\[[^\]]+\])/i;

/** With the replacement below a mention becomes what people see: work keeps its prefix, a person's "@" goes. */
export const personOrAssetRegexSplitReplace = /(?:(A |J |WO )|@)\[[\w-]+\]\[([^\]]+)\]/i;
export const personOrAssetRegexSplitReplaceGroups = '$1$2';

/** A mention while it is typed: "#" with a kind of work and all that follows, "@" with up to two words, or either alone. */
export const MentionTextRegex = /\B#(?:A|J|WO|W) ?[^#]*|\B#|\B@\w+ ?\w*|\B@/gi;

export interface Mention {
  /** "@", "A ", "J " or "WO ", in the letter case of the text. */
  prefix: string;
  entityID: string;
  /** Null when the text holds no number there. */
  entityTypeID: number | null;
  displayText: string;
}

/** Every mention of a text in its order, repeated ones too. The type is what follows the last underscore. */
export function readMentions(text: string | null | undefined): Mention[] {
  const mentions = (text ?? '').matchAll(/(A |J |WO |@)\[([\w-]+)_(\w+)\]\[([^\]]+)\]/gi);
  return [...mentions].map(([, prefix = '', entityID = '', type = '', displayText = '']) => ({
    prefix,
    entityID,
    entityTypeID: /^\d+$/.test(type) ? Number(type) : null,
    displayText,
  }));
}

/** The mention as it stands in a text. A bracket would end the shown text too early, so it becomes a round one. */
export function makeMention({ prefix, entityID, entityTypeID, displayText }: Mention): string {
  const shown = displayText.replaceAll('[', '(').replaceAll(']', ')');
  return `${prefix}[${entityID}_${entityTypeID}][${shown}]`;
}

/** How a mention stands among the tags of its message. */
export function tagValueOf({ prefix, displayText }: Mention): string {
  return prefix + displayText;
}
