import type { ReactNode } from 'react';
import { type GestureResponderEvent, StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { VerticalDivider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

/** Title and actions share one line: larger letters would leave none of the title. */
const MAX_FONT_SCALE = 1.2;

type PressHandler = (event: GestureResponderEvent) => void;

export interface FormModalHeaderProps {
  /** The title. */
  label?: string;
  centerLabel?: boolean;
  labelLeft?: string;
  /** Takes the place of the left label. */
  iconLeft?: string;
  isLeftEnabled?: boolean;
  onCancel?: () => void;
  leftTag?: string;
  /** Takes the place of the left control. */
  leftView?: ReactNode;
  labelRight?: string;
  labelRight2?: string;
  iconRight?: string;
  isRightEnabled?: boolean;
  /** The main action at the right: the icon's, else the last label's. */
  onSubmit?: PressHandler;
  /** The other action at the right: that of a label beside an icon, or of the first of two labels. */
  onEdit?: PressHandler;
  rightTag?: string;
  /** Takes the place of the whole right side. */
  rightView?: ReactNode;
}

interface ControlProps {
  id?: string;
  enabled?: boolean;
  onPress?: PressHandler;
  label?: string;
  labelTag?: string;
  icon?: string;
  iconTag?: string;
  iconColor?: string;
}

function Control({ id, enabled = false, onPress, label, labelTag, icon, iconTag, iconColor }: ControlProps) {
  const color = enabled ? globalStyles.colorAction : globalStyles.colorDisabled;
  return (
    <Pressable {...testProps(id)} disabled={!enabled} onPress={onPress}>
      {icon ? (
        <Icon
          name={icon}
          size={24}
          color={enabled && iconColor ? iconColor : color}
          accessibilityLabel={iconTag}
          style={styles.icon}
        />
      ) : (
        <Text
          {...testProps(labelTag)}
          maxFontSizeMultiplier={MAX_FONT_SCALE}
          style={[styles.label, { color }]}
        >
          {label}
        </Text>
      )}
    </Pressable>
  );
}

function RightSide(props: FormModalHeaderProps) {
  const { labelRight, labelRight2, iconRight, isRightEnabled, onSubmit, onEdit, rightTag } = props;
  const shared = { id: labelRight, enabled: isRightEnabled, labelTag: rightTag };
  if (iconRight && !labelRight) {
    return <Control {...shared} icon={iconRight} iconTag="headerrighticon" onPress={onSubmit} />;
  }
  if (iconRight) {
    return (
      <Row>
        <Control
          {...shared}
          // Beside a label, the icon would have to share its name.
          id={undefined}
          icon={iconRight}
          iconTag="headerrighticon"
          onPress={onSubmit}
        />
        <Control {...shared} label={labelRight} onPress={onEdit} />
      </Row>
    );
  }
  if (!labelRight) return null;
  if (!labelRight2) return <Control {...shared} label={labelRight} onPress={onSubmit} />;
  return (
    <Row>
      <Control {...shared} label={labelRight} onPress={onEdit} />
      <VerticalDivider />
      <Control {...shared} id={labelRight2} label={labelRight2} onPress={onSubmit} />
    </Row>
  );
}

/** The bar on top of every window: the way out at the left, the title, and what the screen is for at the right. */
export function FormModalHeader(props: FormModalHeaderProps) {
  const { label, centerLabel, labelLeft, iconLeft, isLeftEnabled, onCancel, leftTag, leftView, rightView } =
    props;
  return (
    <View style={styles.bar}>
      {leftView ?? (
        <Control
          id={labelLeft}
          enabled={isLeftEnabled}
          onPress={onCancel && (() => onCancel())}
          label={labelLeft}
          labelTag={leftTag}
          icon={iconLeft}
          iconTag="headerlefticon"
          iconColor={globalStyles.colorGray600}
        />
      )}
      <View style={styles.gap} />
      <Text
        {...testProps(label)}
        role="heading"
        maxFontSizeMultiplier={MAX_FONT_SCALE}
        numberOfLines={1}
        ellipsizeMode="tail"
        style={[styles.title, centerLabel && globalSS.text_center]}
      >
        {label}
      </Text>
      <View style={styles.gap} />
      {rightView ?? <RightSide {...props} />}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: globalStyles.colorBackgroundPrimary,
    elevation: 5,
    shadowColor: globalStyles.colorShadow,
    shadowOffset: { width: 0, height: 1 },
    shadowOpacity: 1,
    shadowRadius: 3,
    zIndex: 100,
  },
  title: { flexGrow: 1, flexShrink: 1, fontSize: 18, fontWeight: '500' },
  // Gives way before a title is cut.
  gap: { width: 18, flexShrink: 1000 },
  icon: { padding: 15 },
  label: { fontSize: 16, textTransform: 'uppercase', paddingVertical: 15, paddingHorizontal: 10 },
});
