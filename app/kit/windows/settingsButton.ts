import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import type { AlertButton } from '@/platform/alerts';
import { openAppSettings } from '@/platform/links';

/** Leads from an alert about a refused permission to the place where it can be given. */
export const settingsButton = (): AlertButton => ({
  text: translator('global.opensettings'),
  onPress: () => {
    openAppSettings().catch((error: Error) =>
      showAutoDismissAlert(translator('global.opensettings'), error.message),
    );
  },
});
