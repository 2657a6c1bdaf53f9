import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';

/** Opens an address that somebody wrote: a page, a mail, a call. Anything else, or a failure, is told as a bad link. */
export async function openLink(address: string): Promise<void> {
  try {
    await KorvaneNative.openURL(address.trim());
  } catch {
    showAutoDismissAlert(
      translator('utils.alerts.title.invalidlink'),
      translator('utils.alerts.messages.invalidlinkMsg'),
    );
  }
}
