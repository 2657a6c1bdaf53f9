import { View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';

/** The chevron of a row that opens something; without it, the room that keeps a value off the edge. */
export const DetailSectionRightIcon = ({ isRightIcon }: { isRightIcon?: boolean }) =>
  isRightIcon ? (
    <View style={globalSS.jc_center}>
      <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} />
    </View>
  ) : (
    <View style={globalSS.ph4} />
  );
