/*
 * Slides a sheet of choices up from the bottom of a modal window and reports one choice after
 * sliding it out again. A press on an option, the back key and a tap on the backdrop all end in
 * `choose`, which lets the first one through, starts the way out and calls `onPress` when that
 * animation ends. One animated offset serves both ways: 0 is fully shown, the sheet's own height
 * is fully hidden. The height is therefore computed before drawing, from the styles and the
 * content, and not measured.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, Easing, Platform, Text, useWindowDimensions, View } from 'react-native';

import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { getStyles } from '@/app/kit/tokens/getStyles';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { Backdrop } from '@/app/kit/windows/Backdrop';
import { ModalWindow } from '@/app/kit/windows/ModalWindow';
import { translator } from '@/app/strings/translator';
import { ActionSheetButton } from './ActionSheetButton';
import {
  type ActionSheetStyles,
  actionSheetStyles,
  contentHeight,
  MAX_FONT_SCALE,
} from './actionSheetStyles';

interface ActionSheetProps {
  /**
   * A choice is told as an index into this list, and `cancelButtonIndex` and
   * `destructiveButtonIndex` count in it too, whatever the order on the screen.
   */
  options: readonly ReactNode[];
  /** Gets the index of the choice once the sheet has gone. Whoever opened it then stops drawing it. */
  onPress?: (index: number) => void;
  title?: ReactNode;
  message?: ReactNode;
  /** Stands apart at the bottom; the back key and a tap beside the sheet choose it. Without one they do nothing. */
  cancelButtonIndex?: number;
  destructiveButtonIndex?: readonly number[];
  tintColor?: string;
  buttonUnderlayColor?: string;
  styles?: Partial<ActionSheetStyles>;
}

/** The most of the window that a sheet covers; beyond it the options scroll. */
const MAX_SHARE = 0.7;
/**
 * The web has no native driver. Elsewhere it can move the sheet because only `translateY` is
 * animated; it can't animate a layout property such as `height`.
 */
const useNativeDriver = Platform.OS !== 'web';

export function ActionSheet(props: ActionSheetProps) {
  const { options, onPress, title, message, cancelButtonIndex, destructiveButtonIndex } = props;
  const styles = getStyles(actionSheetStyles, props.styles);
  const maxHeight = useWindowDimensions().height * MAX_SHARE;
  const fullHeight = contentHeight(styles, props);
  // In a window 800 high the limit is 560: content of 300 gives a sheet of 300 that doesn't
  // scroll, content of 700 gives one of 560 whose options do.
  const height = Math.min(fullHeight, maxHeight);

  // Starts at the full height, so that the first drawing is already out of sight below. The
  // initializer runs once, which keeps the same value, and the movement in it, through later
  // drawings.
  const [offset] = useState(() => new Animated.Value(height));
  useEffect(() => {
    const easing = Easing.out(Easing.ease);
    Animated.timing(offset, { toValue: 0, duration: 250, easing, useNativeDriver }).start();
  }, [offset]);

  // A ref, not state: it changes at once, so a second tap that comes before the next drawing is
  // still refused.
  const chosen = useRef(false);
  // `chosen` is never set back, so a sheet that stays mounted after its choice takes no other; a
  // new one needs a new mount.
  const choose = (index: number) => {
    if (chosen.current) return;
    chosen.current = true;
    // The report waits for the end of the movement, since the caller may remove the sheet on
    // hearing it, and that would cut the way out short.
    Animated.timing(offset, { toValue: height, duration: 200, useNativeDriver }).start(() =>
      onPress?.(index),
    );
  };
  const cancel = () => {
    // Compared with `undefined`, because 0 is a valid index.
    if (cancelButtonIndex !== undefined) choose(cancelButtonIndex);
  };

  const button = (index: number, box: ActionSheetStyles['buttonBox']) => {
    const tint = props.tintColor ?? globalStyles.colorAction;
    // The error colour wins over `tintColor` for the indices listed as destructive.
    const color = destructiveButtonIndex?.includes(index) ? globalStyles.colorError : tint;
    return (
      <ActionSheetButton
        key={index}
        title={options[index]}
        index={index}
        onPress={choose}
        buttonBoxStyle={box}
        textStyle={[styles.buttonText, { color }]}
        buttonUnderlayColor={props.buttonUnderlayColor}
      />
    );
  };

  return (
    <ModalWindow
      name={typeof title === 'string' ? title : translator('spoken.menu')}
      type={null}
      transparent
      topInset={0}
      onBackPressed={cancel}
    >
      <View {...testProps('ActionSheet')} style={styles.wrapper}>
        <Backdrop onPress={cancel} />
        <Animated.View role="menu" style={[styles.body, { height, transform: [{ translateY: offset }] }]}>
          {title ? (
            <View style={styles.titleBox}>
              {typeof title === 'string' ? (
                <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={styles.titleText}>
                  {title}
                </Text>
              ) : (
                title
              )}
            </View>
          ) : null}
          {message ? (
            <View style={styles.messageBox}>
              {typeof message === 'string' ? (
                <ScrollViewBase horizontal showsHorizontalScrollIndicator={false}>
                  <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={styles.messageText}>
                    {message}
                  </Text>
                </ScrollViewBase>
              ) : (
                message
              )}
            </View>
          ) : null}
          <ScrollViewBase scrollEnabled={fullHeight > maxHeight}>
            {options.map((_, index) =>
              index === cancelButtonIndex ? null : button(index, styles.buttonBox),
            )}
          </ScrollViewBase>
          {cancelButtonIndex === undefined ? null : button(cancelButtonIndex, styles.cancelButtonBox)}
        </Animated.View>
      </View>
    </ModalWindow>
  );
}
