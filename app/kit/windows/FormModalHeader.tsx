import type { ReactNode } from 'react';
import { type GestureResponderEvent, StyleSheet, Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useReadyHandler } from '@/app/kit/hooks/useAfterTyping';
import { Row } from '@/app/kit/layouts/boxes';
import { VerticalDivider } from '@/app/kit/layouts/dividers';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { HEADER_FONT_SCALE, HeaderBar } from './HeaderBar';
import { leaveUnasked, saysCancel, useWayOut } from './useUnsavedInput';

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
  /** What a screen reader says of an icon without a label. */
  iconName?: string;
}

function Control({ id, onPress, label, labelTag, icon, iconTag, iconName, ...props }: ControlProps) {
  const press = useReadyHandler(onPress, { main: true });
  const enabled = props.enabled === true;
  const color = enabled ? globalStyles.colorAction : globalStyles.colorDisabled;
  return (
    <Pressable
      // "Cancel" may become "Done" under the finger, and a second tap of a double one would press that.
      key={label ?? icon}
      accessibilityLabel={icon ? (iconName ?? icon) : undefined}
      {...testProps(id)}
      disabled={!enabled}
      onPress={onPress && press}
      style={styles.control}
    >
      {icon ? (
        <Icon name={icon} size={24} color={color} accessibilityLabel={iconTag} />
      ) : (
        <Text
          {...testProps(labelTag)}
          maxFontSizeMultiplier={HEADER_FONT_SCALE}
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
  const askingWayOut = useWayOut();
  const wayOut = !iconLeft && saysCancel(labelLeft) ? leaveUnasked : askingWayOut;
  const left = (
    <Control
      id={labelLeft}
      enabled={isLeftEnabled}
      onPress={onCancel && (() => wayOut(onCancel))}
      label={labelLeft}
      labelTag={leftTag}
      icon={iconLeft}
      iconTag="headerlefticon"
      iconName={translator(iconLeft === Images.CLOSE ? 'spoken.close' : 'spoken.back')}
    />
  );
  return (
    <HeaderBar
      title={label}
      isCentered={centerLabel}
      left={leftView ?? (labelLeft || iconLeft ? left : null)}
      right={rightView ?? <RightSide {...props} />}
    />
  );
}

const styles = StyleSheet.create({
  control: { borderRadius: 24 },
  label: { fontSize: 16, textTransform: 'uppercase', textAlign: 'center', paddingHorizontal: 12 },
});
