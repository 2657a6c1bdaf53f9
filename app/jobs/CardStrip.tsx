import type { PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';

import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { testProps } from '@/app/kit/tokens/testProps';

/** A few cards side by side, which scroll from edge to edge of the page. */
export const CardStrip = ({ name, children }: PropsWithChildren<{ name?: string }>) => (
  <ScrollViewBase
    {...testProps(name)}
    horizontal
    showsHorizontalScrollIndicator={false}
    contentContainerStyle={styles.cards}
  >
    {children}
  </ScrollViewBase>
);

// With room for the shadows.
const styles = StyleSheet.create({
  cards: { gap: 12, paddingHorizontal: 16, paddingTop: 2, paddingBottom: 16 },
});
