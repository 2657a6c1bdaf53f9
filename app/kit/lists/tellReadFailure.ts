/*
 * Hands one fixed, translated title and message about a failed read to the shared alert.
 */
import { showAutoDismissAlert } from '../../constants/alerts';
import { translator } from '../../strings/translator';

export const tellReadFailure = (): void =>
  showAutoDismissAlert(
    translator('utils.alerts.title.error'),
    translator('utils.alerts.messages.readfailed'),
  );
