import { StyleSheet, View } from 'react-native';

/**
 * Takes the taps beside what a window shows. It is no control: the focus of a keyboard would begin there. Keyboards and
 * screen readers leave with the back key instead.
 */
export const Backdrop = ({ onPress }: { onPress?: () => void }) => (
  <View
    style={styles.backdrop}
    aria-hidden
    onStartShouldSetResponder={() => true}
    onResponderRelease={() => onPress?.()}
  />
);

const styles = StyleSheet.create({
  backdrop: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
});
