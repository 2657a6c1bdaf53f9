/*
 * Shows one check-out row with its billed, consumed and returned quantities, the last two of which
 * can be edited. It keeps no counts of its own: each counter reports its one column through
 * `onValueUpdated`, and the parent hands the merged row back as `item`. The sum at the top is
 * worked out from that row on each render, so it follows both counters. The location at the bottom
 * is disabled.
 */
import { numberText } from '@/app/constants/numberText';
import { shownNumber } from '@/app/strings/decimalMark';
import { Text } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { CounterView } from '@/app/kit/inputs/CounterView';
import { formatQuantity } from '@/app/kit/inputs/numbers';
import { CardNarrow, Row } from '@/app/kit/layouts/boxes';
import { Divider, DividerBold } from '@/app/kit/layouts/dividers';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf } from '@/app/strings/translator';
import { EntityInfoCell } from '@/app/widgets/cells/EntityInfoCell';
import { InventoryLocation } from '@/app/widgets/parts/locations/InventoryLocation';
import { reaches, sumOf } from '@/app/widgets/parts/quantities';
import type { AssociatedProductView } from '@/KorvaneLib/Database/tables/inventory/associatedProductQueries';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';

/** What became of the parts of a check-out row. */
export type CheckinCounts = Partial<Pick<AssociatedProductRow, 'consumed' | 'checkedIn'>>;

interface ProductCheckinItemProps {
  /**
   * The row with the edits already merged in, so the figures here can differ from the stored ones.
   */
  item: AssociatedProductView;
  /**
   * Gets one column at a time. The receiver has to merge it with earlier counts, or an edit of one
   * counter would drop that of the other.
   */
  onValueUpdated: (counts: CheckinCounts) => void;
}

const text = textsOf('scenes.tools.checkin');

/** A part that is still out. More than was taken may come back: that is shown, not refused. */
export function ProductCheckinItem({ item, onValueUpdated }: ProductCheckinItemProps) {
  // Billed parts count as well, though they can't be changed here: 1 consumed, 1 returned and 1
  // billed account for 3.
  const accounted = sumOf([item.consumed, item.checkedIn, item.billed]);
  // With 3 taken, 2 consumed and 2 returned, 4 are accounted for and the line turns to the error
  // colour. Nothing is blocked by it. A row without a taken quantity is measured against 0.
  const isTooMuch = !reaches(item.taken ?? 0, accounted);
  const explain = () => showAutoDismissAlert(text('consumed'), text('consumedalertmsg'));

  // The consumed counter below is keyed by the returned count: when that changes, the counter is
  // mounted anew and starts from the current `item.consumed`, which the parent may have lowered.
  return (
    <CardNarrow style={globalSS.mt16}>
      <EntityInfoCell
        imageID={item.imageID}
        primaryText={item.name?.toUpperCase()}
        secondaryText={numberText(item.number)}
        opensPicture
      >
        <Text style={[globalSS.fs3, isTooMuch ? globalSS.color_error : globalSS.color_Gray700]}>
          {text('productcount', { left: shownNumber(formatQuantity(accounted)), total: item.taken ?? 0 })}
        </Text>
      </EntityInfoCell>
      <DividerBold />
      <DetailSection title={text('billed')} value={{ name: shownNumber(item.billed ?? 0) }} />
      <Divider />
      <Row spaceBetween style={globalSS.pv4}>
        <Row style={globalSS.flex1}>
          <Text style={[globalSS.fs3, globalSS.flex_shrink1]}>{text('consumed')}</Text>
          <Pressable {...testProps(`${text('consumed')} Info`)} onPress={explain}>
            <Icon name={Images.INFO_OUTLINE} size={IconSizes.SMALL} />
          </Pressable>
        </Row>
        <CounterView
          // What comes back may change it.
          key={item.checkedIn}
          name={text('consumed')}
          number={item.consumed}
          onUpdate={(consumed) => onValueUpdated({ consumed })}
        />
      </Row>
      <Divider />
      <Row spaceBetween style={globalSS.pv4}>
        <Text style={[globalSS.fs3, globalSS.flex1]}>{text('checkingin')}</Text>
        <CounterView
          name={text('checkingin')}
          number={item.checkedIn}
          onUpdate={(checkedIn) => onValueUpdated({ checkedIn })}
        />
      </Row>
      <Divider />
      <InventoryLocation
        productID={item.productID}
        stockroomDetails={item}
        locationRequired={false}
        showAvailability={false}
        disabled
      />
    </CardNarrow>
  );
}
