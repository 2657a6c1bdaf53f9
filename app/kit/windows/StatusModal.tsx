/*
 * Draws the two faces of a waiting window, a message with a spinner while work runs and a check
 * mark with a message once it is done. Both share the pale backdrop and the dark box, so one can
 * replace the other without a change of look. Neither holds state or a timer: what is shown
 * follows from the props alone.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Spinner } from '@/app/kit/controls/Spinner';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { WayOut, type WaysOut } from './WayOut';

/**
 * The ways out pass through untouched to `WayOut`, which draws one button at most: given both
 * handlers it offers cancel, given neither it draws nothing.
 */
interface StatusModalProps extends WaysOut {
  /**
   * Only starts and stops the spinner. With false the backdrop, the box and the message are still
   * drawn.
   */
  isVisible?: boolean;
  /**
   * The default stands in only when this is left out; an empty string is shown as an empty line.
   */
  message?: string;
  size?: 'small' | 'large';
  accessibilityLabel?: string;
}

/** What a see-through window shows while a request runs. Whoever opened the window closes it. */
export const StatusModal = ({
  isVisible = true,
  message = 'Working...',
  size = 'small',
  accessibilityLabel,
  ...waysOut
}: StatusModalProps) => (
  <View style={styles.backdrop}>
    <View style={styles.box}>
      <Text {...testProps(accessibilityLabel)} aria-live="polite" style={styles.message}>
        {message}
      </Text>
      <Spinner animating={isVisible} size={size} color={globalStyles.colorWhite} />
    </View>
    <WayOut {...waysOut} style={styles.wayOut} />
  </View>
);

interface SuccessModalProps {
  message: string;
  accessibilityLabel?: string;
}

/** Takes the place of a `StatusModal` when the work is done. It fills what it stands in. */
export const SuccessModal = ({ message, accessibilityLabel }: SuccessModalProps) => (
  <View style={styles.backdrop}>
    <View style={[styles.box, globalSS.ai_center]}>
      <Icon name={Images.CHECK} size={48} color={globalStyles.colorWhite} />
      <Text {...testProps(accessibilityLabel)} aria-live="polite" style={[styles.message, styles.success]}>
        {message}
      </Text>
    </View>
  </View>
);

/**
 * `message` keeps 12 below it for the spinner that follows in `StatusModal`. In `SuccessModal` the
 * text comes last in the box, so `success` sets that margin back to 0, and it must stay after
 * `message` in the style array to win.
 */
const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(248,248,255,0.8)',
  },
  wayOut: { marginTop: 16, minWidth: 160 },
  box: { padding: 20, borderRadius: 10, backgroundColor: 'rgba(0,0,0,0.5)' },
  message: { maxWidth: 145, marginBottom: 12, textAlign: 'center', color: globalStyles.colorWhite },
  success: { marginBottom: 0, fontSize: 18 },
});
