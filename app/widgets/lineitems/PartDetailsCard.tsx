/*
 * Shows a part line item as a card in one of two forms, chosen by `isOnSitePurchase`. An ordinary
 * part gets its picture and a quantity field, whose text goes to the caller together with the line
 * item. A purchase shows its quantity as plain text, and while it is editable the whole card
 * becomes one press target that leaves the change to the caller. The part comes already parsed,
 * next to the line item it belongs to.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { Text, View } from 'react-native';

import { ImageSizes } from '@/app/constants/images';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Card, Row } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { CardNote } from './ItemCard';
import { PartQuantityCard } from './PartQuantityCard';
import { isOnSitePurchase, type LineItem, type PartRecord, priceText } from './records';

interface PartDetailsCardProps<Item> {
  part: PartRecord;
  lineItem: Item;
  isEditable: boolean;
  /** Gets the quantity as it was typed: when the field is left, a button is pressed or the screen closes. */
  billingQuantityChangedEvent?: (quantity: string, lineItem: Item) => unknown;
  /**
   * Passes through to the quantity field: each typed text, then null once it was handed over. A
   * purchase has no such field and never calls it.
   */
  partsQuantityUpdate?: (quantity: string | null) => void;
  /**
   * Called for a purchase while `isEditable` is true, and in no other case.
   */
  onsitePurchaseClicked?: () => void;
}

/** The name of a part, over its number and, of a purchase, its price. */
export const PartName = ({
  title,
  part,
  isLink = false,
}: {
  title: string;
  part: PartRecord;
  /**
   * Changes the colour of the title and nothing else; presses are handled by whatever wraps it.
   */
  isLink?: boolean;
}) => (
  <View style={[globalSS.flex1, globalSS.mr8]}>
    <Text
      {...testProps(title)}
      numberOfLines={2}
      style={[globalSS.fs3, globalSS.fw_bold, isLink && globalSS.color_action]}
    >
      {title}
    </Text>
    {part.number ? <CardNote text={`# ${part.number}`} /> : null}
    {isOnSitePurchase(part) ? <CardNote text={priceText(part.price)} /> : null}
  </View>
);

/**
 * For null, undefined and empty text the spacing is left out too, so the card gets no gap at its
 * end.
 */
export const PartInstructions = ({ text }: { text?: string | null }) =>
  text ? (
    <>
      <DividerSpacing />
      <Text style={globalSS.fs2point5}>{text}</Text>
    </>
  ) : null;

/** A part line item with its quantity. A purchase is changed in an editor of its own. */
export function PartDetailsCard<Item extends Pick<LineItem, 'assignmentID'>>({
  part,
  lineItem,
  isEditable,
  billingQuantityChangedEvent,
  partsQuantityUpdate,
  onsitePurchaseClicked,
}: PartDetailsCardProps<Item>) {
  const isPurchase = isOnSitePurchase(part);
  // A quantity that can't be read as a number becomes an empty text rather than "null"; 0 stays
  // "0", since `??` replaces only null and undefined.
  const quantity = String(toNumber(part.quantity) ?? '');
  const card = (
    <Card>
      <Row>
        {isPurchase ? null : (
          <View style={globalSS.mr10}>
            <ImageView imageID={part.imageID} imageSize={ImageSizes.small} />
          </View>
        )}
        <PartName title={part.name ?? ''} part={part} isLink={isEditable} />
        {isPurchase ? (
          <Text
            style={[globalSS.fs3, isEditable && globalSS.color_action]}
          >{`${shownNumber(quantity)} ${part.unit ?? ''}`}</Text>
        ) : (
          <PartQuantityCard
            id={lineItem.assignmentID ?? ''}
            unit={part.unit ?? ''}
            quantity={quantity}
            isEditable={isEditable}
            partsQuantityUpdate={partsQuantityUpdate}
            partQuantityChanged={(typed) => billingQuantityChangedEvent?.(typed, lineItem)}
          />
        )}
      </Row>
      <PartInstructions text={part.specialInstructions} />
    </Card>
  );
  // An ordinary part isn't wrapped, because its quantity field has to take presses itself. A
  // purchase that can't be edited stays plain as well, with no reaction to a press.
  return isPurchase && isEditable ? (
    <Pressable onPress={() => onsitePurchaseClicked?.()}>{card}</Pressable>
  ) : (
    card
  );
}
