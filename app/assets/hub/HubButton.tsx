/*
 * Draws a row with an icon, a label and an optional trailing element, pressable as a whole. The
 * press goes through preventDoubleTap, so that a quick second tap doesn't open the same thing
 * twice, and the handler is called without the press event. The test name is made from the label,
 * so a changed label changes that as well.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';

import { IconButton } from '@/app/kit/controls/IconButton';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

interface HubButtonProps {
  icon: string;
  label: string;
  onPress: () => void;
  /**
   * Blocks the press and also grays the icon's background and the label.
   */
  disabled?: boolean;
  /** Stands at the end of the row. */
  trailing?: ReactNode;
}

/** One of the ways that lead on from an asset. */
export const HubButton = ({ icon, label, onPress, disabled = false, trailing }: HubButtonProps) => (
  <Pressable
    {...testProps(`${label} Button`)}
    disabled={disabled}
    onPress={preventDoubleTap(() => onPress())}
    style={[globalSS.card, styles.row]}
  >
    <IconButton
      name={icon}
      size={25}
      padding={8}
      backgroundColor={disabled ? globalStyles.lightGray : globalStyles.colorAction}
    />
    <Text style={[globalSS.flex1, globalSS.f_size18, globalSS.fw_bold, disabled && globalSS.color_Gray600]}>
      {label}
    </Text>
    {trailing}
  </Pressable>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 10 },
});
