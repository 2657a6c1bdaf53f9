/*
 * Runs the window in which a work order is made or edited. It opens the stored or preset values,
 * keeps the edits in a draft with the custom fields beside it, and draws them through
 * `WorkOrderFields`. Saving checks the form, asks about the tasks if an existing due date has
 * moved, and only then writes. The outcome goes to one of two callbacks, depending on whether
 * there was a row before.
 */
import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { MAX_WORKORDER_NAME_LENGTH } from '@/app/constants/limits';
import { useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { useReadOnce } from '@/app/kit/hooks/useRead';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { ReadState } from '@/app/kit/lists/ReadState';
import { textsOf } from '@/app/strings/translator';
import { typedOf, useTypedFields } from '@/app/widgets/customfields/useTypedFields';
import { tables } from '@/KorvaneLib/Database/registry';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { trackEvent } from '@/platform/analytics';
import { WorkOrderFields } from './WorkOrderFields';
import {
  openWorkOrder,
  saveWorkOrder,
  type TaskDueDateAnswer,
  TaskDueDateUpdate,
  type WorkOrderFormState,
} from './workOrderForm';

interface CreateEditWorkOrderProps {
  /** Without one a work order is made, on `selectedBoard` and for `assetID`. */
  workOrder?: Pick<WorkOrderRow, 'workOrderID'> | null;
  selectedBoard?: { boardID: string | null } | null;
  assetID?: string | null;
  /**
   * Locks the asset row, for callers that have already settled the asset.
   */
  disableAssetDropdown?: boolean;
  /**
   * Called only after a new work order has been saved, not after an edit.
   */
  onAddWOPressed?: (workOrder: WorkOrderRow) => void;
  /** Gets the row after an edit, and nothing when the person has cancelled. */
  onModalCancel: (workOrder?: WorkOrderRow) => void;
}

const text = textsOf('scenes.reliability.addworkorder');
const title = textsOf('utils.alerts.title');
const message = textsOf('utils.alerts.messages');

/** Tells the person of the first thing that is wrong. */
function validityCheck(form: WorkOrderFormState, requiresAsset: boolean): boolean {
  // Returns false so that a check can show its alert and end in a single `return`.
  const refuse = (...alert: [title: string, message: string]) => {
    showAutoDismissAlert(...alert);
    return false;
  };
  if (!form.name) return refuse(title('requiredfieldmissing'), message('workordernamefieldmissing'));
  // A name of exactly the maximum length still passes.
  if (form.name.length > MAX_WORKORDER_NAME_LENGTH) {
    return refuse(
      title('invalidlength'),
      message('workordernamefieldlength', { count: MAX_WORKORDER_NAME_LENGTH }),
    );
  }
  // Read the other way round from the other checks: a truthy answer means that the fields don't
  // pass.
  if (tables.CustomFields.validateCustomFieldViewsWithValues(form.customFields)) return false;
  return (
    !requiresAsset ||
    form.asset !== null ||
    refuse(title('requiredfieldmissing'), message('requiredfieldsmissing'))
  );
}

/**
 * Resolves with the button that was pressed, which lets the save wait for the answer before
 * anything is written.
 */
const askAboutTasks = () =>
  new Promise<TaskDueDateAnswer>((answer) =>
    showAlertWithMultipleActions(text('duedatechangetitle'), text('duedatechangemessage'), [
      { text: text('updatenotasks'), onPress: () => answer(TaskDueDateUpdate.DO_NOT_EDIT) },
      { text: text('updatealltasks'), onPress: () => answer(TaskDueDateUpdate.UPDATE_ALL) },
      { text: text('updateincompletetasks'), onPress: () => answer(TaskDueDateUpdate.UPDATE_INCOMPLETE) },
    ]),
  );

/** Makes or edits a work order, in a window of its own for as long as it is drawn. */
export function CreateEditWorkOrder({
  workOrder,
  selectedBoard,
  assetID,
  disableAssetDropdown = false,
  onAddWOPressed,
  onModalCancel,
}: CreateEditWorkOrderProps) {
  // Where a new work order starts: both ids may be missing.
  const preset = { boardID: selectedBoard?.boardID, assetID };
  const { value, error, again } = useReadOnce(() => openWorkOrder(workOrder?.workOrderID, preset));
  const { opened, draft, change } = useEdits(value);
  const [customFields, changeFields] = useTypedFields(opened?.customFields);
  // The draft's own `customFields` are those it was opened with; the typed ones replace them here.
  // Checks and saving must use `form`, as `draft` alone would lose what was typed.
  const form = draft && { ...draft, customFields };

  const [save] = useAction('CreateEditWorkOrder.save', async () => {
    // Does nothing until the work order has been read, and leaves the window open with its edits
    // when the check fails.
    if (!opened || !form || !validityCheck(form, opened.requiresAsset)) return;
    // A new work order has no row, and an untouched date compares equal, so neither leads to the
    // question.
    const isMoved = opened.row && form.dueDate !== opened.dueDate;
    const saved = await saveWorkOrder(
      opened,
      form,
      isMoved ? await askAboutTasks() : TaskDueDateUpdate.DO_NOT_EDIT,
    );
    // Making ends in `onAddWOPressed` alone. `onModalCancel` isn't called, so closing the window
    // is up to whoever handles the new row.
    if (!opened.row) return onAddWOPressed?.(saved);
    trackEvent(TrackEvent.WORK_ORDER_UPDATED, { workOrderID: saved.workOrderID });
    onModalCancel(saved);
  });
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(workOrder?.workOrderID ? 'edittitle' : 'title')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text('add') }}
      input={draft && [draft, typedOf(customFields)]}
      onCancelPressed={() => onModalCancel()}
      onSavePressed={save}
      saveEnabled={Boolean(form)}
    >
      {opened && form ? (
        <WorkOrderFields
          opened={opened}
          form={form}
          isAssetLocked={disableAssetDropdown}
          change={change}
          changeFields={changeFields}
        />
      ) : (
        <ReadState error={error} again={again} />
      )}
    </RenderSaveHeaderScrollViewPage>
  );
}
