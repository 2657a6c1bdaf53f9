import { KorvaneNative } from '../../../KorvaneLib/bridges/KorvaneNative';

/** Opens the phone's dialler, if there is one. */
export function sendCall(phoneNumber: string): void {
  KorvaneNative.openURL(`tel:${phoneNumber}`).catch(() => undefined);
}
