/*
 * Shows one chosen part on the planning screen and turns what is typed into changes of that part.
 * targetOf decides the form: a part with a productID gets rows of places with quantities, one
 * without gets a single quantity cell. The card keeps no state of its own. Edits go up through
 * onChange as functions from the old part to the new one, so the holder of the list can apply them
 * to its latest state.
 */
import { InventoryAction } from '@/app/constants/inventory';
import { numberText } from '@/app/constants/numberText';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { QuantityRow } from '@/app/kit/inputs/QuantityRow';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { EntityInfoCell } from '@/app/widgets/cells/EntityInfoCell';
import {
  type CheckoutChange,
  type CheckoutRow,
  type CheckoutTarget,
  updateCheckoutContent,
} from '@/app/widgets/parts/checkout/checkout';
import { ProductCheckoutItem } from '@/app/widgets/parts/checkout/ProductCheckoutItem';
import { rowHandlers } from '@/app/widgets/parts/checkout/rowHandlers';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { partUnit, type SelectedPart, targetOf } from './selectedParts';

interface SelectedPartCardProps {
  part: SelectedPart;
  /** The task or the job. */
  owner: Pick<CheckoutTarget, 'type' | 'associationID'>;
  locationRequired: boolean;
  /** What is asked for counts as taken, too. */
  setCheckoutValue: boolean;
  onChange: (next: (part: SelectedPart) => SelectedPart) => void;
  onPartRemove: () => void;
}

/** A part that is about to be planned: how much of it, and from where. */
export function SelectedPartCard(props: SelectedPartCardProps) {
  const { part, owner, locationRequired, setCheckoutValue, onChange, onPartRemove } = props;
  const target = targetOf(part, owner);
  // A quantity typed into a row arrives as a TAKEN change, but planning records it as requested.
  // With setCheckoutValue it is written to taken as well, except in a row that is nowhere: typing
  // 2 there gives requested 2 and leaves taken as it was. Other changes go through
  // updateCheckoutContent.
  const update = (row: CheckoutRow, change: CheckoutChange): CheckoutRow =>
    change.action === InventoryAction.TAKEN
      ? {
          ...row,
          requested: change.value,
          ...(setCheckoutValue && !row.isNowhere && { taken: change.value }),
        }
      : updateCheckoutContent(row, change);

  return (
    <CardNarrow style={globalSS.mt16}>
      {target ? (
        <ProductCheckoutItem
          product={part}
          unitOfMeasureName={partUnit(part)}
          associatedProducts={part.associatedProducts}
          locationRequired={locationRequired}
          quantityRequired
          enableCardStyle={false}
          showRequestedQuantity
          {...rowHandlers(part, target, onChange, update)}
        />
      ) : (
        <AddPartQtyCell
          part={part}
          partQuantityChanged={(quantity) => onChange((now) => ({ ...now, quantity }))}
        />
      )}
      <Divider />
      <Button
        text={translator('scenes.jobs.joblineitems.parts.removepart')}
        buttonType={ButtonTypes.ERROR}
        showCardStyle={false}
        onPress={preventDoubleTap(onPartRemove)}
      />
    </CardNarrow>
  );
}

interface AddPartQtyCellProps {
  part: SelectedPart;
  partQuantityChanged: (quantity: number) => void;
}

/**
 * The form for a part without a productID, such as a fee. Input that toNumber makes nothing of is
 * passed on as -1, which isComplete refuses on saving, whereas a typed 0 is accepted.
 */
const AddPartQtyCell = ({ part, partQuantityChanged }: AddPartQtyCellProps) => (
  <>
    <EntityInfoCell imageID={part.imageID} primaryText={part.name} secondaryText={numberText(part.number)} />
    <Divider />
    <QuantityRow
      title={translator('scenes.tools.purchaseorderrequests.neededqty')}
      unit={partUnit(part)}
      onChange={(quantity) => partQuantityChanged(toNumber(quantity) ?? -1)}
    />
  </>
);
