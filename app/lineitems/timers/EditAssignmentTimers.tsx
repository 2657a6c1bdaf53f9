/*
 * Draws a modal editor for the timers of one line item that aren't approved, and holds every edit
 * in memory until Save. `useEditedTimers` loads the prepared timers; the cells, the people picker
 * and the editor of all timers hand their results back through `change`. A timer marked as deleted
 * stays in that list without being drawn, so the save still gets it. Save passes the list through
 * `timersToSave` and gives what comes out to `onSavePressed`.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Button } from '@/app/kit/controls/Button';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
import type { LineItem } from '@/app/widgets/lineitems/records';
import type { PickerEntry } from '@/app/widgets/pickers/SelectionListItem';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';
import { EditAllTimers } from './EditAllTimers';
import { EditAssignmentTimerCell } from './EditAssignmentTimerCell';
import { changeTimerIn, isApproved, isLive, prepareTimer, timersForPeople } from './timerEdits';
import { timersToSave } from './timersToSave';
import { useEditedTimers } from './useEditedTimers';

const text = textsOf('components.editassignmenttimers');

export interface EditAssignmentTimersProps<Item> {
  title: string;
  /** To begin with: later changes aren't followed. The approved ones are left alone. */
  timers?: readonly (EditedTimer | TimerView)[] | null;
  assignment: Item;
  /** On a ticket they aren't: there they stand over what others enter until it is signed. */
  isStoredAtOnce?: boolean;
  onCancelPressed: () => void;
  /** Gets the timers, all valid and ready for `saveTimerEmployeeAssociationViews`; those that go are marked. If it fails, the editor stays. */
  onSavePressed: (timers: EditedTimer[], assignment: Item) => unknown;
}

/** All timers of a line item, in a window of its own for as long as it is drawn. It saves nothing itself. */
export function EditAssignmentTimers<Item extends LineItem>({
  title,
  timers: given,
  assignment,
  isStoredAtOnce,
  onCancelPressed,
  onSavePressed,
}: EditAssignmentTimersProps<Item>) {
  // With no timers given this resolves to an empty list, so the editor opens with its hint instead
  // of waiting. `Promise.all` makes one timer that can't be prepared fail the whole load.
  const { timers, change, error, again } = useEditedTimers(() =>
    Promise.all(
      (given ?? []).filter((timer) => !isApproved(timer)).map((timer) => prepareTimer(timer, assignment)),
    ),
  );
  // For drawing and counting only: the save and `EditAllTimers` need `timers`, with the marked
  // ones in it.
  const shown = timers?.filter(isLive) ?? [];
  // One state for both windows, so that they can't be open together.
  const [opened, setOpened] = useState<'people' | 'all' | null>(null);

  const [save] = useAction('EditAssignmentTimers.save', async () => {
    if (!timers) return;
    const saved = await timersToSave(timers, assignment, isStoredAtOnce);
    if (!saved) return;
    // A plain array of timers has no `refusal` property, which is how the two results are told
    // apart.
    if ('refusal' in saved) {
      // Has to come before the throw: the editor then goes on with the timers that came back with
      // the refusal.
      change(() => saved.timers);
      throw saved.refusal;
    }
    // Awaited so that a failure of the caller's save becomes a failure of this action.
    await onSavePressed(saved, assignment);
  });
  const editAll = () =>
    shown.length > 0 ? setOpened('all') : showAutoDismissAlert(text('notimers'), text('notimertoedit'));
  const peopleSelected = (people: readonly PickerEntry[]) =>
    attempt('EditAssignmentTimers.addPeople', async () => {
      // Makes a new timer for each entry picked, also for somebody who is in the list already.
      const added = await timersForPeople(
        assignment,
        people.map(({ id, name }) => ({ employeeID: id, employeeName: name })),
      );
      // Appends to the list that `change` hands in. The `timers` of this closure date from before
      // the wait and may lack edits made since.
      change((all) => [...all, ...added]);
    });

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={title}
      input={timers}
      onCancelPressed={onCancelPressed}
      onSavePressed={() => save()}
    >
      {timers ? (
        <>
          <Button text={text('editall')} onPress={editAll} />
          <Text style={styles.hint}>{text('editpeople')}</Text>
          {shown.length === 0 ? <Text style={[styles.hint, globalSS.fs3]}>{text('notimers')}</Text> : null}
          {shown.map((timer) => (
            <EditAssignmentTimerCell
              key={timer.timerID}
              timer={timer}
              assignment={assignment}
              onChange={(changes) => change((all) => changeTimerIn(all, timer.timerID, changes))}
            />
          ))}
          <Button text={text('addpeople')} onPress={() => setOpened('people')} />
        </>
      ) : (
        <ReadState error={error} again={again} />
      )}
      {opened === 'people' ? (
        <SelectionListModal
          title={text('addpeople')}
          entityType={tables.Employee}
          isMultiSelect
          onChosen={(people) => void peopleSelected(people)}
          onClose={() => setOpened(null)}
        />
      ) : null}
      {opened === 'all' && timers ? (
        <EditAllTimers
          title={text('editall')}
          timers={timers}
          assignment={assignment}
          closeDialogCallback={(replaced) => {
            setOpened(null);
            // What comes back takes the place of the whole list, so it must also hold the timers
            // that no plan touched and those marked as deleted. Without it the list stays as it
            // was.
            if (replaced) change(() => replaced);
          }}
        />
      ) : null}
    </RenderSaveHeaderScrollViewPage>
  );
}

const styles = StyleSheet.create({
  hint: { ...globalSS.fs2point5, ...globalSS.color_Gray700, ...globalSS.text_center, marginVertical: 12 },
});
