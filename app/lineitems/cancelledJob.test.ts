/*
 * Checks where a cancelled job refuses more work and where it must still accept it. The additions
 * are split in two steps, so that the first test can prepare one against a live job, cancel the
 * job in the database and then run the save. The second test covers what has already happened at
 * the site, which is saved in spite of the cancelling. Both start from the job and the rows that
 * storeJobWork writes.
 */
import { AssetJobTimerViewManager, daysOnJob } from '@/app/assets/jobs/AssetJobTimerViewManager';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { createRequests } from '@/app/inventory/requests/requests';
import { newLineItem, saveJob } from '@/app/jobs/builder/storedPlan';
import { savePreworkAuthorization } from '@/app/jobs/prework/preworkAuthorization';
import { saveTimerEntries } from '@/app/time/editor/saveTimerEntries';
import { getTimerData } from '@/app/time/editor/timerEditorEntry';
import { checkoutInventory } from '@/app/widgets/parts/checkout/checkoutInventory';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { databaseService } from '@/platform/database';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { addToJob } from './saveLineItems';
import { currentDraft, fillDraft } from './ticket/draft';
import { refuseOutdated } from './ticket/followStored';
import { readPicks } from './useTicketPicks';

withDatabase();

/** What an editor does that was opened before the office cancelled the job. */
const additions: Record<string, (job: JobRow) => Promise<() => Promise<unknown>>> = {
  'a line item': async (job) => () => addToJob(job, [{ assignmentID: 'new' }]),
  'a planned line item': async (job) => {
    // Prepared in the outer function, before the cancelling; just the save is left for the
    // returned one.
    const planned = { ...(await newLineItem(job, 'me')), billAsTypeDisplay: 'Welder' };
    return () => saveJob(job, job, { lineItems: [planned] } as never);
  },
  'a ticket, before anybody signs': async (job) => {
    // The draft is filled from a picked line item while the job is live, so that the check alone
    // meets the cancelled job.
    fillDraft(job, await readPicks('job', ['weld']));
    return () => inTransaction((within) => refuseOutdated(within, currentDraft()));
  },
  'an authorization': async () => () =>
    savePreworkAuthorization({
      jobID: 'job',
      startOfService: new Date(),
      signaturePrintedName: 'Lou',
      signature: 'iVBORw0KGgo=',
    }),
  'the booking of a machine': async (job) => {
    // The booking and its record are made for the live job; daysOnJob gets that same earlier copy
    // when saving.
    const booking = await AssetJobTimerViewManager.getNewRecord({ assetID: 'crane' }, job, 'me');
    return () => AssetJobTimerViewManager.save([booking], daysOnJob(job));
  },
  'parts from the stock': async () => {
    // A row already on the job, raised from 3 taken in `base` to 5, so that the checkout has 2
    // more to take. With equal numbers there would be nothing to refuse.
    const part = await tables.AssociatedProducts.getEntity('taken');
    const row = {
      ...part!,
      type: EntityTypeID.JOBS,
      taken: 5,
      base: { taken: 3, stockroomPartID: 'belt bin' },
    };
    return () => checkoutInventory([{ associatedProducts: [row] } as never]);
  },
  'a purchase request': async () => {
    const record = await tables.PurchaseOrderRequests.getNewRecord();
    // Ties the request to the job, without which the job's state could have no bearing on it.
    const about = { entityTypeID: EntityTypeID.JOBS, associatedEntityTypeID: 'job' };
    return () =>
      createRequests([{ record, product: { productID: 'v-belt' }, quantity: 1, ...about } as never], 'me');
  },
};

/**
 * Counts what waits to be sent, new records and changes alike.
 */
const queued = async () => {
  const { posts, patches } = await databaseService.getPostables();
  return posts.length + patches.length;
};

test.each(Object.keys(additions))(
  'a cancelled job takes no more: %s is refused, with the reason',
  async (what) => {
    const job = await storeJobWork();
    // Must come before the cancelling. `job` is never updated afterwards, so the refusal cannot
    // come from the object passed in; it has to come from what is stored.
    const add = await additions[what]!(job);
    await tables.Jobs.saveEntityLocally({ ...job, cancelled: 1 });
    // Matching the message keeps an unrelated error from passing as the refusal.
    await expect(add()).rejects.toThrow(/cancelled/);
    // A refusal that came after a partial write would leave something queued and fail here.
    expect(await queued()).toBe(0);
  },
);

test('what has happened is saved for a cancelled job, too: a purchase at the site, and time', async () => {
  const job = await storeJobWork();
  await tables.Jobs.saveEntityLocally({ ...job, cancelled: 1 });
  // The same call as 'a line item' above, which is refused; isBought makes the difference.
  expect(await addToJob(job, [{ assignmentID: 'bought' }], { isBought: true })).toHaveLength(1);
  // Unlike the additions, the time entry is even begun after the cancelling.
  const entry = await getTimerData(
    { autopopulateIDs: { jobID: 'job', assignmentID: 'weld' } },
    { employeeID: 'ann', userID: 'me' },
  );
  const [timer] = await saveTimerEntries(entry, [], { userID: 'me', autosave: true });
  // Read back from the table, to show that the timer was stored and for employee 'ann', not for
  // the user 'me' who saved it.
  expect(await tables.Timers.getEntity(timer!.timerID)).toMatchObject({ employeeID: 'ann' });
});
