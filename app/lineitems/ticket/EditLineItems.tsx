/*
 * Shows the labour entries of the ticket draft as cards grouped by day, and opens at most one
 * editor over them. Cards and day headings describe what to open in an `Opened` value, which the
 * page holds and `Editor` turns into the matching window. Results go into the draft through store
 * actions or the draft's own functions, and the changed entries then redraw the list. Quantities
 * skip the editor and are dispatched from the card itself.
 */
import dayjs from 'dayjs';
import { useLayoutEffect, useState } from 'react';
import { View } from 'react-native';

import { STAddLineItemsFloatingButtonMenuList } from '@/app/constants/menus';
import { Row } from '@/app/kit/layouts/boxes';
import { ErrorBanner } from '@/app/kit/layouts/ErrorBanner';
import { DayHeading, newestFirst } from '@/app/kit/lists/days';
import { groupBy } from '@/app/kit/lists/groupBy';
import { memoRow, memoView } from '@/app/kit/lists/memoRow';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { AddLineItem } from '@/app/lineitems/AddLineItem';
import { AddPeopleToLineItem } from '@/app/lineitems/timers/AddPeopleToLineItem';
import { EditAssignmentTimers } from '@/app/lineitems/timers/EditAssignmentTimers';
import { useCurrentJob } from '@/app/lineitems/useCurrentJob';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import {
  addLineItemActionCreator,
  deleteTimerOnLineItemActionCreator,
  updateLaborEmptyQuantityActionCreator,
  updateLineItemQuantityActionCreator,
} from '@/app/store/serviceTicketActions';
import { translator } from '@/app/strings/translator';
import { CreateEditTimerScreen } from '@/app/time/CreateEditTimerScreen';
import { BillableCard } from '@/app/widgets/lineitems/BillableCard';
import { asRow, type LaborEntry } from '@/app/widgets/lineitems/records';
import { useTimeEntrySetting } from '@/app/widgets/timers/useTimeEntrySetting';
import { deepCopy } from '@/KorvaneLib/Database/lists';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { AddButton } from './AddButton';
import {
  hasEmptyQuantity,
  laborIndexOf,
  needsQuantity,
  takeAllTimers,
  takeEditedTimers,
  takeNewTimers,
  useDraft,
} from './draft';
import { takePunched } from './followStored';
import { liveTimers } from './sums';

/**
 * The key is the line item date that the entries share. It may be empty, which the new line item's
 * start time allows for.
 */
type Day = { key: string; data: readonly LaborEntry[] };

/**
 * `what` selects the window, and the other fields are exactly what that window needs. A new kind
 * needs its own case in `Editor`.
 */
type Opened =
  | { what: 'timer'; entry: LaborEntry; timer: EditedTimer }
  | { what: 'timers'; entry: LaborEntry }
  | { what: 'lineItem' | 'people'; day: Day };

const LaborCard = memoRow(function LaborCard({
  entry,
  onOpen,
}: {
  entry: LaborEntry;
  /**
   * A pressed timer is passed on as a deep copy without its `newTimer` field, so the editor works
   * on an object apart from the one in the draft.
   */
  onOpen: (opened: Opened) => void;
}) {
  // Quantity changes are addressed by an index that is looked up from the assignment ID when they
  // happen. The cards are regrouped by day, so a card's place on the screen isn't its place in the
  // draft.
  const dispatch = useAppDispatch();
  const currentUser = useAppSelector((state) => state.currentUser);
  // With clock-in and clock-out in use, the timers of coworkers can't be edited from the card,
  // while the current employee's can.
  const configuration = useTimeEntrySetting();
  return (
    <View style={globalSS.mb16}>
      <BillableCard
        {...entry}
        timers={liveTimers(entry)}
        currentEmployee={currentUser}
        isQuantityEditable
        isCurrentEmployeeTimersEditable
        isCoworkerTimersEditable={!configuration.isClockinClockOut()}
        showError
        billingQuantityChangedEvent={(quantity) =>
          dispatch(updateLineItemQuantityActionCreator(laborIndexOf(entry.lineItem.assignmentID), quantity))
        }
        timerPressedEvent={({ newTimer: _, ...timer }) =>
          onOpen({ what: 'timer', entry, timer: deepCopy(timer) })
        }
        billingQuantityPressedEvent={() => onOpen({ what: 'timers', entry })}
      />
    </View>
  );
});

function DayHead({ day, onOpen }: { day: Day; onOpen: (opened: Opened) => void }) {
  // With clock-in and clock-out in use, the menu is cut down to adding a line item. Otherwise all
  // entries remain, and any other than `addLineItem` opens the window for adding people.
  const isClockin = useTimeEntrySetting().isClockinClockOut();
  return (
    <Row spaceBetween>
      <DayHeading date={day.key} />
      <AddButton
        label={translator('scenes.jobs.editlineitems.add')}
        menuList={STAddLineItemsFloatingButtonMenuList.filter(({ id }) => id === 'addLineItem' || !isClockin)}
        onChosen={({ id }) => onOpen({ what: id === 'addLineItem' ? 'lineItem' : 'people', day })}
      />
    </Row>
  );
}

