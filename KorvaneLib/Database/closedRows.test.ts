/*
 * Checks that an edit is refused when the stored row was closed between reading and saving. Each
 * case starts from the same four stored rows, closes something with a local write that stands for
 * the office, then runs the edit and expects a Refusal with nothing left to send. The last two
 * tests hold the other side: edits that must still go through although something near them, or the
 * row itself, is closed.
 */
import { Refusal } from '@/app/constants/refusal';
import { BILL_AS_TYPE_ID_ON_SITE_PURCHASE } from '@/app/constants/seededIDs';
import { APPROVED, SUBMITTED } from '@/app/constants/timers';
import { databaseService } from '@/platform/database';
import { withDatabase } from '@/testing/withDatabase';
import { tables } from './registry';
import type { TimerRow } from './tables/time/TimersTable';

const { Assignments, FormSubmission, Tasks, Timers } = tables;
const start = '2024-05-06T08:00:00Z';
const end = '2024-05-06T10:00:00Z';

withDatabase();
beforeEach(async () => {
  await Tasks.saveEntityLocally({ taskID: 'task', description: 'Grease' });
  await Assignments.saveEntityLocally({ assignmentID: 'belt', quantity: 2 });
  await Timers.saveEntityLocally({ timerID: 'timer', start, end });
  await FormSubmission.saveEntityLocally({ formSubmissionID: 'form', formTemplateID: 't', name: 'Check' });
});

/**
 * Each write names the key and only the fields that change. These local saves must not queue
 * anything themselves, or the check for empty posts and patches would fail.
 */
const office = {
  deletesAsset: () => tables.Asset.saveEntityLocally({ assetID: 'pump', deleted: 1 }),
  deletesTask: () => Tasks.saveEntityLocally({ taskID: 'task', deleted: 1 }),
  cancels: () => Assignments.saveEntityLocally({ assignmentID: 'belt', cancelled: 1 as never }),
  bills: () => Assignments.saveEntityLocally({ assignmentID: 'belt', serviceTicketID: 'ticket' }),
  approves: () => Timers.saveEntityLocally({ timerID: 'timer', status: APPROVED }),
  // Moves the start from 08:00 to 09:30. An edited end of 09:00 then still fits the copy in `base`
  // but lies before the stored start, so the refusal has to come from the stored row.
  movesStart: () => Timers.saveEntityLocally({ timerID: 'timer', start: '2024-05-06T09:30:00Z' }),
  submits: () => FormSubmission.saveEntityLocally({ formSubmissionID: 'form', isSubmitted: 1 as never }),
};
/**
 * The timer as it was read before the office's write: it keeps the 08:00 start and carries no
 * status, so nothing in it tells that the row was closed.
 */
const base = { timerID: 'timer', start, end, timeEntryTimerTags: [] } as unknown as TimerRow & {
  timeEntryTimerTags: [];
};
/**
 * The timer's own fields equal `base`, so the new association is the only change that can be
 * refused.
 */
const withLink = async () => ({
  ...base,
  base,
  newTimerAssociations: [
    { ...(await tables.TimerAssociations.getNewRecord()), timerID: 'timer', entityID: 'job' },
  ],
});

