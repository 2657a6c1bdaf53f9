/*
 * Shows a job's floating menu and turns the chosen entry into one window or, for a new ticket,
 * into a call to the parent. The windows hand their input back to the save functions here, which
 * write it through addToJob, tell the store what was saved and then close. A save that throws
 * skips the closing, which is what keeps the window and its input on screen.
 */
import { useState } from 'react';

import { wholeMinute } from '@/app/constants/dates';
import { Images } from '@/app/constants/images';
import { LaborFloatingButtonMenuList } from '@/app/constants/menus';
import { AddPreworkAuthScreen } from '@/app/jobs/prework/AddPreworkAuthScreen';
import { endAfter } from '@/app/kit/dates/timeSpan';
import { FloatingButtonWithMenu } from '@/app/kit/menus/FloatingButtonWithMenu';
import { addAssignment, addAssignmentParts } from '@/app/store/dataChanges';
import { useAppDispatch } from '@/app/store/hooks';
import type { LaborEntry, LineItem } from '@/app/widgets/lineitems/records';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { AddLineItem } from './AddLineItem';
import { AddJobParts } from './parts/AddJobParts';
import { OnSitePurchase } from './parts/OnSitePurchase';
import { addToJob } from './saveLineItems';

/**
 * Compared with the entry's accessibilityLabel, whereas the windows go by its id.
 */
const NEW_TICKET = 'newticket';

interface AddMenuProps {
  job: JobRow;
  bottomValue: number;
  onNewTicket: () => void;
}

/** The floating button of a job's line items, with the windows that it opens. A window stays until its save has worked. */
export function AddMenu({ job, bottomValue, onNewTicket }: AddMenuProps) {
  const dispatch = useAppDispatch();
  // One value, so at most one window is open; an id that has no branch below shows nothing.
  const [opened, setOpened] = useState<string | undefined>();
  const close = () => setOpened(undefined);
  const jobID = job.jobID!;

  // Called without an entry, it just closes and nothing is saved.
  const closeAddNewLineItemModal = async (entry?: LaborEntry) => {
    // No screen reads this, nor the one below: the lists follow their tables.
    if (entry) dispatch(addAssignment(await addToJob(job, [entry.lineItem])));
    close();
  };
  // Serves both parts windows, which differ in `how`: requests from one, isBought from the other.
  // An empty result skips the dispatch but still closes the window.
  const saveParts = async (parts: readonly LineItem[], how: Parameters<typeof addToJob>[2]) => {
    const saved = await addToJob(job, parts, how);
    if (saved.length > 0) dispatch(addAssignmentParts(saved));
    close();
  };

  // Taken once per render, so that the start and the end offered derive from the same minute.
  const now = wholeMinute();
  return (
    <>
      <FloatingButtonWithMenu
        buttonType={Images.DOTS_VERTICAL}
        bottomValue={bottomValue}
        menuList={LaborFloatingButtonMenuList}
        onMenuItemPressed={({ accessibilityLabel, id }) =>
          accessibilityLabel === NEW_TICKET ? onNewTicket() : setOpened(id)
        }
      />
      {opened === 'preworkauth' ? <AddPreworkAuthScreen jobId={jobID} onModalClose={close} /> : null}
      {opened === 'laborandequipment' ? (
        <AddLineItem
          job={job}
          initialStart={now}
          initialEnd={endAfter(now)}
          closeModal={closeAddNewLineItemModal}
        />
      ) : null}
      {opened === 'partsandmaterial' ? (
        <AddJobParts
          jobID={jobID}
          onClose={close}
          onSave={(parts, requests) => saveParts(parts, { requests })}
        />
      ) : null}
      {opened === 'onsitepurchase' ? (
        <OnSitePurchase
          jobID={jobID}
          onModalCancelEvent={close}
          onModalSaveEvent={(parts) => saveParts(parts, { isBought: true })}
        />
      ) : null}
    </>
  );
}