/** What the page has opened. Each hands its result to the draft. */
function Editor({ opened, close }: { opened: Opened; close: () => void }) {
  const dispatch = useAppDispatch();
  const { job } = useCurrentJob({ job: useDraft('job') });
  switch (opened.what) {
    case 'timer': {
      const { lineItem } = opened.entry;
      return (
        <CreateEditTimerScreen
          timer={opened.timer}
          autopopulateIDs={{ assignmentID: lineItem.assignmentID }}
          autoPopulateObjects={{ assignment: asRow(lineItem) }}
          autosave={false}
          onCancelPressed={close}
          onSaveTimerPressed={async (timers, isStored) => {
            // A punch is stored already, so the draft has to catch up with it; any other edit goes
            // into the draft alone. The wait keeps the window open until the punch has been taken
            // over.
            if (isStored) await takePunched(lineItem, opened.timer);
            else takeEditedTimers(lineItem, opened.timer, timers);
            close();
          }}
          onDeleteTimer={(timer) => {
            // The window may go first, because `lineItem` and `timer` are still held by this
            // callback. The index is looked up only now, so it fits the draft as it stands.
            close();
            dispatch(deleteTimerOnLineItemActionCreator(laborIndexOf(lineItem.assignmentID), timer));
          }}
        />
      );
    }
    case 'timers':
      return (
        <EditAssignmentTimers
          title={opened.entry.billAsType.name ?? ''}
          timers={liveTimers(opened.entry)}
          assignment={opened.entry.lineItem}
          onCancelPressed={close}
          onSavePressed={(timers, lineItem) => {
            // The timers are filed under the line item that the window hands back, not under the
            // one it was opened with.
            close();
            takeAllTimers(lineItem, timers);
          }}
        />
      );
    case 'lineItem': {
      // An empty key becomes undefined, which dayjs reads as now, so the entry falls on today; an
      // empty string would give an invalid date. Going to the start of the day first clears the
      // minutes, so the proposal runs from 9:00 to 17:00.
      const start = dayjs(opened.day.key || undefined)
        .startOf('day')
        .hour(9);
      return (
        <AddLineItem
          job={job}
          initialStart={start}
          initialEnd={start.add(8, 'hour')}
          closeModal={(entry) => {
            // Closes in either case. An entry comes along only if one was made; without it the
            // draft stays as it was.
            close();
            if (entry) dispatch(addLineItemActionCreator(entry));
          }}
        />
      );
    }
    case 'people':
      return (
        <AddPeopleToLineItem
          job={job}
          lineItems={opened.day.data}
          onModalClosed={(timers) => {
            // As with a new line item, a missing result means that nothing is added to the draft.
            close();
            if (timers) takeNewTimers(timers);
          }}
        />
      );
  }
}

/** The labour of a ticket, day by day. What is changed here stays in the draft until the ticket is saved, except for a punch. */
export const EditLineItems = memoView(function EditLineItems() {
  const dispatch = useAppDispatch();
  const entries = useDraft('laborAndEquipAssignment');
  // Holds the entry or day as it was when pressed, not a live view of the draft. Null means that
  // no editor is drawn.
  const [opened, setOpened] = useState<Opened | null>(null);
  // A card raises the flag as soon as its field is emptied. But cards out of sight aren't drawn, so all are looked at here.
  useLayoutEffect(() => {
    // Runs again whenever `entries` changes, and before the screen is painted. One emptied
    // quantity among many sets the flag to true; once it is filled in, the next run sets it back
    // to false.
    dispatch(
      updateLaborEmptyQuantityActionCreator(entries.some(({ lineItem }) => hasEmptyQuantity(lineItem))),
    );
  }, [dispatch, entries]);

  // The banner goes by `needsQuantity` and the flag above by `hasEmptyQuantity`. These are
  // separate tests, so a change to one doesn't carry over to the other.
  return (
    <View style={globalSS.flex1}>
      {entries.some(({ lineItem }) => needsQuantity(lineItem)) ? (
        <ErrorBanner errorMsg={translator('scenes.jobs.ticketsetup.validationerrorbannertext')} />
      ) : null}
      <SectionListBase
        sections={newestFirst(groupBy(entries, ({ lineItem }) => lineItem.lineItemDate))}
        keyExtractor={({ lineItem }) => lineItem.assignmentID!}
        renderSectionHeader={({ section }) => <DayHead day={section} onOpen={setOpened} />}
        renderItem={({ item }) => <LaborCard entry={item} onOpen={setOpened} />}
        contentContainerStyle={globalSS.ph16}
      />
      {opened ? <Editor opened={opened} close={() => setOpened(null)} /> : null}
    </View>
  );
});
