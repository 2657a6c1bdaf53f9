/*
 * Sets an optional heading above a card in which the children are separated by dividers.
 */
import type { PropsWithChildren } from 'react';
import { Text, View } from 'react-native';

import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divided } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';

interface FilterSectionProps extends PropsWithChildren {
  title?: string;
  /**
   * Appears only below a title; without one it is dropped. It also takes over the bottom margin
   * from the title, so there is one gap above the card and not two.
   */
  subtitle?: string;
}

/** Filters that belong together, a row for each. */
export const FilterSection = ({ title, subtitle, children }: FilterSectionProps) => (
  <View style={globalSS.mb16}>
    {title ? (
      <Text role="heading" aria-level={2} style={[globalSS.fs4, globalSS.fw_bold, !subtitle && globalSS.mb8]}>
        {title}
      </Text>
    ) : null}
    {title && subtitle ? (
      <Text style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.mb8]}>{subtitle}</Text>
    ) : null}
    <CardNarrow>
      <Divided>{children}</Divided>
    </CardNarrow>
  </View>
);
