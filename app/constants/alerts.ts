import { translator } from '@/app/strings/translator';
import { type Alert, type AlertButton, showAlert, withdrawAlert } from '@/platform/alerts';

const acknowledge = (): AlertButton => ({ text: translator('global.ok') });

/** Says how things are at this moment. Gives the function that takes it back, for when they no longer are. */
export function tellState(title: string, message?: string | null): () => void {
  const alert: Alert = { title, message, buttons: [acknowledge()], dismissable: true };
  void showAlert(alert);
  return () => withdrawAlert(alert);
}

/** Tells the person something. Texts are translated by the caller. */
export function showAutoDismissAlert(title: string, message?: string | null): void {
  tellState(title, message);
}

/**
 * Asks the person to choose: nothing but a button closes the alert. Missing entries are skipped, so that a caller can
 * leave out a button by a condition.
 */
export function showAlertWithMultipleActions(
  title: string | null,
  message: string | null | undefined,
  actions: readonly (AlertButton | null | undefined | false)[],
): void {
  const buttons = actions.filter((action): action is AlertButton => Boolean(action));
  void showAlert({
    title,
    message,
    buttons: buttons.length > 0 ? buttons : [acknowledge()],
    dismissable: false,
  });
}

/** A session whose token couldn't be renewed. */
export const NOT_RENEWED = 'Failed to re-authenticate user.';
export const tellNotRenewed = (): (() => void) => tellState('Authentication Failed', NOT_RENEWED);

/** Refuses to save a form that lacks something. Screens differ in the title. */
export const tellMissingFields = (title: 'error' | 'requiredfieldmissing' = 'error'): void =>
  showAutoDismissAlert(
    translator(`utils.alerts.title.${title}`),
    translator('utils.alerts.messages.requiredfieldsmissing'),
  );

export const tellNotDownloaded = (title: 'nointerneterror' | 'error'): void =>
  showAutoDismissAlert(
    translator(`utils.alerts.title.${title}`),
    translator('utils.alerts.messages.downloadfileerrormsg'),
  );
