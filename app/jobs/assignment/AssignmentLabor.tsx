/*
 * Draws the billing card for labour or equipment and opens one of two editors over it. Pressing a
 * timer opens that one timer by its ID; pressing the billing quantity loads the timers of the line
 * item and opens them together. Neither editor changes `records`: what was saved reaches the card
 * when the parent reads again.
 */
import { useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { EditAssignmentTimers } from '@/app/lineitems/timers/EditAssignmentTimers';
import { useAppSelector } from '@/app/store/hooks';
import { CreateEditTimerScreen } from '@/app/time/CreateEditTimerScreen';
import { BillableCard } from '@/app/widgets/lineitems/BillableCard';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';
import type { AssignmentDetailParams } from './AssignmentDetailParams';
import { type AssignmentRecords, saveBillingQty } from './readAssignment';

interface AssignmentLaborProps {
  records: AssignmentRecords;
  params: AssignmentDetailParams;
}

/** The billing card of a stored line item, with the editors of its timers. */
export function AssignmentLabor({ records, params }: AssignmentLaborProps) {
  // These timers are for drawing the card. The editor of several timers gets its own fresh list
  // from openAll.
  const { lineItem, asset, billAsType, billingUnitsOfMeasure, timers } = records;
  const currentUser = useAppSelector((state) => state.currentUser);
  // The editor of a single timer is open exactly while this holds an ID.
  const [timerID, setTimerID] = useState<string | null>(null);
  // Those of the moment of opening: a download must not replace what is being edited.
  const [openTimers, setOpenTimers] = useState<readonly TimerView[] | null>(null);
  // Cancel, save and delete all end here, since nothing is left to store in this component after
  // any of them.
  const closeTimer = () => setTimerID(null);

  // What is drawn may be older than what was saved a moment ago.
  const openAll = () =>
    attempt('AssignmentDetail.openTimers', async () =>
      setOpenTimers(await tables.Timers.getTimerViewsByAssignment(lineItem.assignmentID!)),
    );

  // Closes the editor only if the attempt succeeded. After a failure it stays open, so the edits
  // aren't lost and can be saved again.
  const saveTimersToDB = async (edited: EditedTimer[]) => {
    if (
      await attempt('AssignmentDetail.saveTimers', () =>
        tables.Timers.saveTimerEmployeeAssociationViews(edited),
      )
    ) {
      setOpenTimers(null);
    }
  };

  // The quantity is locked as soon as the line item has a service ticket, whatever the params say.
  // Without a ticket, a missing isQuantityEditable counts as true and only an explicit false locks
  // it.
  return (
    <>
      <BillableCard
        lineItem={lineItem}
        asset={asset}
        billAsType={billAsType}
        billingUnitsOfMeasure={billingUnitsOfMeasure}
        timers={timers}
        currentEmployee={currentUser}
        isQuantityEditable={!lineItem.serviceTicketID && params.isQuantityEditable !== false}
        isCurrentEmployeeTimersEditable={params.isCurrentEmployeeTimersEditable}
        isCoworkerTimersEditable={params.isCoworkerTimersEditable}
        timerPressedEvent={(timer) => setTimerID(timer.timerID)}
        billingQuantityPressedEvent={openAll}
        billingQuantityChangedEvent={saveBillingQty}
      />
      {timerID ? (
        <CreateEditTimerScreen
          timerID={timerID}
          autopopulateIDs={{ assignmentID: lineItem.assignmentID, jobID: lineItem.jobID }}
          onCancelPressed={closeTimer}
          onSaveTimerPressed={closeTimer}
          onDeleteTimer={closeTimer}
        />
      ) : null}
      {openTimers ? (
        <EditAssignmentTimers
          title={billAsType?.name ?? ''}
          timers={openTimers}
          assignment={lineItem}
          isStoredAtOnce
          onCancelPressed={() => setOpenTimers(null)}
          onSavePressed={saveTimersToDB}
        />
      ) : null}
    </>
  );
}
