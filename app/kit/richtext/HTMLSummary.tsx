import { type ReactNode, useMemo } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';

import { type HTMLNode, inlineTags, readHTML } from '@/platform/readHTML';
import { textStyleOf } from './textStyleOf';

interface HTMLSummaryProps {
  html: string;
  numberOfLines: number;
  style?: StyleProp<TextStyle>;
}

/** Blocks follow each other with a blank between them: in a row of a list there is no room for empty lines. */
function pieces(nodes: readonly HTMLNode[]): ReactNode[] {
  return nodes.map((node, key) => {
    if (typeof node === 'string') return node.replace(/\s+/g, ' ');
    const { color, fontWeight, fontStyle, textDecorationLine } = textStyleOf(node);
    return (
      <Text key={key} style={{ color, fontWeight, fontStyle, textDecorationLine }}>
        {pieces(node.children)}
        {inlineTags.has(node.name) ? null : ' '}
      </Text>
    );
  });
}

/** The first lines of formatted text, for lists: one text of the app's own, not a page of the web for each row. */
export function HTMLSummary({ html, numberOfLines, style }: HTMLSummaryProps) {
  const content = useMemo(() => pieces(readHTML(html)), [html]);
  return (
    <Text numberOfLines={numberOfLines} ellipsizeMode="tail" style={style}>
      {content}
    </Text>
  );
}
