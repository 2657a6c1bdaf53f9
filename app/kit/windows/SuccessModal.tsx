/*
 * Shows a check mark above a short message in a dark box, centred on a pale backdrop. It has no
 * way out and no timer, so whoever draws it also has to take it away.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

interface SuccessModalProps {
  message: string;
  accessibilityLabel?: string;
}

/** Takes the place of a `StatusModal` when the work is done. It fills what it stands in. */
export const SuccessModal = ({ message, accessibilityLabel }: SuccessModalProps) => (
  <View style={styles.backdrop}>
    <View style={styles.box}>
      <Icon name={Images.CHECK} size={48} color={globalStyles.colorWhite} />
      <Text {...testProps(accessibilityLabel)} aria-live="polite" style={styles.message}>
        {message}
      </Text>
    </View>
  </View>
);

/**
 * `flex: 1` makes the backdrop fill its parent, which therefore needs a height of its own. The
 * text wraps at a width of 145, so with the padding of 20 on both sides the box grows no wider
 * than 185.
 */
const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(248,248,255,0.8)',
  },
  box: { alignItems: 'center', padding: 20, borderRadius: 10, backgroundColor: 'rgba(0,0,0,0.5)' },
  message: { maxWidth: 145, fontSize: 18, textAlign: 'center', color: globalStyles.colorWhite },
});
