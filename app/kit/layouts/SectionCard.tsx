/*
 * Stacks an optional header on a narrow card that holds the children, with room below the whole.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { CardNarrow } from './boxes';
import { SectionHeader } from './SectionHeader';

interface SectionCardProps extends PropsWithChildren {
  title?: string;
  /**
   * Handed to the header only, so it shows nothing when the title is missing or empty.
   */
  isReq?: boolean;
}

/** Fields that belong together, under their title. */
export const SectionCard = ({ title, isReq = false, children }: SectionCardProps) => (
  <View style={globalSS.mb16}>
    {title ? <SectionHeader sectionHeaderTitle={title} isRequired={isReq} /> : null}
    <CardNarrow>{children}</CardNarrow>
  </View>
);
