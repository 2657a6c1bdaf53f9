import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { SUPPORT_EMAIL, SUPPORT_PHONE_NUMBER } from '@/app/constants/support';
import { textsOf, translator } from '@/app/strings/translator';
import { sendEmail } from '@/app/widgets/people/contact';
import { contactSupportEmailBody } from '@/app/widgets/support/contactSupportEmailBody';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { RowsCard } from './RowsCard';

const text = textsOf('scenes.tools.support');

const writeToSupport = async () => sendEmail(SUPPORT_EMAIL, text('subject'), await contactSupportEmailBody());

const callSupport = () =>
  KorvaneNative.openURL(`tel:${SUPPORT_PHONE_NUMBER}`).catch(() =>
    showAutoDismissAlert(translator('global.error'), translator('global.phoneerror')),
  );

export const SupportCard = () => (
  <RowsCard
    title={translator('scenes.tools.toolsscreen.supportbutton')}
    rows={[
      { icon: Images.EMAIL, label: text('emailsupport'), onPress: () => void writeToSupport() },
      { icon: Images.PHONE, label: text('callsupport'), onPress: () => void callSupport() },
    ]}
  />
);
