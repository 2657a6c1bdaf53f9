import { KorvaneNative } from '../../../KorvaneLib/bridges/KorvaneNative';

/** Opens the phone's messages, if there are any. */
export function sendText(phoneNumber: string): void {
  KorvaneNative.openURL(`sms:${phoneNumber}`).catch(() => undefined);
}
