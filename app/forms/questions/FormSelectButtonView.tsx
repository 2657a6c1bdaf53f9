/*
 * Shows a question's options as a group of buttons and stores the chosen values as a list. The
 * choice isn't kept in state: it is read from the form's answer on each render, and a tap sends
 * the changed list back through `form.updateItem`. `ButtonGroup` works out the layout and the
 * state of each button from the whole group, and `ButtonGroupItem` only draws the result.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { listOf } from '@/app/forms/engine/answers';
import { optionsOf, type Option } from '@/app/forms/engine/template';
import { Pressable } from '@/app/kit/controls/Pressable';
import { btnColors } from '@/app/kit/tokens/btnColors';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { lookUp } from '@/platform/lookUp';
import { QuestionLabel } from './controls';
import type { QuestionProps } from './QuestionProps';

/**
 * Whether an unchosen button keeps its own colour depends on the rest of the group, so two states
 * wouldn't do.
 */
const BUTTON_STATE = {
  SELECTED: 'SELECTED',
  OTHERS_SELECTED: 'OTHERS_SELECTED',
  NONE_SELECTED: 'NONE_SELECTED',
} as const;

/** One value with more letters than this, and the buttons stand one below the other. */
const LONGEST_IN_A_ROW = 10;

interface ButtonGroupItemProps {
  item: Option;
  btnState: keyof typeof BUTTON_STATE;
  /**
   * In a row, each button but the first draws a line on its left, which separates it from its
   * neighbour.
   */
  isFirst: boolean;
  hasLongText: boolean;
  readOnly: boolean;
  onItemPress: (value: string) => void;
}

function ButtonGroupItem({
  item,
  btnState,
  isFirst,
  hasLongText,
  readOnly,
  onItemPress,
}: ButtonGroupItemProps) {
  const selected = btnState === BUTTON_STATE.SELECTED;
  // An option without a colour of its own would be white on white once it is chosen.
  const own = lookUp(btnColors, item.style ?? '') ?? globalStyles.colorGray700;
  // The chosen button has white text on its own colour. The others show their own colour as text
  // until something is chosen, and then share one colour.
  const color = {
    SELECTED: globalStyles.colorWhite,
    OTHERS_SELECTED: btnColors['btn-others-selected'],
    NONE_SELECTED: own,
  }[btnState];
  // `||` passes over an empty `display` too, not just a missing one.
  const text = item.display || item.label || '';
  return (
    <Pressable
      {...testProps(`${text}-${selected ? 'selected' : 'unselected'}`)}
      disabled={readOnly}
      onPress={() => onItemPress(item.value)}
      style={[
        styles.button,
        hasLongText ? styles.outlined : [globalSS.flex1, !isFirst && styles.following],
        { backgroundColor: selected ? own : globalStyles.colorGray100 },
      ]}
    >
      <Text
        numberOfLines={hasLongText ? undefined : 1}
        ellipsizeMode="middle"
        style={[styles.text, { color }]}
      >
        {text}
      </Text>
    </Pressable>
  );
}

interface ButtonGroupProps {
  buttons: readonly Option[];
  selected: readonly string[];
  readOnly: boolean;
  accessibilityLabel: string;
  onChange: (value: string) => void;
}

function ButtonGroup({ buttons, selected, readOnly, accessibilityLabel, onChange }: ButtonGroupProps) {
  // The stored value is measured, not the text on the button. "Acceptable" has 10 letters and
  // keeps the row; "Unavailable" has 11 and puts the whole group in a column. There the text may
  // also wrap, while in a row it is cut to one line.
  const hasLongText = buttons.some(({ value }) => String(value).length > LONGEST_IN_A_ROW);
  const isChosen = ({ value }: Option) => selected.includes(value);
  // Worked out once for the group, as all the unchosen buttons share the same state.
  const otherwise = buttons.some(isChosen) ? BUTTON_STATE.OTHERS_SELECTED : BUTTON_STATE.NONE_SELECTED;
  return (
    <View
      {...testProps(accessibilityLabel)}
      role="group"
      style={hasLongText ? styles.column : [styles.outlined, styles.row]}
    >
      {buttons.map((item, index) => (
        <ButtonGroupItem
          key={index}
          item={item}
          btnState={isChosen(item) ? BUTTON_STATE.SELECTED : otherwise}
          isFirst={index === 0}
          hasLongText={hasLongText}
          readOnly={readOnly}
          onItemPress={onChange}
        />
      ))}
    </View>
  );
}

/** One or several of a few coloured options. A second tap takes a choice back. */
export function FormSelectButtonView({
  form,
  component,
  label,
  formItem,
  required,
  readOnly,
}: QuestionProps) {
  const selected = listOf(formItem.value);
  const options = optionsOf(component);
  // The office may have renamed a choice since it was made: it stays in sight, to be taken back or chosen again.
  const [first] = useState(selected);
  // With the options "Good" and "Bad" and a stored "Fair", this gives "Fair" a button after the
  // others. Once it is taken back, `selected` no longer holds it, but `first` still does, so the
  // button stays until the question unmounts. The Set keeps a value that is in both lists from
  // getting two buttons.
  const former = [...new Set([...first, ...selected])].filter(
    (choice) => !options.some(({ value }) => value === choice),
  );
  // With a single choice `others` is empty, so a new value replaces the old one. With several,
  // tapping A in [A, B] leaves [B], and tapping C gives [A, B, C], in the order of the taps.
  const toggle = (value: string) => {
    const others = component.multiSelect ? selected.filter((other) => other !== value) : [];
    const chosen = selected.includes(value) ? others : [...others, value];
    // Nothing chosen is stored as an empty string, not as an empty list.
    form.updateItem(component, { value: chosen.length > 0 ? chosen : '' });
  };
  return (
    <>
      <QuestionLabel label={label} required={required && selected.length === 0} />
      <ButtonGroup
        buttons={[...options, ...former.map((value) => ({ value, display: value }))]}
        selected={selected}
        readOnly={readOnly}
        accessibilityLabel={`${label}-ButtonGroup`}
        onChange={toggle}
      />
    </>
  );
}

const styles = StyleSheet.create({
  column: { gap: 8 },
  row: { flexDirection: 'row', overflow: 'hidden' },
  outlined: { borderWidth: 1, borderRadius: 3, borderColor: globalStyles.lightGray },
  following: { borderLeftWidth: 1, borderLeftColor: globalStyles.lightGray },
  button: { paddingHorizontal: 6, paddingVertical: 8 },
  text: { ...globalSS.fs2point5, ...globalSS.fw_600, ...globalSS.text_center },
});
