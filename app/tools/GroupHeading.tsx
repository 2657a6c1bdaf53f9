import { View } from 'react-native';

import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { globalSS } from '@/app/kit/tokens/globalSS';

/** Over a section of a list whose rows reach the edges. */
export const GroupHeading = ({ title }: { title: string }) => (
  <View style={[globalSS.ph16, globalSS.pt16]}>
    <SectionHeader sectionHeaderTitle={title} />
  </View>
);
