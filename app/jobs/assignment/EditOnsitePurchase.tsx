/*
 * Edits a purchase made on site as a draft and writes it in one go on save. Field edits collect in
 * `draft` and newly attached files in `receipts`; neither touches the database before that. Saving
 * checks the draft, stores files and line item in one transaction, and then tells the parent,
 * which closes the window.
 */
import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { ImageType } from '@/app/constants/seededIDs';
import { useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { useRead } from '@/app/kit/hooks/useRead';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { textsOf } from '@/app/strings/translator';
import { OnSitePurchaseComponent } from '@/app/widgets/lineitems/OnSitePurchaseComponent';
import type { Purchase } from '@/app/widgets/lineitems/purchases';
import { asRow } from '@/app/widgets/lineitems/records';
import { idsOf, toNumber, withIDReplaced } from '@/KorvaneLib/Database/conversions';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { NewFile } from '@/KorvaneLib/files/newFile';

interface EditOnsitePurchaseProps {
  assignment: AssignmentRow;
  cancelEvent: () => void;
  /** The line item is stored by then. */
  saveEvent: () => void;
}

const text = textsOf('scenes.jobs.joblineitems.onsitepurchase');

/**
 * The numbers are tested against null and not for truthiness, so a quantity or cost of 0 counts as
 * filled in.
 */
const isFilledIn = ({ specialInstructions, quantity, costPerUnit }: Purchase) =>
  specialInstructions !== '' && toNumber(quantity) !== null && toNumber(costPerUnit) !== null;

/** The receipts, then what was changed of the line item: all or nothing. */
function savePurchase(opened: Purchase, edited: Purchase, receipts: readonly NewFile[]): Promise<void> {
  const assignmentID = opened.assignmentID ?? '';
  // Both writes go through the tables handed to this callback, not the imported `tables`, so that
  // they belong to the same transaction.
  return inTransaction(async ({ File, Assignments }) => {
    await File.saveNewFiles(
      receipts.map((file) => ({ ...file, imageTypeID: ImageType.nodeImage.id, assignmentID })),
    );
    // The new file IDs are appended to those the draft still has: with f1 kept and f2 attached,
    // the line item gets f1 and f2. Without receipts the key is left out here, and the draft's own
    // fileIDs stand.
    await Assignments.saveEdited(asRow(opened), {
      ...asRow(edited),
      ...(receipts.length > 0 && {
        fileIDs: [...idsOf(edited.fileIDs), ...receipts.map(({ fileID }) => fileID)],
      }),
    });
  });
}

/** Edits one stored purchase, in a window of its own for as long as it is drawn. */
export function EditOnsitePurchase({ assignment, cancelEvent, saveEvent }: EditOnsitePurchaseProps) {
  // `opened` goes along to the save as the base that the draft is compared with.
  const { opened, draft, change } = useEdits<Purchase>(assignment);
  const [receipts, setReceipts] = useState<readonly NewFile[]>([]);
  const { value: unit } = useRead(
    () => tables.BillingUnitsOfMeasure.getEntity(opened.billingUnitOfMeasureID),
    [opened.billingUnitOfMeasureID],
  );

  // An incomplete draft ends in an alert and leaves the window open. saveEvent runs after the
  // transaction, so a failed save doesn't close the window.
  const [save] = useAction('EditOnsitePurchase.save', async () => {
    if (!isFilledIn(draft)) return showAutoDismissAlert(text('validationtitle'), text('validationmessage'));
    await savePurchase(opened, draft, receipts);
    return saveEvent();
  });
  // The receipt may be one attached just now or one stored earlier, and the caller doesn't say
  // which. Its ID is therefore taken out of both lists.
  const removeReceipt = ({ fileID }: { fileID: string }) => {
    setReceipts(receipts.filter((file) => file.fileID !== fileID));
    change({ fileIDs: withIDReplaced(draft.fileIDs, fileID) });
  };

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('editpart')}
      formModalHeaderProps={{ iconLeft: Images.CLOSE, labelLeft: undefined }}
      input={[draft, receipts]}
      onCancelPressed={cancelEvent}
      onSavePressed={() => save()}
    >
      <OnSitePurchaseComponent
        assignment={draft}
        billingUnitOfMeasureName={unit?.name ?? ''}
        images={receipts}
        assignmentChangedEvent={change}
        attachReceiptEvent={(files) => setReceipts((before) => [...before, ...files])}
        removeReceiptEvent={removeReceipt}
      />
    </RenderSaveHeaderScrollViewPage>
  );
}
