import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { ImageType } from '@/app/constants/seededIDs';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { textsOf } from '@/app/strings/translator';
import { OnSitePurchaseComponent } from '@/app/widgets/lineitems/OnSitePurchaseComponent';
import type { Purchase } from '@/app/widgets/lineitems/purchases';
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

const isFilledIn = ({ specialInstructions, quantity, costPerUnit }: Purchase) =>
  specialInstructions !== '' && toNumber(quantity) !== null && toNumber(costPerUnit) !== null;

/** The receipts, then what was changed of the line item: all or nothing. */
function savePurchase(base: AssignmentRow, edited: Purchase, receipts: readonly NewFile[]): Promise<void> {
  const assignmentID = base.assignmentID ?? '';
  return inTransaction(async ({ File, Assignments }) => {
    await File.saveNewFiles(
      receipts.map((file) => ({ ...file, imageTypeID: ImageType.nodeImage.id, assignmentID })),
    );
    await Assignments.saveEdited(base, {
      ...base,
      specialInstructions: edited.specialInstructions,
      quantity: toNumber(edited.quantity),
      userModifiedQuantity: edited.userModifiedQuantity,
      costPerUnit: toNumber(edited.costPerUnit),
      rate: toNumber(edited.rate),
      fileIDs:
        receipts.length > 0
          ? [...idsOf(edited.fileIDs), ...receipts.map(({ fileID }) => fileID)]
          : (edited.fileIDs ?? null),
    });
  });
}

/** Edits one stored purchase, in a window of its own for as long as it is drawn. */
export function EditOnsitePurchase({ assignment, cancelEvent, saveEvent }: EditOnsitePurchaseProps) {
  const [base] = useState(assignment);
  const [edited, setEdited] = useState<Purchase>(base);
  const [receipts, setReceipts] = useState<readonly NewFile[]>([]);
  const { value: unit } = useRead(
    () => tables.BillingUnitsOfMeasure.getEntity(base.billingUnitOfMeasureID),
    [base],
  );

  const [save, busy] = useAction('EditOnsitePurchase.save', async () => {
    if (!isFilledIn(edited)) return showAutoDismissAlert(text('validationtitle'), text('validationmessage'));
    await savePurchase(base, edited, receipts);
    return saveEvent();
  });
  const removeReceipt = ({ fileID }: { fileID: string }) => {
    setReceipts(receipts.filter((file) => file.fileID !== fileID));
    setEdited({ ...edited, fileIDs: withIDReplaced(edited.fileIDs, fileID) });
  };

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('editpart')}
      formModalHeaderProps={{ iconLeft: Images.CLOSE, labelLeft: undefined }}
      onCancelPressed={cancelEvent}
      onSavePressed={() => save()}
      saveEnabled={!busy}
    >
      <OnSitePurchaseComponent
        assignment={edited}
        billingUnitOfMeasureName={unit?.name ?? ''}
        images={receipts}
        assignmentChangedEvent={setEdited}
        attachReceiptEvent={(files) => setReceipts((before) => [...before, ...files])}
        removeReceiptEvent={removeReceipt}
      />
    </RenderSaveHeaderScrollViewPage>
  );
}
