/*
 * Shows two rows for reaching support, by email and by phone. Neither depends on a right or a
 * connection, so the card is there for everybody.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { SUPPORT_PHONE_NUMBER } from '@/app/constants/support';
import { textsOf, translator } from '@/app/strings/translator';
import { contactSupport } from '@/app/widgets/support/syncHelp';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { RowsCard } from './RowsCard';

const text = textsOf('scenes.tools.support');

/**
 * A rejected openURL ends in an alert here, so the row can drop the promise with `void` and leave
 * no unhandled rejection.
 */
const callSupport = () =>
  KorvaneNative.openURL(`tel:${SUPPORT_PHONE_NUMBER}`).catch(() =>
    showAutoDismissAlert(translator('global.error'), translator('global.phoneerror')),
  );

export const SupportCard = () => (
  <RowsCard
    title={translator('scenes.tools.toolsscreen.supportbutton')}
    rows={[
      { icon: Images.EMAIL, label: text('emailsupport'), onPress: () => void contactSupport() },
      { icon: Images.PHONE, label: text('callsupport'), onPress: () => void callSupport() },
    ]}
  />
);
