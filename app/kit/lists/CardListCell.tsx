import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';

interface CardListCellProps extends PropsWithChildren {
  index?: number;
  /** Of the list. */
  length?: number;
}

/** A cell of a list that reads as one card. */
export const CardListCell = ({ index, length, children }: CardListCellProps) => (
  <View
    style={[
      globalSS.cardList,
      index === 0 && globalSS.cardListTop,
      index !== undefined && length !== undefined && index === length - 1 && globalSS.cardListBottom,
    ]}
  >
    {children}
  </View>
);
