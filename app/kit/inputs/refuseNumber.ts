import { refuseUntil } from '@/app/kit/hooks/takeIn';
import { translator } from '@/app/strings/translator';
import { showAlert } from '@/platform/alerts';

/** Tells that a typed number can't be taken. The finger that made the field hand it on may be on a button. */
export function refuseNumber(typed: string): void {
  const isRead = showAlert({
    title: translator('utils.alerts.title.invalidnumber'),
    message: translator('utils.alerts.messages.invaliddata', { data: typed }),
    buttons: [{ text: translator('global.ok') }],
    dismissable: true,
  });
  void refuseUntil(isRead);
}
