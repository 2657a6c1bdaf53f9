import type { AlertButton } from '../../../platform/alerts';
import { openAppSettings } from '../../../platform/links';
import { showAutoDismissAlert } from '../../constants/alerts';
import { translator } from '../../strings/translator';

/** Leads from an alert about a refused permission to the place where it can be given. */
export const settingsButton = (): AlertButton => ({
  text: translator('global.opensettings'),
  onPress: () => {
    openAppSettings().catch((error: Error) =>
      showAutoDismissAlert(translator('global.opensettings'), error.message),
    );
  },
});
