/*
 * Shows a modal editor for one timer, which may consist of several durations, and reports the
 * outcome through the caller's callbacks. The durations live in the list of useTimerEntries, and
 * the child components send their edits back to it as change, select, split or remove. A new time
 * goes through changeTime, which can also move other durations and drop line items. Punches come
 * from usePunchClock and are kept before the list takes them over. Save checks the whole list,
 * passes it to saveTimerEntries and then informs the caller. For a forgotten timer the screen
 * renders itself once more inside itself.
 */
import { Fragment, useEffect, useState } from 'react';
import { Text, View } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { WORK_TYPES } from '@/app/constants/timerAssociations';
import { APPROVED } from '@/app/constants/timers';
import type { TimeSpan } from '@/app/kit/dates/timeSpan';
import { useAction } from '@/app/kit/hooks/useAction';
import { DividerBold } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { useKeptInput } from '@/app/widgets/hooks/useKeptInput';
import type { SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import { keepJoined } from '@/app/widgets/timers/keepJoined';
import { useTimeEntrySetting } from '@/app/widgets/timers/useTimeEntrySetting';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { trackEvent } from '@/platform/analytics';
import { CreateEditTimerComponent } from './editor/CreateEditTimerComponent';
import { keptPunchID, punchToKeep } from './editor/keptPunch';
import { asksForEnd } from './editor/punches';
import { hasStart, saveTimerEntries, type TimerFromEditor, validate } from './editor/saveTimerEntries';
import {
  durationSpanContainsAssignment,
  type TimerEditorEntry,
  type TimerToOpen,
} from './editor/timerEditorEntry';
import { usePunchClock } from './editor/usePunchClock';
import { useTimerEntries } from './editor/useTimerEntries';

export interface CreateEditTimerScreenProps extends TimerToOpen {
  /** The planned timer that this one fulfils. */
  eventTimerID?: string | null;
  /** False: Save hands the timers back for the caller to store. A punch has happened: it is stored all the same. */
  autosave?: boolean;
  /** Shows the comments of the chosen line item. */
  showAssetComments?: boolean;
  /** With it the work of a stored timer is shown as links, until the person asks to edit it. */
  workTypeClicked?: SelectorSettings<object>['onViewModePress'];
  onCancelPressed: () => void;
  /**
   * isStored can be true although autosave was false, namely after a punch, so the caller has to
   * go by this argument and not by what it passed in.
   */
  onSaveTimerPressed: (timers: TimerFromEditor[], isStored: boolean) => unknown;
  /**
   * Called when a stored timer was deleted. Removing one of several durations doesn't lead here,
   * and discarding a timer that was never stored ends in onCancelPressed instead.
   */
  onDeleteTimer?: (deleted: EditedTimer) => void;
}

const text = textsOf('scenes.time.editTimer');

/**
 * Cancel has no handler of its own: the caller changes nothing before onContinue runs, so after a
 * cancel the old time simply stays.
 */
function askToUnselectLineItem(onContinue: () => void): void {
  showAlertWithMultipleActions(
    translator('utils.alerts.title.assignmentonflict'),
    translator('utils.alerts.messages.assignmentconflict'),
    [
      { text: translator('global.continue'), onPress: onContinue },
      { text: translator('global.cancel'), style: 'cancel' },
    ],
  );
}

/** The window in which a timer is made, punched, split and linked. Its caller closes it. */
export function CreateEditTimerScreen(props: CreateEditTimerScreenProps) {
  const { eventTimerID, autosave = true, workTypeClicked, onCancelPressed } = props;
  const { employeeID, userID } = useAppSelector((state) => state.currentUser);
  const setting = useTimeEntrySetting();
  // The id can come with a timer object or alone; the object's id wins when there are both.
  // Without either the timer counts as new.
  const openedID = props.timer?.timerID ?? props.timerID;
  const isNew = !openedID;
  const { entries, error, again, change, select, remove, split } = useTimerEntries(props, {
    employeeID,
    userID,
  });
  // first is undefined as long as the list is empty, so the code below has to check for it.
  // Punches and the check for approval concern the first duration alone.
  const [first, ...further] = entries;
  // Starts as false only for a stored timer whose caller handles presses on its work. It is
  // switched on by the edit link, by a failed validation and after a line item was dropped, and
  // nothing here switches it off again.
  const [workTypesEditable, setWorkTypesEditable] = useState(isNew || !workTypeClicked);

  useEffect(() => {
    trackEvent(
      isNew ? TrackEvent.TIMER_CREATE_TIMER_MODAL_APPREARED : TrackEvent.TIMER_EDIT_TIMER_MODAL_APPREARED,
    );
  }, [isNew]);

  // A line item is left behind when the old span contained it, the new one doesn't, and it isn't
  // marked pendingSave. Say it runs from Monday to Wednesday and the timer moves from Wednesday to
  // Thursday: it was inside and no longer is, so the person is asked first. Had the timer been on
  // Thursday from the start, moving it to Friday would ask nothing.
  const changeTime = (entry: TimerEditorEntry, span: TimeSpan) => {
    const timers = entries.map(({ timerObject }) => timerObject);
    // The picker's values are brought into the form in which timerObject holds its times, because
    // picked takes the place of a timerObject below.
    const [start, end] = [span.start, span.end].map((time) => serverTime(time.toDate()));
    const picked = { ...entry.timerObject, start, end };
    // An entry without any line items may lack the key altogether, which counts as an empty list.
    const lineItemsOf = ({ associationTypes }: TimerEditorEntry) =>
      associationTypes[WORK_TYPES.ASSIGNMENTS] ?? [];
    // The morning of a night's work lies outside of its line item's days all along.
    const left = lineItemsOf(entry).filter(
      (lineItem) =>
        !lineItem.pendingSave &&
        durationSpanContainsAssignment(entry.timerObject, lineItem) &&
        !durationSpanContainsAssignment(picked, lineItem),
    );
    // Runs at once or only after the person has agreed, so nothing in the list may be changed
    // outside of it.
    const apply = () => {
      const after = timers.map((timer) => (timer === entry.timerObject ? picked : timer));
      // Results are matched to entries by their place, so timers, after and entries must keep the
      // same order. The timer at place 1 of the result is written to entries[1], even if the
      // person edited entries[0].
      for (const [place, timer] of keepJoined(timers, after).entries()) {
        const one = entries[place]!;
        // The same object coming back means that this duration keeps its time, and neither its
        // times nor its links are touched.
        if (timer === one.timerObject) continue;
        // Only start and end are copied, onto the entry as it is by then. Writing the whole timer
        // of this render would undo a note typed while the alert was open.
        change(one, ({ timerObject }) => ({
          timerObject: { ...timerObject, start: timer.start, end: timer.end },
        }));
        // The dropped line items are taken from each duration whose time changed, not just from
        // the edited one.
        const staying = lineItemsOf(one).filter(
          ({ assignmentID }) => !left.some((lineItem) => isSameID(lineItem.assignmentID, assignmentID)),
        );
        // select gets the complete list that remains, which may be empty. It isn't called for a
        // plain change of time, so the links stay as they are.
        if (left.length > 0) select(one, { [WORK_TYPES.ASSIGNMENTS]: staying });
      }
    };
    if (left.length === 0) return apply();
    askToUnselectLineItem(() => {
      apply();
      // The dropped line item may have to be replaced, which can't be done while the work is shown
      // as links.
      setWorkTypesEditable(true);
    });
  };

  // The order of the cases matters. With two or more durations one is merely taken out of the
  // list, without a question. The last one of a timer that isn't stored closes the window, and
  // only the stored timer itself reaches the table.
  const deleteDuration = async (entry: TimerEditorEntry, asksFirst: boolean) => {
    const { Timers } = tables;
    const timer = entry.timerObject;
    if (entries.length > 1) return remove(entry);
    if (timer.timerID !== openedID) return onCancelPressed();
    // Awaited before anything is asked or deleted: a rejection here ends the action with the timer
    // untouched.
    await Timers.refuseIfClosed(openedID, { deleted: true });
    const deleted = await (asksFirst ? Timers.deleteTimerWithAlert(timer) : Timers.deleteTimer(timer));
    if (deleted) props.onDeleteTimer?.(deleted);
  };

  // Actions find their duration anew: a note that was still being typed is in it by then.
  const withEntry = (work: (entry: TimerEditorEntry) => unknown) => (index: number) =>
    entries[index] && work(entries[index]);
  const [deletePressed] = useAction(
    'CreateEditTimerScreen.delete',
    withEntry((entry) => deleteDuration(entry, true)),
  );
  // A duration that has no end yet can't be split, so the press does nothing.
  const [splitPressed] = useAction(
    'CreateEditTimerScreen.split',
    withEntry((entry) => entry.timerObject.end && split(entry)),
  );

  // There is no key while the list is empty, and nothing to keep until the first duration has been
  // punched. The function that comes back is used by onPunched below.
  const keep = useKeptInput(first ? keptPunchID(first.timerObject.timerID!) : null, () =>
    first?.punched ? punchToKeep(props, entries) : null,
  );
  const clock = usePunchClock({
    // A task lists those of colleagues too.
    timer: first?.timerObject,
    onPunched: async (changes, where) => {
      if (!first) return;
      // A function and not a finished entry, because it is applied twice: to the entry of this
      // render for the kept copy, and by change to the entry as it is by then.
      const punch = ({ timerObject, punched }: TimerEditorEntry) => ({
        timerObject: { ...timerObject, ...changes },
        punched: { ...punched, ...where },
      });
      // Keeping comes first and is awaited. If it fails, the list isn't changed and the editor
      // doesn't show a punch that was not kept.
      await keep(punchToKeep(props, [{ ...first, ...punch(first) }, ...further]));
      change(first, punch);
    },
    // Discarding skips the question that the delete button asks.
    onDiscard: () => first && deleteDuration(first, false),
  });

  const [save] = useAction('CreateEditTimerScreen.save', async () => {
    // A forgotten timer has to be dealt with first, and a duration without a start can't be saved.
    if (!first || clock.forgotten || !hasStart(first)) return;
    // Judged by base and not by the edited fields, so an end entered a moment ago doesn't change
    // the answer.
    const wasRunning = first.punched || tables.Timers.isRunning(first.timerObject.base ?? {});
    if (wasRunning && asksForEnd(first.timerObject)) return;
    // All durations are checked, not just the first. The work becomes editable so that whatever is
    // lacking there can be filled in.
    if (!validate(entries)) return setWorkTypesEditable(true);
    // With autosave false, a timer that was running in clock mode gives false || (true && true),
    // so it is stored here. The same timer outside of clock mode gives false and is left to the
    // caller.
    const isStored = autosave || (wasRunning && setting.isClockinClockOut());
    const timers = await saveTimerEntries(first, further, {
      userID: userID!,
      eventTimerID,
      autosave: isStored,
    });
    // The caller is awaited too, so the action isn't over before the caller has finished, and its
    // failure is a failure of the action.
    await props.onSaveTimerPressed(timers, isStored);
  });

  // This only colours the hint about required fields. It doesn't disable Save, which runs its own
  // validation when pressed.
  const allValid = entries.every((entry) => tables.Timers.validateTimer(entry.timerObject, entry, false));
  // The time of somebody who is no employee would be listed nowhere.
  const canSave = Boolean(first) && first?.timerObject.status !== APPROVED && (!isNew || Boolean(employeeID));

  // showDetails is taken out of the input, since unfolding the details enters nothing. Each
  // duration is keyed by its timerID and not by its index, so removing one doesn't pass its
  // component state on to the next.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(isNew ? 'createtimer' : 'timerdetails')}
      input={first && entries.map(({ showDetails: _, ...entered }) => entered)}
      stored={props.entries && []}
      onCancelPressed={onCancelPressed}
      onSavePressed={() => save()}
      saveEnabled={canSave}
    >
      {first ? null : <ReadState error={error} again={again} />}
      {first && setting.isClockinClockOut() ? (
        <Text style={[globalSS.text_center, allValid ? globalSS.color_label_primary : globalSS.color_error]}>
          {text('allfiledsarereqforclockout')}
        </Text>
      ) : null}
      {entries.map((entry, index) => (
        <Fragment key={entry.timerObject.timerID}>
          {index > 0 ? (
            <View style={globalSS.mv8}>
              <DividerBold />
            </View>
          ) : null}
          <CreateEditTimerComponent
            entry={entry}
            setting={setting}
            startDay={props.startDay}
            newTimer={isNew}
            showPlannedStart={index === 0}
            showAssetComments={props.showAssetComments}
            autopopulateIDs={props.autopopulateIDs}
            workTypesEditable={workTypesEditable}
            workTypeClicked={workTypeClicked}
            editWorkTypesPressed={() => setWorkTypesEditable(true)}
            onChange={(changes) => change(entry, changes)}
            associationChanged={(changed) => select(entry, changed)}
            onUpdateTime={(span) => changeTime(entry, span)}
            onSplitTimerPressed={() => splitPressed(index)}
            onDeleteTimerPressed={() => deletePressed(index)}
            onClockInPressed={clock.startTimer}
            onClockOutPressed={clock.endTimer}
          />
        </Fragment>
      ))}
      <SaveModal saving={clock.isLocating} title={text('retrievinglocation')} />
      {clock.forgotten ? (
        <CreateEditTimerScreen
          timer={clock.forgotten}
          onCancelPressed={clock.leaveForgotten}
          onSaveTimerPressed={clock.endedForgotten}
          onDeleteTimer={clock.endedForgotten}
        />
      ) : null}
    </RenderSaveHeaderScrollViewPage>
  );
}
