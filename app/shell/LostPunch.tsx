/*
 * Looks once for input kept from an earlier run and, if a punch is among it, opens the timer
 * editor with that and shows a short notice.
 */
import { useEffect, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { useRead } from '@/app/kit/hooks/useRead';
import { translator } from '@/app/strings/translator';
import { CreateEditTimerScreen } from '@/app/time/CreateEditTimerScreen';
import { findLostPunch } from '@/app/time/editor/keptPunch';
import { readLostInput } from '@/KorvaneLib/Database/keptInput';

async function readLostPunch() {
  const lost = await readLostInput();
  // With nothing kept, the search is skipped and the result is null, as for no punch.
  return lost.length > 0 ? findLostPunch(lost) : null;
}

/** Whoever had clocked in or out, and not saved it yet, when the phone ended the app finds the editor open again. */
export function LostPunch() {
  const { value: lost } = useRead(readLostPunch, []);
  const [isClosed, setIsClosed] = useState(false);
  useEffect(() => {
    if (lost)
      showAutoDismissAlert(
        translator('scenes.forms.formsdetail.actionsheet.title'),
        translator('scenes.time.punchkept'),
      );
  }, [lost]);
  // The value that was read stays after closing, so without isClosed the editor would remain open.
  if (!lost || isClosed) return null;
  const close = () => setIsClosed(true);
  return (
    <CreateEditTimerScreen
      {...lost}
      onCancelPressed={close}
      onSaveTimerPressed={close}
      onDeleteTimer={close}
    />
  );
}