test.each([
  [
    'a new component of a deleted asset',
    office.deletesAsset,
    async () =>
      tables.Components.saveEdited(null, { ...(await tables.Components.getNewRecord()), assetID: 'pump' }),
  ],
  [
    'a new task for a component of one',
    office.deletesAsset,
    async () => {
      // The component is stored locally after its asset was deleted, which queues nothing. The new
      // task names only the component, so its refusal depends on the way from task to component to
      // asset.
      const { Components, ComponentTasks } = tables;
      await Components.saveEntityLocally({ componentID: 'wheel', assetID: 'pump' });
      return ComponentTasks.saveEdited(null, {
        ...(await ComponentTasks.getNewRecord()),
        componentID: 'wheel',
      });
    },
  ],
  ['a deleted task', office.deletesTask, () => Tasks.changeEntity('task', { description: 'Oil' })],
  [
    'a part that is taken for one',
    office.deletesTask,
    async () => {
      const taken = { ...(await tables.AssociatedProducts.getNewRecord()), associationID: 'task', taken: 2 };
      return tables.ProductUsage.createNewProductUsages([{ associatedProducts: [taken] } as never], 'task');
    },
  ],
  [
    'a reply to a deleted post',
    () => tables.Message.saveEntityLocally({ messageID: 'post', deleted: 1 }),
    () => tables.Message.createMessageAndTags('ann', 'Done', 'type', null, null, 'post'),
  ],
  ['a cancelled line item', office.cancels, () => Assignments.setEmployee('belt', 'ann')],
  ['a billed quantity', office.bills, () => Assignments.setQuantity('belt', 20)],
  [
    'the name of a billed purchase',
    () =>
      Assignments.saveEntityLocally({
        assignmentID: 'belt',
        billAsTypeID: BILL_AS_TYPE_ID_ON_SITE_PURCHASE,
        serviceTicketID: 'ticket',
      }),
    () => Assignments.setSpecialInstructions('belt', 'Gold'),
  ],
  ['an approved timer', office.approves, () => Timers.deleteTimer(base)],
  [
    'the links of one',
    office.approves,
    async () => Timers.saveTimerEmployeeAssociationView(await withLink()),
  ],
  [
    'the tags of one',
    office.approves,
    () =>
      Timers.saveTimerEmployeeAssociationView({
        ...base,
        base,
        timeEntryTimerTags: [{ timerTagID: 'night' }],
      }),
  ],
  [
    'an end before the start that was moved meanwhile',
    office.movesStart,
    () => Timers.saveEdited(base, { ...base, end: '2024-05-06T09:00:00Z' }),
  ],
  ['a submitted form', office.submits, () => FormSubmission.changeEntity('form', { deleted: true })],
])('%s is not written: the office was faster', async (_, close, edit) => {
  // The closing has to be finished before the edit starts, otherwise the edit could still meet an
  // open row.
  await close();
  await expect(edit()).rejects.toThrow(Refusal);
  const { posts, patches } = await databaseService.getPostables();
  // A refusal alone isn't enough: an edit that queued part of its work before it threw would show
  // up here.
  expect([...posts, ...patches]).toEqual([]);
});

// Nothing is asserted at the end; the test passes when neither save rejects.
test('what outlives the section or the work order that it was in can still be worked on', async () => {
  const { AssetSections, Components, ComponentTasks, CustomFields, WorkOrders } = tables;
  await AssetSections.saveEntityLocally({ assetSectionID: 'cab', assetID: 'pump', deleted: 1 });
  await Components.saveEntityLocally({ componentID: 'wheel', assetID: 'pump', assetSectionID: 'cab' });
  await ComponentTasks.saveEntityLocally({ componentTaskID: 'oil', componentID: 'wheel' });
  await WorkOrders.saveEntityLocally({ workOrderID: 'week', name: 'Week', deleted: 1 });
  await Tasks.saveEntityLocally({ taskID: 'task', workOrderID: 'week' });
  // A function, so that each save gets objects of its own and can't see what the other did to
  // them.
  const typed = () => [
    { fieldValue: { fieldValueID: 'value', customFieldID: 'field', value: '4', edited: true } },
  ];
  await CustomFields.saveCustomFieldViewsWithValues(typed() as never, 'oil', ComponentTasks);
  await CustomFields.saveCustomFieldViewsWithValues(typed() as never, 'task', Tasks);
});

test('what may follow a closing still goes through', async () => {
  await office.deletesTask();
  // Deleting a deleted task again is accepted, while a new description for it is refused above.
  await Tasks.changeEntity('task', { deleted: 1 });
  await office.bills();
  // This billed item was given no on-site purchase type. With that type, the same call is refused
  // above.
  await Assignments.setSpecialInstructions('belt', 'Mind the guard');
  await office.submits();
  // A submitted form may still be linked to a task, even this deleted one, but not deleted.
  await FormSubmission.changeEntity('form', { taskID: 'task' });
  await Timers.saveEntityLocally({ timerID: 'other', start, end, employeeID: 'ann' });
  await office.approves();
  const submitted = await Timers.submitUnsubmittedTimers([
    { ...base, status: 0, employeeID: 'ann' },
    { timerID: 'other', start: end, end: '2024-05-06T11:00:00Z', status: 0, employeeID: 'ann' },
  ]);
  // The approved timer comes back with the status 0 it was handed in with, and doesn't stop the
  // other from being submitted.
  expect(submitted).toMatchObject([
    { timerID: 'timer', status: 0 },
    { timerID: 'other', status: SUBMITTED, reason: null },
  ]);
});
