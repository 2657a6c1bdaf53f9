import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';

/** Opens the phone's dialler, if there is one. */
export function sendCall(phoneNumber: string): void {
  KorvaneNative.openURL(`tel:${phoneNumber}`).catch(() => undefined);
}

/** Opens the phone's messages, if there are any. @spare */
export function sendText(phoneNumber: string): void {
  KorvaneNative.openURL(`sms:${phoneNumber}`).catch(() => undefined);
}

/** These two would end the text where they stand. */
const encode = (text: string) => encodeURI(text).replace(/&/g, '%26').replace(/#/g, '%23');

function mailAddress(address: string, subject?: string | null, body?: string | null): string {
  if (!subject) return `mailto:${address}`;
  return `mailto:${encodeURI(address)}?subject=${encode(subject)}${body ? `&body=${encode(body)}` : ''}`;
}

/** Opens the phone's mail app. A text needs a subject. */
export async function sendEmail(
  address: string,
  subject?: string | null,
  body?: string | null,
): Promise<void> {
  try {
    await KorvaneNative.openURL(mailAddress(address, subject, body));
  } catch {
    showAutoDismissAlert(translator('global.error'), translator('global.emailerror'));
  }
}
