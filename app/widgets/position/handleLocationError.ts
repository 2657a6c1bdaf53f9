import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { settingsButton } from '@/app/kit/windows/settingsButton';
import { textsOf, translator } from '@/app/strings/translator';
import type { AlertButton } from '@/platform/alerts';

/** The codes of the phone's position service. */
export const LOCATION_ERROR = { PERMISSION_DENIED: 1, POSITION_UNAVAILABLE: 2, TIMEOUT: 3 } as const;

const text = textsOf('scenes.reliability.tasklist');

/** Tells the person that the position was refused, and where that can be changed. */
export function showPermissionAlert(messageKey: 'locationpermission' | 'locationpermissionrequired'): void {
  const cancel: AlertButton = { text: translator('global.cancel'), style: 'cancel' };
  showAlertWithMultipleActions(text('locationerror'), text(messageKey), [cancel, settingsButton()]);
}

/** Tells the person why there is no position. */
export function handleLocationError(error: { code?: number }): void {
  const acknowledge = [{ text: translator('global.ok') }];
  switch (error.code) {
    case LOCATION_ERROR.PERMISSION_DENIED:
      showPermissionAlert('locationpermission');
      break;
    case LOCATION_ERROR.POSITION_UNAVAILABLE:
      showAlertWithMultipleActions(text('locationerror'), text('locationunavailable'), acknowledge);
      break;
    case LOCATION_ERROR.TIMEOUT:
      showAlertWithMultipleActions(text('locationerror'), text('locationtimeout'), acknowledge);
      break;
    default:
      showAutoDismissAlert(text('locationerror'), translator('utils.alerts.title.unknownerror'));
  }
}
