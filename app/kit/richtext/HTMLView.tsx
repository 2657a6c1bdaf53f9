/*
 * Draws HTML as native views and texts. The parsed nodes go to `content`, which gathers
 * neighbouring inline nodes into one `paragraph` and hands each block to `block`; that calls
 * `content` again for the children, down to the innermost text. Text style and remaining width are
 * passed down as arguments on the way, and list numbers are counted in the `content` call that
 * walks the list's entries.
 */
import { type ReactNode, useMemo } from 'react';
import { StyleSheet, Text, type TextStyle, View } from 'react-native';

import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { openLink } from '@/app/kit/windows/openLink';
import { type HTMLNode, type HTMLTag, readHTML } from '@/platform/readHTML';
import { HTMLImage } from './HTMLImage';
import { textStyleOf } from './textStyleOf';

interface HTMLViewProps {
  html: string;
  /** The room that text and pictures have. */
  width: number;
}

/**
 * Names that are not listed count as inline. A picture is listed, so it ends the line of text in
 * which it stands.
 */
const blocks = new Set(
  'address article blockquote div dl dt dd figure footer form h1 h2 h3 h4 h5 h6 header hr img li main ol p pre section table tbody td th thead tr ul'.split(
    ' ',
  ),
);

const isElement = (node: HTMLNode): node is HTMLTag => typeof node !== 'string';
/**
 * An inline tag around a block counts as a block too: in `<b><p>One</p><p>Two</p></b>` the
 * paragraphs would otherwise run together in one text.
 */
const isBlock = (node: HTMLNode): boolean =>
  isElement(node) && (blocks.has(node.name) || node.children.some(isBlock));
const isBreak = (node: HTMLNode | undefined) => node !== undefined && isElement(node) && node.name === 'br';

function inline(node: HTMLNode, key: number): ReactNode {
  // Line ends in the source are mere blanks, as in a browser. Non-breaking spaces are left out of
  // the pattern and stay.
  if (!isElement(node)) return node.replace(/[ \t\r\n]+/g, ' ');
  if (node.name === 'br') return '\n';
  const { href } = node.attribs;
  // An anchor without an address stays plain text.
  const link = node.name === 'a' && href ? { role: 'link' as const, onPress: () => void openLink(href) } : {};
  return (
    <Text key={key} style={textStyleOf(node)} {...link}>
      {node.children.map(inline)}
    </Text>
  );
}

/** What stands between two blocks, as one text. */
function paragraph(nodes: readonly HTMLNode[], key: number, style: TextStyle): ReactNode {
  // Blanks between two blocks, such as the line end after `</p>`, would otherwise take up a line.
  if (nodes.every((node) => !isElement(node) && !node.trim())) return null;
  // A break before the end of a block adds no line of its own.
  const shown = nodes.length > 1 && isBreak(nodes.at(-1)) ? nodes.slice(0, -1) : nodes;
  return (
    <Text key={key} style={[styles.text, style]}>
      {shown.map(inline)}
    </Text>
  );
}

const isList = (element: HTMLTag | null) => element?.name === 'ul' || element?.name === 'ol';

function listItem(
  item: HTMLTag,
  key: number,
  style: TextStyle,
  width: number,
  number: number | null,
): ReactNode {
  // Only entries directly in an `ol` come with a number.
  const mark = number === null ? '•' : `${number}.`;
  return (
    <View key={key} style={globalSS.flex_row}>
      <Text style={[styles.text, style, styles.mark]}>{mark}</Text>
      <View style={globalSS.flex1}>{content(item.children, style, width - 24)}</View>
    </View>
  );
}

function block(
  element: HTMLTag,
  key: number,
  inherited: TextStyle,
  width: number,
  number: number | null,
): ReactNode {
  const { name, children, attribs } = element;
  // A `View` does not hand text styles down to the texts in it, so they are merged here and passed
  // on; the element's own win over the inherited ones.
  const style = { ...inherited, ...textStyleOf(element) };
  const elements = children.filter(isElement);
  if (name === 'hr') return <Divider key={key} />;
  if (name === 'img') {
    // Without a source, or with one of another scheme, nothing is drawn.
    const isShown = /^(https?:|data:image\/)/i.test(attribs.src ?? '');
    return isShown ? (
      <HTMLImage key={key} uri={attribs.src!} description={attribs.alt} maxWidth={width} />
    ) : null;
  }
  if (name === 'li') return listItem(element, key, style, width, number);
  // Many editors put a list inside a list between its entries.
  if (isList(element) && isList(element.parent)) {
    return (
      <View key={key} style={styles.inner}>
        {content(children, style, width - 24)}
      </View>
    );
  }
  // Cells share the row equally: at a width of 300, three cells get 100 each. Text directly in the
  // row, mostly blanks between the cells, is left out.
  if (name === 'tr') {
    return (
      <View key={key} style={globalSS.flex_row}>
        {elements.map((cell, index) => (
          <View key={index} style={styles.cell}>
            {content(cell.children, { ...style, ...textStyleOf(cell) }, width / elements.length)}
          </View>
        ))}
      </View>
    );
  }
  // Only a paragraph with no children at all. One that holds just a break gets its empty line from
  // `paragraph`.
  const isEmptyLine = name === 'p' && children.length === 0;
  return (
    <View key={key} style={name === 'blockquote' && styles.quote}>
      {isEmptyLine ? <Text style={styles.text}> </Text> : content(children, style, width)}
    </View>
  );
}

/**
 * Splits siblings into runs of text and blocks, in their order: `a <b>b</b><p>c</p>d` becomes a
 * paragraph, a block and another paragraph.
 */
function content(nodes: readonly HTMLNode[], style: TextStyle, width: number): ReactNode[] {
  const parts: ReactNode[] = [];
  let texts: HTMLNode[] = [];
  // Belongs to this call alone, so a list inside an entry counts for itself and the outer count
  // goes on after it.
  let number: number | null = null;
  const endText = () => {
    if (texts.length > 0) parts.push(paragraph(texts, parts.length, style));
    texts = [];
  };
  for (const node of nodes) {
    if (isElement(node) && isBlock(node)) {
      // The text gathered so far stands before this block and has to be added first.
      endText();
      // An entry may have a number of its own, from which the next ones go on.
      if (node.name === 'li' && node.parent?.name === 'ol')
        number = Number(
          node.attribs.value ?? (number === null ? (node.parent.attribs.start ?? 1) : number + 1),
        );
      parts.push(block(node, parts.length, style, width, number));
    } else {
      texts.push(node);
    }
  }
  // Text after the last block has no block behind it that would add it.
  endText();
  return parts;
}

/**
 * Formatted text that the server or other people wrote. It is drawn with the app's own texts and pictures, so nothing in
 * it can run, and it grows with the letters that the person has chosen.
 */
export function HTMLView({ html, width }: HTMLViewProps) {
  // The width is worked into pictures and table cells, so a new one needs new parts even for the
  // same text.
  const parts = useMemo(() => content(readHTML(html), {}, width), [html, width]);
  return <View style={{ width }}>{parts}</View>;
}

const styles = StyleSheet.create({
  text: { fontSize: 16, lineHeight: 22, color: globalStyles.colorLabelPrimary },
  mark: { width: 24, textAlign: 'center' },
  inner: { marginLeft: 24 },
  cell: { flex: 1, padding: 4, borderWidth: 0.5, borderColor: globalStyles.colorGray400 },
  quote: {
    borderLeftWidth: 3,
    borderLeftColor: globalStyles.colorGray400,
    paddingLeft: 10,
    marginVertical: 4,
  },
});
