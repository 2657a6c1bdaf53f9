import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { resetAppData } from '@/app/widgets/support/syncHelp';
import { trackEvent } from '@/platform/analytics';

// These texts are English in every language: they are read out to the support desk.
const TITLE = 'Task Completion Failed';
const DAMAGED =
  'Tasks failed to complete due to a database error. Would you like to reset the database so you can try again? ' +
  'This action can also be done from Tools -> Settings -> Advanced -> Reset Data';
const OFFLINE =
  'Please connect to the internet in order to perform this task. Then go through the tools menu.';

/** Tells why tasks weren't completed. Where the database is damaged it offers a new one, which needs the server. */
export function tellCompletionFailure(failure: unknown, isConnected: () => boolean): void {
  const errorMessage = (failure instanceof Error && failure.message) || String(failure ?? '');
  if (!errorMessage.toLowerCase().includes('database disk image is malformed')) {
    trackEvent(TrackEvent.TASK_COMPLETION_ERROR, { errorMessage });
    showAutoDismissAlert(TITLE, `Tasks failed to complete. Please try again later: ${errorMessage}`);
    return;
  }
  trackEvent(TrackEvent.TASK_COMPLETION_ERROR_DB_MALFORMED);
  const reset = () =>
    isConnected() ? void resetAppData() : showAutoDismissAlert('Internet disconnected', OFFLINE);
  showAlertWithMultipleActions(TITLE, DAMAGED, [
    { text: 'Cancel' },
    { text: 'Reset Database', onPress: reset },
  ]);
}
