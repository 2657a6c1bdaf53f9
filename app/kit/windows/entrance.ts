import type { ViewStyle } from 'react-native';

export type Entrance = 'slide' | 'fade' | 'none';

/** The phone moves its windows itself. */
export const entrance: Readonly<Record<Entrance, ViewStyle | undefined>> = {
  slide: undefined,
  fade: undefined,
  none: undefined,
};
