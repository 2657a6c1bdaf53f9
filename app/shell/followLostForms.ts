import { showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { rescueForms } from '@/app/forms/engine/keptForms';
import { translator } from '@/app/strings/translator';
import { currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { readLostInput } from '@/KorvaneLib/Database/keptInput';
import { trackFailure } from '@/platform/analytics';
import { databaseService } from '@/platform/database';
import { inQueue } from '@/platform/serialQueue';

async function rescue(): Promise<void> {
  try {
    // Nobody is signed in, or the phone is too full to open it.
    if (!databaseService.dbFileName) return;
    const lost = await readLostInput();
    if (lost.length === 0) return;
    const { drafts, corrections } = await rescueForms(lost);
    const lines = [
      ...(drafts.length > 0 ? [translator('scenes.forms.keptasdraft', { names: drafts.join(', ') })] : []),
      ...(corrections.length > 0
        ? [translator('scenes.forms.keptcorrection', { names: corrections.join(', ') })]
        : []),
    ];
    if (lines.length > 0)
      showAutoDismissAlert(translator('scenes.forms.formsdetail.actionsheet.title'), lines.join('\n\n'));
  } catch (failure) {
    trackFailure(TrackEvent.ACTION_ERROR, 'followLostForms', failure);
  }
}

/**
 * Whoever comes in finds as drafts the forms that were open when the phone ended the app. In turn with sign-ins, or the
 * drafts would go to the next person. Gives what stops that.
 */
export function followLostForms(): () => void {
  const subscription = currentSessionSubject.subscribe(() => void inQueue('session', rescue));
  return () => subscription.unsubscribe();
}
