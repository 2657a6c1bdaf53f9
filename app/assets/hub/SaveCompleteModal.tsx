/*
 * Lays a card with a check mark and the word for complete over the screen while show is true. It
 * keeps no timer: it goes when the caller sets show to false, and a back press asks for that
 * through onClose.
 */
import { Text, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Card } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';

/** Says that something is done, until its caller takes it away. */
export function SaveCompleteModal({ show, onClose }: { show: boolean; onClose: () => void }) {
  if (!show) return null;
  // One text serves as the window's name and as the visible word.
  const label = translator('utils.alerts.actions.complete');
  return (
    <RenderModalView name={label} type="fade" paddingTop={0} onBackPressed={onClose}>
      <View role="status" style={[globalSS.flex1, globalSS.ai_center, globalSS.jc_center]}>
        <Card style={[globalSS.ai_center, globalSS.p24]}>
          <Icon name={Images.CHECK} size={IconSizes.XLARGE} color={globalStyles.colorSuccess} />
          <Text style={[globalSS.fs4, globalSS.uppercase]}>{label}</Text>
        </Card>
      </View>
    </RenderModalView>
  );
}
