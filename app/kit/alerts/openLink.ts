import { openURL } from '../../../platform/links';
import { showAutoDismissAlert } from '../../constants/alerts';
import { translator } from '../../strings/translator';

/** Opens an address that somebody wrote: a page, a mail, a call. Anything else, or a failure, is told as a bad link. */
export async function openLink(address: string): Promise<void> {
  try {
    await openURL(address.trim());
  } catch {
    showAutoDismissAlert(
      translator('utils.alerts.title.invalidlink'),
      translator('utils.alerts.messages.invalidlinkMsg'),
    );
  }
}
