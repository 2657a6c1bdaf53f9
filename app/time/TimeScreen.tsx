/*
 * Shows the employee's week of timers, opens the editor for one of them and submits the week. The
 * shown week is read from the database and read again whenever one of the watched tables, the
 * settings or the week itself changes. A press in the calendar sets editing, which mounts the
 * editor, and closing the editor clears it. Submitting reads the week afresh, marks its timers and
 * passes them to sending; a message or a banner then tells how it went.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useMemo, useState } from 'react';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { WEEK_LENGTH } from '@/app/constants/limits';
import type { TimeRoute } from '@/app/constants/routes';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useInquiry } from '@/app/kit/hooks/useInquiry';
import { useRead } from '@/app/kit/hooks/useRead';
import { useToday } from '@/app/kit/hooks/useToday';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { ReadState } from '@/app/kit/lists/ReadState';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { useTimeEntrySetting } from '@/app/widgets/timers/useTimeEntrySetting';
import { PullToRefreshEntities, tables } from '@/KorvaneLib/Database/registry';
import { ASSET_VIEW_TABLES } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import { CUSTOM_FIELD_TABLES } from '@/KorvaneLib/Database/tables/forms/customFieldQueries';
import { TASK_VIEW_TABLES } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { CreateEditTimerScreen, type CreateEditTimerScreenProps } from './CreateEditTimerScreen';
import { openTimerWork } from './openTimerWork';
import { calendarWeeks, CURRENT_WEEK, presetsOf, readWeek } from './week/readWeek';
import { RunningTimersBar } from './week/RunningTimers';
import {
  isStillToSubmit,
  type SentWeek,
  sendWeek,
  submitWeeklyTimers,
  type WeekTimer,
} from './week/submitWeek';
import { WeeklyCalendar } from './week/WeeklyCalendar';
import { WeekTotalBanner } from './week/WeekTotalBanner';

declare global {
  interface RouteParams {
    [TimeRoute.LANDING]: { fromTab?: boolean } | undefined;
  }
}

/**
 * With a timerID the editor opens that stored timer. Without one it makes a new timer for
 * startDay, which may fulfil a planned timer and start with its work filled in.
 */
type EditorRequest = Pick<
  CreateEditTimerScreenProps,
  'timerID' | 'startDay' | 'eventTimerID' | 'autopopulateIDs'
>;

const text = textsOf('scenes.time');

