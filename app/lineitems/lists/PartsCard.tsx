/*
 * Draws a part line item as a card with its notes, how much of it has been taken, the employee and
 * the amount. The part and the employee are unpacked from the row, and the texts are worked out
 * from them on each draw; the card holds no state. Whether it can be picked, is selected or takes
 * taps is decided by the parent.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { toHundredths } from '@/app/kit/inputs/numbers';
import { Row } from '@/app/kit/layouts/boxes';
import { memoRow } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { CardLine, CardNote, CardRule, ItemCard, onTicketText } from '@/app/widgets/lineitems/ItemCard';
import {
  type EmployeeRecord,
  isOnSitePurchase,
  partOf,
  priceText,
  recordOf,
} from '@/app/widgets/lineitems/records';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { LineItemListRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';

interface PartsCardProps {
  lineItem: LineItemListRow;
  isPickable: boolean;
  isItemSelected: boolean;
  /** Without it the card takes no taps. */
  onPress?: () => void;
}

/** A part line item. */
export const PartsCard = memoRow(function PartsCard({
  lineItem,
  isPickable,
  isItemSelected,
  onPress,
}: PartsCardProps) {
  const part = partOf(lineItem);
  const employee = recordOf<EmployeeRecord>(lineItem.employee);
  // May be without a value, hence the fallbacks below: the texts leave the number blank, and the
  // comparison that picks the colour uses 0.
  const quantity = toNumber(part.quantity);
  // Rounded because sums of fractions drift: 0.7 + 0.1 gives slightly less than 0.8 in floating
  // point, and a part taken in full would then miss the success colour.
  const taken = toHundredths(part.totalTaken ?? 0);
  const amount = `${shownNumber(quantity ?? '')} ${part.unit ?? ''}`;
  // Null while nothing has been taken, which leaves the counter off the card. With 2 taken of 3 it
  // reads "2 of 3" in the ordinary colour; from 3 upwards it gets the success colour, so taking
  // more than planned counts as done too.
  const takenText = taken > 0 ? `${shownNumber(taken)} of ${shownNumber(quantity ?? '')}` : null;
  return (
    <ItemCard
      testID={`${part.name ?? ''} Card`}
      title={part.name ?? ''}
      spoken={[part.number, part.specialInstructions, takenText, employee.name, amount]}
      isOnTicket={Boolean(lineItem.serviceTicketID)}
      isPickable={isPickable}
      isSelected={isItemSelected}
      onPress={onPress}
    >
      <Row>
        <View style={globalSS.flex1}>
          {lineItem.stSignedOn ? <CardNote text={onTicketText(lineItem.stSignedOn)} /> : null}
          {part.number ? <CardNote text={`# ${part.number}`} /> : null}
          {isOnSitePurchase(part) ? <CardNote text={priceText(part.price)} /> : null}
          {part.specialInstructions ? (
            <CardNote text={part.specialInstructions} testID={part.specialInstructions} />
          ) : null}
        </View>
        {takenText ? (
          <Text
            style={[globalSS.fs2point5, globalSS.ml8, taken >= (quantity ?? 0) && globalSS.color_success]}
          >
            {takenText}
          </Text>
        ) : null}
      </Row>
      <CardRule />
      {employee.employeeID ? <CardLine icon={Images.ACCOUNT} text={employee.name ?? ''} /> : null}
      <CardLine icon={Images.POUND} text={amount} testID="Part Quantity" />
    </ItemCard>
  );
});
