import type { StyleProp, ViewStyle } from 'react-native';

import { Button } from '@/app/kit/controls/Button';
import { translator } from '@/app/strings/translator';

/** For whoever doesn't want to wait for the work that a window covers the screen for. */
export interface WaysOut {
  /** The work ends with it. */
  cancelPressed?: () => void;
  /** The work goes on by itself, and the window says so. */
  donePressed?: () => void;
}

export const WayOut = ({ cancelPressed, donePressed, style }: WaysOut & { style: StyleProp<ViewStyle> }) =>
  cancelPressed || donePressed ? (
    <Button
      text={translator(cancelPressed ? 'global.cancel' : 'global.done')}
      onPress={cancelPressed ?? donePressed}
      style={style}
    />
  ) : null;
