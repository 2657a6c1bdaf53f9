/*
 * Turns a failure to find the position into an alert for the person. The error's code selects the
 * text, and a refused permission goes through the same alert that other code can show directly,
 * with a button for the settings beside the one to cancel. The other known codes give an alert to
 * acknowledge.
 */
import type { AlertButton } from '../../../platform/alerts';
import { showAlertWithMultipleActions, showAutoDismissAlert } from '../../constants/alerts';
import { translator } from '../../strings/translator';
import { settingsButton } from '../alerts/settingsButton';
import { LOCATION_ERROR } from './LOCATION_ERROR';

/**
 * Takes only the last part of a key; texts from elsewhere go to `translator` with their full key.
 */
const text = (key: string) => translator(`scenes.reliability.tasklist.${key}`);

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
    // Also reached when the error has no code at all.
    default:
      showAutoDismissAlert(text('locationerror'), translator('utils.alerts.title.unknownerror'));
  }
}
