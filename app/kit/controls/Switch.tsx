import { Platform, Switch as PlatformSwitch } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

interface SwitchProps {
  value: boolean;
  onValueChange?: (value: boolean) => void;
  disabled?: boolean;
  accessibilityLabel?: string;
}

/** The browser's switch has a colour of its own for the thumb of one that is on. */
const sameThumb = Platform.OS === 'web' ? { activeThumbColor: globalStyles.grayColor } : undefined;

export const Switch = ({ accessibilityLabel, ...settings }: SwitchProps) => (
  <PlatformSwitch
    {...settings}
    {...testProps(accessibilityLabel)}
    {...sameThumb}
    thumbColor={globalStyles.grayColor}
    trackColor={{ false: globalStyles.lightGray, true: globalStyles.colorSuccess }}
  />
);
