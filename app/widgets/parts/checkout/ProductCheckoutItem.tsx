/*
 * Draws one part of a check-out: its picture, name and total, then a quantity and a place for each
 * row, and buttons that add or remove a place. It keeps no state of its own. Total, error colour
 * and locks are worked out from the rows at each render, and an edit goes up as a CheckoutChange
 * together with the ID of its row, so the caller must hand back changed rows for them to take
 * effect.
 */
import { Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { InventoryAction } from '@/app/constants/inventory';
import { numberText } from '@/app/constants/numberText';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { QuantityRow } from '@/app/kit/inputs/QuantityRow';
import { CardNarrow, Row } from '@/app/kit/layouts/boxes';
import { Divider, DividerBold } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { EntityInfoCell } from '@/app/widgets/cells/EntityInfoCell';
import { InventoryLocation } from '@/app/widgets/parts/locations/InventoryLocation';
import { reaches } from '@/app/widgets/parts/quantities';
import {
  type CheckoutChange,
  type CheckoutRow,
  getTotalCheckout,
  needsPlace,
  type ShownPart,
  takenAnew,
  takenText,
} from './checkout';

interface ProductCheckoutItemProps {
  product: ShownPart;
  unitOfMeasureName?: string | null;
  /** How much is planned. */
  quantity?: number | null;
  associatedProducts: readonly CheckoutRow[];
  onValueUpdated: (associatedProductID: string, change: CheckoutChange) => void;
  addLocation: () => void;
  /**
   * Gets no row, as it is meant for the last one. Its button shows only while that row is new and
   * not the only one.
   */
  deleteLocation: () => void;
  /** Shows a total below the planned one as an error. */
  validateQuantities?: boolean;
  /**
   * Even when set, a row asks for a place only if needsPlace agrees: with a quantity of 0 it does
   * not.
   */
  locationRequired?: boolean;
  /**
   * False switches the requirement off; true leaves it to the default of QuantityRow.
   */
  quantityRequired?: boolean;
  enableCardStyle?: boolean;
  /** The quantities are what is asked for, not what is taken. */
  showRequestedQuantity?: boolean;
}

/** A part, and how much of it is taken from which places. */
export function ProductCheckoutItem({
  product,
  unitOfMeasureName,
  quantity,
  associatedProducts: rows,
  onValueUpdated,
  addLocation,
  deleteLocation,
  validateQuantities = false,
  locationRequired = true,
  quantityRequired = false,
  enableCardStyle = true,
  showRequestedQuantity = false,
}: ProductCheckoutItemProps) {
  const column = showRequestedQuantity ? 'requested' : 'taken';
  const total = getTotalCheckout(rows, column);
  // With 3 and 2 taken of 6 planned, the total of 5 turns red, but only if the caller asked for
  // this check.
  const lacks = validateQuantities && !reaches(total, quantity ?? null);
  // The same condition on the last row as in deleteLastCheckoutLocation, which would leave a
  // stored row in place. A lone row stays too, so that there is something to fill in.
  const canRemove = rows.length > 1 && Boolean(rows.at(-1)?.newObject);
  const Frame = enableCardStyle ? CardNarrow : View;
  return (
    <Frame style={enableCardStyle && globalSS.mb16}>
      <EntityInfoCell
        imageID={product.imageID}
        primaryText={product.name?.toUpperCase()}
        secondaryText={numberText(product.number)}
        opensPicture
      >
        <Text style={[styles.total, lacks ? globalSS.color_error : globalSS.color_Gray700]}>
          {takenText(total, quantity, unitOfMeasureName)}
        </Text>
      </EntityInfoCell>
      <Divider />
      {rows.map((row) => (
        <Fragment key={row.associatedProductID}>
          <InventoryCheckoutItem
            associatedProduct={row}
            quantity={row[column]}
            wanted={showRequestedQuantity ? (row.requested ?? 0) : takenAnew(row)}
            onValueUpdated={(change) => onValueUpdated(row.associatedProductID, change)}
            locationRequired={locationRequired && needsPlace(row)}
            quantityRequired={quantityRequired}
            allowLocationChange={Boolean(row.newObject || !row.stockroomPartID || row.locationEdited)}
          />
          <DividerBold />
        </Fragment>
      ))}
      <Row style={[globalSS.flex_wrap, globalSS.jc_space_around]}>
        <Button
          text={translator('scenes.tools.inventory.addlocation')}
          showCardStyle={false}
          onPress={addLocation}
        />
        {canRemove ? (
          <Button
            text={translator('scenes.tools.inventory.removelocation')}
            buttonType={ButtonTypes.ERROR}
            showCardStyle={false}
            onPress={deleteLocation}
          />
        ) : null}
      </Row>
    </Frame>
  );
}

interface InventoryCheckoutItemProps {
  associatedProduct: CheckoutRow;
  quantity: number | null;
  /**
   * What the place still has to give. A row stored with 3 and raised to 4 wants 1 from its own
   * place, but all 4 once another place is chosen.
   */
  wanted: number;
  onValueUpdated: (change: CheckoutChange) => void;
  locationRequired: boolean;
  quantityRequired: boolean;
  /**
   * A stored place is fixed. It can be chosen while the row is new or has none, and chosen again
   * if it was picked during this check-out.
   */
  allowLocationChange: boolean;
}

/**
 * An emptied quantity is reported as 0, so the row stays and merely takes nothing.
 */
const InventoryCheckoutItem = ({
  associatedProduct: { productID, stockroomPartID },
  quantity,
  wanted,
  onValueUpdated,
  locationRequired,
  quantityRequired,
  allowLocationChange,
}: InventoryCheckoutItemProps) => (
  <>
    <QuantityRow
      title={translator('scenes.common.part.partquantitytitle')}
      initial={quantity}
      isRequired={quantityRequired ? undefined : false}
      onChange={(value) => onValueUpdated({ action: InventoryAction.TAKEN, value: value ?? 0 })}
    />
    <Divider />
    <InventoryLocation
      productID={productID}
      stockroomDetails={{ stockroomPartID }}
      locationRequired={locationRequired}
      disabled={!allowLocationChange}
      wanted={wanted}
      onValueUpdated={(value) => onValueUpdated({ action: InventoryAction.LOCATION, value })}
    />
  </>
);

const styles = StyleSheet.create({ total: { ...globalSS.fs3, ...globalSS.text_right, maxWidth: '35%' } });
