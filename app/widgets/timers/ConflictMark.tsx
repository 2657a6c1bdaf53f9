import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';

/** Before hours that their person has entered twice. */
export const ConflictMark = () => (
  <Icon
    name={Images.ALERT}
    size={20}
    color={globalStyles.colorError}
    accessibilityLabel={translator('scenes.time.conflictingtimer')}
    style={globalSS.mr4}
  />
);
