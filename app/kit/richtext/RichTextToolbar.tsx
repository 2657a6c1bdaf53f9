/*
 * Draws a sideways scrolling bar with a button for each entry of `actions`. A press sends the
 * entry's command and value to the editor's handle, which runs them in its web page. Nothing is
 * remembered here: the page reports what is in force at the cursor, and it comes back as `formats`
 * to light the buttons. Pressing a lit heading again turns the block into a plain paragraph, which
 * the page decides and not the bar.
 */
import type { RefObject } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import type { RichTextHandle } from './RichTextEditor';

interface RichTextToolbarProps {
  editor: RefObject<RichTextHandle | null>;
  /** What is in force at the cursor: see `onFormatsChange` of the editor. */
  formats: readonly string[];
}

interface Action {
  label: string;
  command: string;
  /**
   * Needed by `formatBlock` and `foreColor`, which do nothing useful without it. The other
   * commands go without, and the editor then sends an empty string.
   */
  value?: string;
  icon?: string;
}

const { colorBlack, colorError, colorSuccess } = globalStyles;

/**
 * The order here is the order on the bar. Labels serve as React keys and test names, so each must
 * be unique, and an entry without an icon shows a colour swatch or its label.
 */
const actions: readonly Action[] = [
  { label: 'Undo', command: 'undo', icon: 'undo' },
  { label: 'Redo', command: 'redo', icon: 'redo' },
  { label: 'Bold', command: 'bold', icon: 'format-bold' },
  { label: 'Italic', command: 'italic', icon: 'format-italic' },
  { label: 'Underline', command: 'underline', icon: 'format-underline' },
  { label: 'Numbered List', command: 'insertOrderedList', icon: 'format-list-numbered' },
  { label: 'Bulleted List', command: 'insertUnorderedList', icon: 'format-list-bulleted' },
  { label: 'Align Left', command: 'justifyLeft', icon: 'format-align-left' },
  { label: 'Align Center', command: 'justifyCenter', icon: 'format-align-center' },
  { label: 'Align Right', command: 'justifyRight', icon: 'format-align-right' },
  { label: 'H1', command: 'formatBlock', value: 'h1' },
  { label: 'H2', command: 'formatBlock', value: 'h2' },
  { label: 'H3', command: 'formatBlock', value: 'h3' },
  { label: 'Black', command: 'foreColor', value: colorBlack },
  { label: 'Red', command: 'foreColor', value: colorError },
  { label: 'Green', command: 'foreColor', value: colorSuccess },
];

/**
 * Called as a plain function with two arguments, not drawn as an element, so a hook in it would
 * belong to the toolbar. A swatch keeps its own colour whether on or off; only icons and headings
 * change theirs.
 */
function Face({ icon, label, command, value }: Action, isOn: boolean) {
  const color = isOn ? globalStyles.colorAction : globalStyles.colorGray700;
  if (icon) return <Icon name={icon} size={22} color={color} />;
  if (command === 'foreColor') return <View style={[styles.color, { backgroundColor: value }]} />;
  return <Text style={[styles.heading, { color }]}>{label}</Text>;
}

/** The buttons that format the text of an editor. */
export const RichTextToolbar = ({ editor, formats }: RichTextToolbarProps) => (
  <ScrollViewBase
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="always"
    style={styles.bar}
  >
    {actions.map((action) => {
      const { label, command, value } = action;
      // Headings share one command and are told apart by their value: with formats "bold" and
      // "h2", Bold and H2 are on while H1 and H3 stay off. The page never reports undo, redo or a
      // colour, so those buttons are never on.
      const isOn = formats.includes(command === 'formatBlock' ? value! : command);
      return (
        <Pressable
          key={label}
          {...testProps(label)}
          aria-pressed={isOn}
          onPress={() => editor.current?.format(command, value)}
          style={styles.button}
        >
          {Face(action, isOn)}
        </Pressable>
      );
    })}
  </ScrollViewBase>
);

const styles = StyleSheet.create({
  bar: { flexGrow: 0, flexShrink: 0, backgroundColor: globalStyles.colorBackgroundSecondary },
  button: { alignItems: 'center' },
  heading: { fontSize: 16, fontWeight: '700' },
  color: { width: 18, height: 18, borderRadius: 3 },
});