/** The employee's own timers, a week at a time. */
export function TimeScreen({ navigation, route }: ScreenProps<typeof TimeRoute.LANDING>) {
  const employeeID = useAppSelector((state) => state.currentUser.employeeID);
  const layout = useAppSelector((state) => state.taskCellLayout);
  const setting = useTimeEntrySetting();
  // A tab stays open for as long as the app lives: on Monday it would show last week, and a month later no longer reach today.
  const today = useToday();
  // A number and not a Dayjs, because useMemo compares by identity: a new Dayjs on each render
  // would build the weeks anew each time.
  const currentWeek = dayjs(today).startOf('week').valueOf();
  const weeks = useMemo(() => calendarWeeks(dayjs(currentWeek)), [currentWeek]);
  // Whoever has turned to last week doesn't mean it a day later, when he presses Submit.
  const [turnedTo, setTurnedTo] = useState({ on: today, week: weeks[CURRENT_WEEK]! });
  // The choice holds only on the day it was made. Whoever turns to last week on Tuesday sees the
  // current week on Wednesday, without any effect having to reset the state.
  const shownWeek = turnedTo.on === today ? turnedTo.week : weeks[CURRENT_WEEK]!;
  const [editing, setEditing] = useState<EditorRequest | null>(null);
  // The timers of the latest submission, by which the waiting window below judges how far they
  // have got.
  const [submitted, setSubmitted] = useState<readonly WeekTimer[]>([]);
  const [leftBehind, setLeftBehind] = useState<SentWeek | null>(null);

  // Separate from cardChanges, because the running timers are read again for these tables only. A
  // renamed job concerns the week's cards and reads just the week.
  const changes = useChanges('Timers', 'TimerAssociations', 'TimeEntryTimerTags');
  const cardChanges = useChanges(
    'Jobs',
    'Client',
    'Assignments',
    'BillAsTypes',
    'TimerTags',
    ...TASK_VIEW_TABLES,
    ...ASSET_VIEW_TABLES,
    ...CUSTOM_FIELD_TABLES,
  );
  const visits = useVisits();
  // The read itself uses only the first three values. The others are listed so that a change of
  // settings or of watched data starts a new read.
  const week = useRead(
    () => readWeek(employeeID, shownWeek, layout),
    [employeeID, shownWeek, layout, setting, changes, cardChanges, visits],
  );
  const running = useRead(
    async () => (employeeID ? tables.Timers.getRunningTimers(employeeID) : []),
    [employeeID, changes],
  );
  const refreshControl = usePullToRefresh(PullToRefreshEntities.timerRelatedEntities, week.again);

  // Without an employee no day is open. On a Wednesday in clock mode, Thursday is refused and
  // Wednesday allowed, while Tuesday depends on isEditable. Outside of clock mode Thursday is
  // allowed as well.
  const canAddTime = (day: Dayjs) => {
    if (!employeeID) return false;
    if (day.isAfter(dayjs(), 'day')) return !setting.isClockinClockOut();
    return day.isSame(dayjs(), 'day') || setting.isEditable();
  };

  // The start of the week travels along with the question, so the message names the week that was
  // sent even if the person has turned to another one meanwhile.
  const sending = useInquiry(
    'TimeScreen.sendWeek',
    (_signal, week: readonly WeekTimer[], _start: Dayjs) => sendWeek(week),
    (week, _submitted, start) => {
      // A single timer that is still to submit is enough to show the banner instead of the message
      // of success.
      if (week.timers.some(isStillToSubmit)) return setLeftBehind(week);
      // The first day counts as well, hence the minus one: a week of seven days ends six days
      // after its start.
      const ends = [start, start.add(WEEK_LENGTH - 1, 'day')];
      const days = ends.map((day) => formatDate(day, DATE_TIME_FORMATS.SHORT_DATE)).join(' – ');
      const message = text(week.hasArrived ? 'allsubmitted' : 'submittedoffline', { days });
      showAlertWithMultipleActions(text('allset'), message, [{ text: text('ok') }]);
    },
  );
  const [submit] = useAction('TimeScreen.submitWeek', async () => {
    // Only a week that has yet to begin is refused. The current one has started already, so it can
    // be submitted before it is over.
    if (dayjs().isBefore(shownWeek)) {
      return showAutoDismissAlert(
        translator('utils.alerts.title.submiterror'),
        translator('utils.alerts.messages.unabletosubmitfuturetimers'),
      );
    }
    // Read anew: what is drawn may still be another week, or older than a download.
    const timers = await submitWeeklyTimers(await readWeek(employeeID, shownWeek, layout));
    // Set before the question is asked, since the window that opens with it takes its title from
    // these timers.
    setSubmitted(timers);
    sending.ask(timers, shownWeek);
  });
  // Also true for an empty list, which is the state before the first submission.
  const isNoneOnItsWay = submitted.every(isStillToSubmit);
  // Ends the wait. If some timers are still to submit, the banner gets a copy of the list as it
  // stands; otherwise nothing more is shown.
  const stopWaiting = () => {
    sending.stop();
    if (submitted.some(isStillToSubmit))
      setLeftBehind({ timers: [...submitted], hasArrived: isNoneOnItsWay });
  };

  const closeEditor = () => setEditing(null);
  // The editor is closed first, so that it doesn't lie over the screen that opens. Only the first
  // selected item is followed, and a failure on the way is told to the person.
  const workTypeClicked: CreateEditTimerScreenProps['workTypeClicked'] = ({ selectorID, selectedItems }) => {
    closeEditor();
    const item = selectedItems?.[0];
    if (item)
      void attempt('TimeScreen.openWork', () => openTimerWork(navigation, selectorID, item), tellReadFailure);
  };

  // The key mounts the calendar anew on a new day. A pressed timer without an employeeID is
  // treated as planned: its id becomes eventTimerID and the editor makes a new timer from it. The
  // back button needs fromTab to be exactly false, so a missing parameter shows none.
  return (
    <>
      <WeeklyCalendar
        key={today}
        weeks={weeks}
        shownWeek={shownWeek}
        onWeekChanged={(week) => setTurnedTo({ on: today, week })}
        days={week.error ? undefined : week.value}
        placeholder={<ReadState error={week.error} again={week.again} />}
        refreshControl={refreshControl}
        runningTimers={
          <RunningTimersBar
            timers={running.value ?? []}
            onTimerPressed={({ timerID }) => setEditing({ timerID })}
          />
        }
        canAddTime={canAddTime}
        addTimePressed={(startDay) => setEditing({ startDay })}
        onTimerPressed={({ timerID, employeeID: owner, newTimerAssociations }, startDay) =>
          setEditing(
            owner
              ? { timerID }
              : { startDay, eventTimerID: timerID, autopopulateIDs: presetsOf(newTimerAssociations) },
          )
        }
        submitWeeklyTimers={submit}
        onBackButtonPressed={
          route.params?.fromTab === false ? () => navigation.getParent()?.goBack() : undefined
        }
      />
      {editing ? (
        <CreateEditTimerScreen
          {...editing}
          showAssetComments
          workTypeClicked={editing.timerID ? workTypeClicked : undefined}
          onCancelPressed={closeEditor}
          onSaveTimerPressed={closeEditor}
          onDeleteTimer={closeEditor}
        />
      ) : null}
      <SaveModal
        saving={sending.isAsking}
        title={isNoneOnItsWay ? undefined : text('submittedoffline')}
        donePressed={stopWaiting}
      />
      {leftBehind ? <WeekTotalBanner {...leftBehind} closeModal={() => setLeftBehind(null)} /> : null}
    </>
  );
}
