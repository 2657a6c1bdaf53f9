import { openURL } from '../../../platform/links';

/** Opens the phone's messages, if there are any. */
export function sendText(phoneNumber: string): void {
  openURL(`sms:${phoneNumber}`).catch(() => undefined);
}
