import { useCallback, useRef, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { reasonText } from '@/app/constants/reasons';
import { Refusal } from '@/app/constants/refusal';
import { translator } from '@/app/strings/translator';
import { coverForMain } from '@/app/kit/windows/covering';
import { trackFailure } from '@/platform/analytics';
import { preventDoubleTap } from './preventDoubleTap';
import { useAfterTyping } from './useAfterTyping';

type Tell = (failure: unknown) => void;

const tellSaveFailure: Tell = (failure) =>
  showAutoDismissAlert(
    translator('utils.alerts.title.posterror'),
    reasonText(failure) ?? translator('utils.alerts.messages.savefailed'),
  );

/**
 * Runs a save of which every call counts, such as that of a field which is stored as it changes. A failure goes to the
 * event sink with its `place`, and `tell` alerts the person; a refusal tells itself. Gives whether it worked; never
 * rejects.
 */
export async function attempt(place: string, work: () => unknown, tell = tellSaveFailure): Promise<boolean> {
  try {
    await work();
    return true;
  } catch (failure) {
    if (failure instanceof Refusal) {
      showAutoDismissAlert(failure.title, failure.message);
      return false;
    }
    trackFailure(TrackEvent.ACTION_ERROR, place, failure);
    tell(failure);
    return false;
  }
}

/**
 * What a button does that saves, sends or deletes: `const [save, busy] = useAction('AssetEditor.save', work)`.
 * `work` sees all that was typed, and runs once however often the button is pressed meanwhile. It need not catch:
 * a failure is reported and told as by `attempt`, and the button works again. Started by a header or a filled button, it
 * covers the page until it is done: nothing else there can be pressed, and after a moment a spinner shows. What `work`
 * opens over the page, such as a question, is free.
 */
export function useAction<Args extends unknown[] = []>(
  place: string,
  work: (...args: Args) => unknown,
  tell?: Tell,
): [run: (...args: Args) => void, busy: boolean] {
  const [busy, setBusy] = useState(false);
  // Two presses may come before the screen is drawn as busy.
  const isRunning = useRef(false);
  const perform = useAfterTyping((...args: Args) => attempt(place, () => work(...args), tell));

  const run = useCallback(
    (...args: Args) =>
      // A quick save is over before the second tap of a double one.
      preventDoubleTap(async () => {
        if (isRunning.current) return;
        isRunning.current = true;
        setBusy(true);
        const uncover = coverForMain();
        // What waited to be written may fail as well.
        await attempt(place, () => perform(...args));
        isRunning.current = false;
        setBusy(false);
        uncover?.();
      })(),
    [place, perform],
  );
  return [run, busy];
}
