import { useState } from 'react';

import { useReadOnce } from '@/app/kit/hooks/useRead';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';

/** The list of an editor: made once, when it opens, and changed by the person from then on. */
export function useEditedTimers(make: () => Promise<EditedTimer[]>) {
  const { value: made, error, again } = useReadOnce(make);
  const [changed, setChanged] = useState<EditedTimer[]>();
  const change = (how: (timers: EditedTimer[]) => EditedTimer[]) =>
    setChanged((before) => how(before ?? made ?? []));
  return { timers: changed ?? made, change, error, again };
}
