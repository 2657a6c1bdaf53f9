import { useMemo } from 'react';
import { Text } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { type MentionPart, readParts } from './mentionParts';

/** For the inside of a text or of a text field. */
export const colouredParts = (parts: readonly MentionPart[]) =>
  parts.map(({ match, displayText }, place) => (
    <Text key={place} style={match && globalSS.color_action}>
      {displayText}
    </Text>
  ));

/** A message's text with its mentions in colour. */
export function MentionOutput({
  mentionText,
  fullText = false,
}: {
  mentionText: string;
  fullText?: boolean;
}) {
  const parts = useMemo(() => readParts(mentionText), [mentionText]);
  return (
    <Text numberOfLines={fullText ? undefined : 5} style={globalSS.fs3}>
      {colouredParts(parts)}
    </Text>
  );
}
