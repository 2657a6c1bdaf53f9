/*
 * Lays out the label side of a row: an optional left view, the required mark, a column with title
 * and subtitles, and an optional right view. The badge shares the title's line, while the bottom
 * view comes below the subtitles. Parts that are not given take no room.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormRequiredView } from './FormRequiredView';

export interface DetailSectionLabelProps {
  title: string;
  subtitle?: string | null;
  subtitle2?: string | null;
  /**
   * Shows the mark whenever it is true; the label knows nothing of a value. `DetailSection`
   * therefore turns it off once its value has a name.
   */
  isReq?: boolean;
  disabled?: boolean;
  leftView?: ReactNode;
  rightView?: ReactNode;
  bottomView?: ReactNode;
  /** Stands before the title, on its line. */
  titleBadge?: ReactNode;
  /**
   * Brings the title down to the `fs2` size, which the subtitles then share.
   */
  smallFont?: boolean;
  /** Takes the free width of its row. */
  flex?: boolean;
}

/**
 * With `flex` false only the outermost view stops growing; the parts inside still fill whatever
 * width it gets.
 */
export function DetailSectionLabel({
  title,
  subtitle,
  subtitle2,
  isReq,
  disabled,
  leftView,
  rightView,
  bottomView,
  titleBadge,
  smallFont = false,
  flex = true,
}: DetailSectionLabelProps) {
  // Disabling greys only the title; subtitles keep their secondary colour, and the views passed in
  // are drawn as they come.
  const titleColor = disabled ? globalStyles.colorDisabled : globalStyles.colorBlack;
  // Drops null and empty ones, so a second subtitle without a first moves up and leaves no blank
  // line.
  const subtitles = [subtitle, subtitle2].filter(Boolean);
  return (
    <View style={[globalSS.flex_row, flex && styles.fill]}>
      {leftView ? <View style={styles.side}>{leftView}</View> : null}
      <Row style={styles.fill}>
        {isReq ? (
          <View style={globalSS.mr4}>
            <FormRequiredView visible accessibilityLabel={`${title}-ReqView`} />
          </View>
        ) : null}
        <View style={[styles.fill, globalSS.jc_center]}>
          <Row>
            {titleBadge}
            <Text
              {...testProps(title)}
              style={[styles.fill, smallFont ? globalSS.fs2 : globalSS.fs3, { color: titleColor }]}
            >
              {title}
            </Text>
          </Row>
          {subtitles.map((text, line) => (
            <Text
              key={line}
              style={[
                smallFont ? globalSS.fs2 : globalSS.fs2point5,
                globalSS.color_label_secondary,
                styles.subtitle,
              ]}
            >
              {text}
            </Text>
          ))}
          {bottomView}
        </View>
      </Row>
      {rightView ? <View style={styles.side}>{rightView}</View> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  side: { marginRight: 6, justifyContent: 'center' },
  // Grows from the width of its content, so that a label that doesn't stretch keeps that width.
  fill: { flexGrow: 1, flexShrink: 1 },
  subtitle: { marginTop: 2 },
});
