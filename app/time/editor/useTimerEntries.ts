/*
 * Keeps the editor's list of durations in React state on top of a single asynchronous read.
 * Entries handed in by the caller are used at once; otherwise the read one is shown as it came
 * until the first change copies it into state. Changes, selections, removals and splits go through
 * state updaters, so results that arrive late apply to the newest list.
 */
import { useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { useReadOnce } from '@/app/kit/hooks/useRead';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { keepValues } from '@/app/widgets/customfields/useTypedFields';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';
import type { EntryChange } from './CreateEditTimerComponent';
import {
  getTimerData,
  isSameDuration,
  readCustomFields,
  splitEntry,
  type TimerAuthor,
  type TimerEditorEntry,
  type TimerToOpen,
  withoutDuration,
  withSelections,
} from './timerEditorEntry';

/** The durations in the editor. There are none until the timer is read, which happens once. */
export function useTimerEntries(toOpen: TimerToOpen, author: TimerAuthor) {
  const [edited, setEdited] = useState(toOpen.entries);
  const {
    value: loaded,
    error,
    again,
  } = useReadOnce(async () => (toOpen.entries ? undefined : getTimerData(toOpen, author)));
  const untouched = loaded ? [loaded] : [];

  // `by` may return several entries, which is how a split puts two halves in the place of one
  // without moving the others.
  const replace = (entry: TimerEditorEntry, by: (now: TimerEditorEntry) => TimerEditorEntry[]) =>
    setEdited((entries = untouched) =>
      entries.flatMap((now) => (isSameDuration(now, entry) ? by(now) : [now])),
    );
  const change = (entry: TimerEditorEntry, changes: EntryChange) =>
    replace(entry, (now) => [{ ...now, ...changes(now) }]);

  const select = (entry: TimerEditorEntry, changed: TimerSelections) => {
    const associationTypes = { ...entry.associationTypes, ...changed };
    change(entry, (now) => withSelections(now, associationTypes));
    const followWithFields = async () => {
      const fields = await readCustomFields(entry.timerObject, associationTypes);
      // Compared by reference, because each selection builds its own object: fields read for an
      // earlier choice are dropped once a later one has replaced it.
      change(entry, (now) =>
        now.associationTypes === associationTypes
          ? { customFields: keepValues(fields, now.customFields) }
          : {},
      );
    };
    void attempt('CreateEditTimerScreen.loadCustomFields', followWithFields, tellReadFailure);
  };

  return {
    entries: edited ?? untouched,
    error,
    again,
    change,
    select,
    remove: (entry: TimerEditorEntry) => setEdited((entries = untouched) => withoutDuration(entries, entry)),
    split: async (entry: TimerEditorEntry) => {
      // The list is touched after the halves exist, so a failed split leaves it as it was.
      const halves = await splitEntry(entry);
      replace(entry, () => halves);
    },
  };
}
