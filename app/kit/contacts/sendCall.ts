import { openURL } from '../../../platform/links';

/** Opens the phone's dialler, if there is one. */
export function sendCall(phoneNumber: string): void {
  openURL(`tel:${phoneNumber}`).catch(() => undefined);
}
