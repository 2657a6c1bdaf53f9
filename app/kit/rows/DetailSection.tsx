import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { DetailSectionLabel } from './DetailSectionLabel';
import { DetailSectionRightIcon } from './DetailSectionRightIcon';
import { DetailSectionText, type DetailSectionTextProps } from './DetailSectionText';

interface DetailSectionProps extends Pick<
  DetailSectionTextProps,
  'disabled' | 'error' | 'clickable' | 'multiline' | 'ellipsizeTextMode'
> {
  title: string;
  subtitle?: string | null;
  value?: { readonly name?: string | null } | null;
  /** Shown as long as the value has no name. */
  placeholderValue?: string | null;
  /** Without a value and a placeholder: tells that one can be chosen. */
  showDefaultValue?: boolean;
  isReq?: boolean;
  isRightIcon?: boolean;
  onPress?: (title: string) => void;
  /** Without it, half of the row. What a short title leaves goes to the value. */
  maxTitleWidth?: number;
  /** The title takes all the width that the value leaves. */
  leftFlex?: boolean;
  style?: StyleProp<ViewStyle>;
  leftView?: ReactNode;
  smallFont?: boolean;
}

/** One line of a detail or edit screen: what it is at the left, its value at the right. */
export function DetailSection({
  title,
  subtitle,
  value,
  placeholderValue,
  showDefaultValue = true,
  isReq,
  isRightIcon,
  onPress,
  disabled = false,
  error = false,
  clickable,
  multiline = true,
  ellipsizeTextMode = 'tail',
  maxTitleWidth,
  leftFlex = false,
  style,
  leftView,
  smallFont,
}: DetailSectionProps) {
  const hint = isReq ? 'scenes.common.addtask.select' : 'scenes.common.addtask.optional';
  const text = value?.name || (placeholderValue ?? (showDefaultValue ? translator(hint) : ''));

  const content = (
    <Row style={globalSS.flex1}>
      <View style={leftFlex ? globalSS.flex1 : { maxWidth: maxTitleWidth ?? '50%' }}>
        <DetailSectionLabel
          title={title}
          subtitle={subtitle}
          isReq={isReq && !value?.name}
          disabled={disabled}
          leftView={leftView}
          smallFont={smallFont}
          flex={false}
        />
      </View>
      <Row style={[leftFlex ? globalSS.flex_shrink1 : globalSS.flex1, globalSS.jc_flex_end, globalSS.ml6]}>
        <DetailSectionText
          value={text}
          disabled={disabled}
          multiline={multiline}
          ellipsizeTextMode={ellipsizeTextMode}
          error={error}
          clickable={clickable}
          accessibilityLabel={`${title} Value`}
        />
      </Row>
      <DetailSectionRightIcon isRightIcon={isRightIcon} />
    </Row>
  );

  const row = [globalSS.flex_row, globalSS.ai_center, globalSS.pv8, styles.row, style];
  if (!onPress) {
    return (
      <View {...testProps(`${title} Tab`)} style={row}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      {...testProps(`${title} Tab`)}
      accessibilityValue={{ text }}
      disabled={disabled}
      onPress={() => onPress(title)}
      pressedOpacity={0.5}
      style={row}
    >
      {content}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Rows that are only read are as high as those that are pressed.
  row: { minHeight: TOUCH_SIZE },
});
