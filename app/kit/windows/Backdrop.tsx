import { Pressable, StyleSheet } from 'react-native';

/** Takes the taps beside what a window shows. Keyboards and screen readers leave with the back key instead. */
export const Backdrop = ({ onPress }: { onPress?: () => void }) => (
  <Pressable style={styles.backdrop} onPress={onPress} focusable={false} tabIndex={-1} aria-hidden />
);

const styles = StyleSheet.create({
  backdrop: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
});
