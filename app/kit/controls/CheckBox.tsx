import { StyleSheet, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { Icon } from './Icon';
import { Pressable } from './Pressable';

interface CheckBoxProps {
  value: boolean;
  disabled?: boolean;
  /** Its colour while it is ticked. */
  tintColor?: string;
  /** Gets the new value. Without it the box only shows the value, and a tap goes to the row that it stands in. */
  onValueChange?: (value: boolean) => void;
  accessibilityLabel?: string;
}

export function CheckBox({
  value,
  disabled = false,
  tintColor = globalStyles.colorAction,
  onValueChange,
  accessibilityLabel,
}: CheckBoxProps) {
  const ticked = disabled ? globalStyles.colorDisabled : tintColor;
  const icon = (
    <Icon
      name={value ? Images.CHECKBOX_MARKED : Images.CHECKBOX_BLANK_OUTLINE}
      size={24}
      color={value ? ticked : disabled ? globalStyles.colorDisabled : globalStyles.colorGray600}
    />
  );
  const state = { ...testProps(accessibilityLabel), role: 'checkbox', 'aria-checked': value } as const;
  if (!onValueChange && !disabled) {
    // The row is the check box then: it has the role and tells the value.
    return (
      <View testID={accessibilityLabel} style={styles.box}>
        {icon}
      </View>
    );
  }
  if (!onValueChange) {
    return (
      <View {...state} aria-disabled tabIndex={-1} style={styles.box}>
        {icon}
      </View>
    );
  }
  return (
    <Pressable {...state} disabled={disabled} onPress={() => onValueChange(!value)}>
      {icon}
    </Pressable>
  );
}

const styles = StyleSheet.create({ box: { padding: 6 } });
