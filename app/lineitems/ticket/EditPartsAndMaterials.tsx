/*
 * Shows the parts of the ticket draft as editable cards and lets more be added, from the job's
 * parts or from a purchase on site. The list is read from the draft in the store, and each typed
 * quantity goes back there by the index of its row. After every change of the list, the page also
 * tells the store whether some quantity is empty. The two add windows are opened by a label kept
 * in local state, and both hand their results to the same `add`.
 */
import { useLayoutEffect, useState } from 'react';
import { Text, View } from 'react-native';

import { STAddPartFloatingButtonMenuList } from '@/app/constants/menus';
import { BILL_AS_TYPE_ID_DEFAULT_PART } from '@/app/constants/seededIDs';
import { Card, Row } from '@/app/kit/layouts/boxes';
import { ErrorBanner } from '@/app/kit/layouts/ErrorBanner';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { memoRow, memoView } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { AddJobParts } from '@/app/lineitems/parts/AddJobParts';
import { OnSitePurchase } from '@/app/lineitems/parts/OnSitePurchase';
import type { PurchaseRequest } from '@/app/lineitems/saveLineItems';
import { useCurrentJob } from '@/app/lineitems/useCurrentJob';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import {
  addPartActionCreator,
  addPurchaseOrderRequestsActionCreator,
  updatePartEmptyQuantityActionCreator,
  updatePartLineItemQuantityActionCreator,
} from '@/app/store/serviceTicketActions';
import { textsOf, translator } from '@/app/strings/translator';
import { PartInstructions, PartName } from '@/app/widgets/lineitems/PartDetailsCard';
import { PartQuantityCard } from '@/app/widgets/lineitems/PartQuantityCard';
import { asPartLineItem } from '@/app/widgets/lineitems/purchases';
import {
  type BillAsTypeRecord,
  type LineItem,
  partOf,
  recordOf,
  type UnitRecord,
} from '@/app/widgets/lineitems/records';
import { AddButton } from './AddButton';
import { currentDraft, hasEmptyQuantity, useDraft } from './draft';

const text = textsOf('scenes.jobs.joblineitems.parts');

/**
 * One card takes a single line item and reports typed text through `onQuantity`. It holds no state
 * of its own, so the text it shows comes from `item.quantity` in the draft.
 */
const PartCard = memoRow(function PartCard({
  item,
  onQuantity,
}: {
  item: LineItem;
  onQuantity: (quantity: string) => void;
}) {
  const part = partOf(item);
  const { billAsTypeID, name } = recordOf<BillAsTypeRecord>(item.billAsType);
  // A bill-as type other than the default lends the card its name; otherwise the part's own name
  // is used, and an empty one gives way to `billAsTypeName`. With the default type, a part name of
  // '' and a `billAsTypeName` of 'Belt', the title is 'Belt'. The final `??` turns a missing name
  // into ''.
  const title =
    (billAsTypeID && billAsTypeID !== BILL_AS_TYPE_ID_DEFAULT_PART
      ? name
      : part.name || part.billAsTypeName) ?? '';
  return (
    <Card style={globalSS.mb10}>
      <Row>
        <PartName title={title} part={part} />
        <PartQuantityCard
          id={item.assignmentID!}
          unit={part.unit || (recordOf<UnitRecord>(item.billingUnitsOfMeasure).name ?? '')}
          quantity={String(item.quantity ?? '')}
          isEditable
          showError
          partQuantityChanged={onQuantity}
        />
      </Row>
      <PartInstructions text={item.specialInstructions} />
    </Card>
  );
});

/** The parts of a ticket. What is changed or added here stays in the draft until the ticket is saved. */
export const EditPartsAndMaterials = memoView(function EditPartsAndMaterials() {
  const dispatch = useAppDispatch();
  const { jobID, clientID } = useCurrentJob({ job: useDraft('job') }).job;
  const parts = useDraft('partsAssignment');
  const checksOut = useAppSelector((state) => Boolean(state.globalSettings.requirePartCheckout?.value));
  // Holds the `accessibilityLabel` of the chosen menu entry. It must match 'partsandmaterial' or
  // 'onsitepurchase' below to open a window; undefined means that neither is open.
  const [opened, setOpened] = useState<string | undefined>();
  const close = () => setOpened(undefined);

  // Worked out from the list while drawing, so the banner appears and goes in the same render as
  // the quantity that caused it, without waiting for the flag in the store.
  const isIncomplete = parts.some(hasEmptyQuantity);
  // With each change of the list: a field that was emptied and filled again has raised the flag by itself.
  useLayoutEffect(() => {
    // The wizard around this page cannot see the list's cards, so it learns of an empty quantity
    // from the draft. A layout effect sends the flag before the screen is painted.
    dispatch(updatePartEmptyQuantityActionCreator(parts.some(hasEmptyQuantity)));
  }, [dispatch, parts]);

  // Both add windows end here. The purchase on site passes only line items, so `requests` falls
  // back to an empty list and nothing is dispatched for it.
  const add = (added: readonly LineItem[], requests: readonly PurchaseRequest[] = []) => {
    close();
    // Each item is copied with the client of the current job put over whatever `clientID` it came
    // with. An empty selection only closes the window.
    if (added.length > 0) dispatch(addPartActionCreator(added.map((item) => ({ ...item, clientID }))));
    // The action gets the whole list, so the earlier requests are put in front: with two in the
    // draft and one new, three are sent. They are read from the draft at this moment and not from
    // the last render.
    if (requests.length > 0)
      dispatch(addPurchaseOrderRequestsActionCreator([...currentDraft().purchaseOrderRequests, ...requests]));
  };

  return (
    <View style={globalSS.flex1}>
      {isIncomplete ? (
        <ErrorBanner errorMsg={translator('scenes.jobs.ticketsetup.validationerrorbannertext')} />
      ) : null}
      <Row spaceBetween style={globalSS.ph16}>
        <Text role="heading" aria-level={2} style={[globalSS.fs3point5, globalSS.fw_bold]}>
          {text('selectedpartstitle')}
        </Text>
        <AddButton
          label={text('add')}
          testID={`Edit Parts ${text('add')}`}
          menuList={STAddPartFloatingButtonMenuList}
          onChosen={({ accessibilityLabel }) => setOpened(accessibilityLabel)}
        />
      </Row>
      <FlatListBase
        testID="PartsList"
        data={parts}
        keyExtractor={({ assignmentID }) => assignmentID!}
        renderItem={({ item, index }) => (
          <PartCard
            item={item}
            onQuantity={(quantity) => dispatch(updatePartLineItemQuantityActionCreator(index, quantity))}
          />
        )}
        contentContainerStyle={[globalSS.ph16, globalSS.pt4]}
      />
      {opened === 'partsandmaterial' ? (
        <AddJobParts jobID={jobID!} checksOut={checksOut} onClose={close} onSave={add} />
      ) : null}
      {opened === 'onsitepurchase' ? (
        <OnSitePurchase
          jobID={jobID!}
          onModalCancelEvent={close}
          onModalSaveEvent={(purchases) => add(purchases.map(asPartLineItem))}
        />
      ) : null}
    </View>
  );
});
