/*
 * Runs a form for one or more on-site purchases that live only in this component's state until
 * they are handed over. The first is made when the window is mounted, further ones by the button,
 * each from records read from the database. Edits, receipts and the chosen unit go through
 * `change`, which finds its purchase by assignmentID. Saving passes on the whole list or, if a
 * purchase isn't valid, nothing.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { BILL_AS_TYPE_ID_ON_SITE_PURCHASE, BILLING_UNIT_OF_MEASURE_EACH } from '@/app/constants/seededIDs';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { OnSitePurchaseComponent } from '@/app/widgets/lineitems/OnSitePurchaseComponent';
import { isValidPurchase, type Purchase } from '@/app/widgets/lineitems/purchases';
import { recordOf, type UnitRecord } from '@/app/widgets/lineitems/records';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';

const text = textsOf('scenes.jobs.joblineitems.onsitepurchase');

const activeUnits = () => new Filter('active', 1);

/**
 * The three reads don't depend on one another, so they run side by side. If one fails, the whole
 * call rejects and no purchase is added.
 */
async function newPurchase(jobID: string, userID: string | null | undefined): Promise<Purchase | null> {
  const [billAsType, each, record] = await Promise.all([
    tables.BillAsTypes.getEntity(BILL_AS_TYPE_ID_ON_SITE_PURCHASE),
    tables.BillingUnitsOfMeasure.getEntity(BILLING_UNIT_OF_MEASURE_EACH),
    tables.Assignments.getNewRecord(),
  ]);
  // A missing bill-as type is returned in place of a purchase, and the caller must check for it.
  // The new record is spread first so that the fields after it win, while its assignmentID remains
  // as the key by which purchases are told apart. If the unit isn't active, its record is null
  // though its id stays, and the form falls back to the translated `eachtext` for the name.
  return (
    billAsType && {
      ...record,
      jobID,
      billAsType,
      billAsTypeID: billAsType.billAsTypeID,
      assignmentTypeID: billAsType.assignmentTypeID,
      billingUnitOfMeasureID: BILLING_UNIT_OF_MEASURE_EACH,
      billingUnitsOfMeasure: isSet(each?.active) ? each : null,
      unit: 'Each',
      specialInstructions: '',
      quantity: '',
      costPerUnit: '',
      rate: '',
      includeInProductionSchedule: false,
      createdByID: userID,
      updatedByID: userID,
      images: [],
    }
  );
}

interface OnSitePurchaseProps {
  jobID: string;
  /**
   * Also called after an alert when no purchase can be made, so it may come without a tap on
   * cancel.
   */
  onModalCancelEvent: () => void;
  /** Gets the unsaved purchases, all valid. If it fails, they stay on the screen. */
  onModalSaveEvent: (purchases: Purchase[]) => unknown;
}

/** Records what was bought at the job site, in a window of its own for as long as it is drawn. */
export function OnSitePurchase({ jobID, onModalCancelEvent, onModalSaveEvent }: OnSitePurchaseProps) {
  const userID = useAppSelector((state) => state.currentUser.userID);
  // Empty until the first record has been read. From then on at least one stays, as removal is
  // offered only while there are two or more.
  const [purchases, setPurchases] = useState<Purchase[]>([]);
  // The purchase as it was when its unit was tapped, or null while the picker is closed. The
  // picker takes the selected unit from it, and `change` uses only its id, so edits made since
  // aren't overwritten.
  const [pickingUnitOf, setPickingUnitOf] = useState<Purchase | null>(null);

  const add = () =>
    attempt(
      'OnSitePurchase.add',
      async () => {
        const purchase = await newPurchase(jobID, userID);
        // Appends to the state as it is once the reads are done, so what was typed into other
        // purchases in the meantime is kept.
        if (purchase) return setPurchases((before) => [...before, purchase]);
        showAutoDismissAlert(text('header'), translator('scenes.lineitems.nopurchases'));
        onModalCancelEvent();
      },
      tellReadFailure,
    );
  // The effect event lets the mount effect call add without listing it as a dependency; otherwise
  // each draw, with its new add, would add another purchase. `void` discards the promise, because
  // an effect may return nothing but a cleanup function.
  const addFirst = useEffectEvent(add);
  useEffect(() => void addFirst(), []);

  // By id and on the newest state: a photo comes back long after its button was drawn.
  const change = ({ assignmentID }: Purchase, changes: (purchase: Purchase) => Purchase) =>
    setPurchases((before) =>
      before.map((other) => (other.assignmentID === assignmentID ? { ...other, ...changes(other) } : other)),
    );

  // The length is checked as well because `every` is true for an empty list: a save before the
  // first purchase has been read would otherwise hand over nothing as if it were valid.
  const [save] = useAction('OnSitePurchase.save', () =>
    purchases.length > 0 && purchases.every(isValidPurchase)
      ? onModalSaveEvent(purchases)
      : showAutoDismissAlert(text('validationtitle'), text('validationmessage')),
  );

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('header')}
      formModalHeaderProps={{ iconLeft: Images.CLOSE, labelRight: text('save') }}
      input={purchases.length > 0 ? purchases : undefined}
      onCancelPressed={onModalCancelEvent}
      onSavePressed={() => save()}
    >
      {purchases.map((purchase) => (
        <OnSitePurchaseComponent
          key={purchase.assignmentID}
          assignment={purchase}
          billingUnitOfMeasureName={
            recordOf<UnitRecord>(purchase.billingUnitsOfMeasure).name ?? text('eachtext')
          }
          assignmentChangedEvent={(changed) => change(purchase, () => changed)}
          uomClicked={() => setPickingUnitOf(purchase)}
          images={purchase.images}
          attachReceiptEvent={(files) =>
            change(purchase, ({ images = [] }) => ({ images: [...images, ...files] }))
          }
          removeReceiptEvent={({ fileID }) =>
            change(purchase, ({ images = [] }) => ({
              images: images.filter((image) => image.fileID !== fileID),
            }))
          }
          removePurchaseEvent={
            purchases.length > 1
              ? () => setPurchases(purchases.filter((other) => other !== purchase))
              : undefined
          }
        />
      ))}
      <Button text={text('addpurchase')} onPress={preventDoubleTap(add)} />
      {pickingUnitOf ? (
        <SelectionListModal
          title={text('unitofmeasure')}
          entityType={tables.BillingUnitsOfMeasure}
          filter={activeUnits()}
          selectedItems={[pickingUnitOf.billingUnitOfMeasureID!]}
          onClose={() => setPickingUnitOf(null)}
          onChosen={([unit]) => {
            // A choice that comes back empty leaves the unit as it was.
            if (!unit) return;
            const { id: billingUnitOfMeasureID, name } = unit;
            // The purchase keeps its unit in three fields, which must change together: the form
            // takes the name from the record, and the picker takes its selection from the id.
            change(pickingUnitOf, () => ({
              billingUnitOfMeasureID,
              billingUnitsOfMeasure: { billingUnitOfMeasureID, name },
              unit: name,
            }));
          }}
        />
      ) : null}
    </RenderSaveHeaderScrollViewPage>
  );
}
