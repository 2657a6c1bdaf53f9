import type { Ref } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

/** Scrolls without a glow at its ends; a tap reaches its control while the keyboard is up. */
export const ScrollViewBase = (props: ScrollViewProps & { ref?: Ref<ScrollView> }) => (
  // eslint-disable-next-line no-restricted-syntax -- this is the one place
  <ScrollView overScrollMode="never" keyboardShouldPersistTaps="handled" {...props} />
);
