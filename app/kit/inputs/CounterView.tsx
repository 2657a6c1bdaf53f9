/*
 * Keeps a quantity as text and works out its number at each drawing. The buttons and the field end
 * the same way: they set the text, then hand the number to `onUpdate`. The text is held with a
 * decimal point, and `shownNumber` is applied only where it is drawn. An empty text stands for 0,
 * so the placeholder can show; leaving the field at 0 empties it as well.
 */
import { useState } from 'react';
import { StyleSheet, Text, TextInput } from 'react-native';

import { shownNumber } from '@/app/strings/decimalMark';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { VerticalDivider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { acceptedText, formatQuantity, isQuantityText, withDecimalPoint } from './numbers';

interface CounterViewProps {
  /** What it starts with; from then on the value is its own. */
  number?: number | null;
  onUpdate: (value: number) => void;
  /** Without it only the buttons change the value. */
  showInputText?: boolean;
  /** What is counted: the field's test id, and the beginning of the buttons'. */
  name?: string;
}

/** A quantity that is stepped up and down, or typed. It doesn't go below 0. */
export function CounterView({ number, onUpdate, showInputText = true, name = 'Counter' }: CounterViewProps) {
  // Null, 0 and a negative start give the empty text. The state takes it only when mounted, so
  // another start needs another `key`.
  const [text, setText] = useState(number && number > 0 ? String(number) : '');
  const value = Number(text) || 0;

  const step = (by: number) => {
    // From 0.5 a step down is held at 0 instead of -0.5. `Number` reads the formatted text back,
    // so it has to stay a plain number with a decimal point.
    const next = formatQuantity(Math.max(value + by, 0));
    setText(next === '0' ? '' : next);
    onUpdate(Number(next));
  };
  const type = (keyed: string) => {
    const typed = acceptedText(withDecimalPoint(keyed), isQuantityText);
    // Null means refused: state and caller stay as they are, and the field shows the old text
    // again.
    if (typed === null) return;
    setText(typed);
    // A text that is no number yet, such as a lone point, would be NaN; the caller gets 0.
    onUpdate(Number(typed) || 0);
  };
  const button = (icon: string, by: number) => (
    <Pressable {...testProps(`${name} ${icon}`)} onPress={() => step(by)}>
      <Icon name={icon} size={24} />
    </Pressable>
  );

  return (
    <Row>
      <Row style={styles.buttons}>
        {button(Images.MINUS, -1)}
        <VerticalDivider />
        {button(Images.PLUS, 1)}
      </Row>
      {showInputText ? (
        <TextInput
          {...testProps(name)}
          value={shownNumber(text)}
          onChangeText={type}
          onBlur={() => value === 0 && setText('')}
          placeholder="0"
          placeholderTextColor={globalStyles.colorGray700}
          keyboardType="numeric"
          disableFullscreenUI
          selectTextOnFocus
          style={[styles.value, styles.field]}
        />
      ) : (
        <Text {...testProps(name)} style={styles.value}>
          {shownNumber(text)}{' '}
        </Text>
      )}
    </Row>
  );
}

const styles = StyleSheet.create({
  buttons: { borderRadius: 8, backgroundColor: globalStyles.colorBackgroundTransparentLight },
  value: { ...globalSS.fs3, width: 64, paddingLeft: 12 },
  field: { minHeight: TOUCH_SIZE, paddingVertical: 0 },
});
