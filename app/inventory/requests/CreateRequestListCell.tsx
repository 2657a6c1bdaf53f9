/*
 * Draws a purchase order request as a card, either while it is being raised or once it is stored.
 * Both exported components wrap the same private card, which shows the part, the quantity and what
 * the request is for, and they differ in the rows they pass as `above` and as children. The card
 * keeps no copy of the request: an edit leaves through `onChange` as a partial set of fields, and
 * the owner has to merge it and pass a new `item` back. Only the chosen stockroom and the state of
 * the comment window are held here.
 */
import dayjs from 'dayjs';
import { type PropsWithChildren, type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';

import { MONTH_FIRST_FORMAT } from '@/app/constants/formats';
import { numberText } from '@/app/constants/numberText';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Pressable } from '@/app/kit/controls/Pressable';
import { QuantityRow } from '@/app/kit/inputs/QuantityRow';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { DetailSectionRightIcon } from '@/app/kit/rows/DetailSectionRightIcon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { TextInputModal } from '@/app/kit/windows/TextInputModal';
import { textsOf } from '@/app/strings/translator';
import { EntityInfoCell } from '@/app/widgets/cells/EntityInfoCell';
import { InventoryLocation } from '@/app/widgets/parts/locations/InventoryLocation';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { AssociationRows } from './AssociationRows';
import type { RequestItem, StoredRequest } from './requests';
import { getStatusData } from './requestTexts';

/**
 * `changes` carries just the fields that were edited, so the owner merges them over the item and
 * must not replace it. A new quantity, for instance, arrives without the association.
 */
interface RequestCardProps {
  item: RequestItem;
  onChange: (changes: Partial<RequestItem>) => void;
}

const text = textsOf('scenes.tools.purchaseorderrequests');

/** The part, the rows `above`, how much of it for what, and the rows that are given as children. */
const RequestCard = ({
  item,
  onChange,
  above,
  children,
}: PropsWithChildren<RequestCardProps & { above: ReactNode }>) => (
  <View
    testID={`${item.product.name ?? ''} Request Card`}
    style={[globalSS.card, globalSS.cardNarrow, globalSS.mb16]}
  >
    <EntityInfoCell
      imageID={item.product.imageID}
      primaryText={item.product.name}
      secondaryText={numberText(item.product.number)}
    />
    <Divider />
    {above}
    <Divider />
    <QuantityRow
      title={text('requestedqty')}
      initial={item.quantity}
      unit={item.product.unitOfMeasureName}
      isRequired={!item.quantity}
      onChange={(quantity) => onChange({ quantity: toNumber(quantity) })}
    />
    <Divider />
    <AssociationRows item={item} onChange={onChange} />
    {children}
  </View>
);

/** A request that is being raised. Its location only tells what is in stock there: it isn't part of the request. */
export function CreateRequestListCell({
  item,
  onChange,
  onRemove,
}: RequestCardProps & { onRemove: () => void }) {
  // Lives only as long as this card and is not passed to `onChange`, so picking another location
  // leaves the request itself as it was.
  const [stockroomPartID, setStockroomPartID] = useState<string>();
  // The window is mounted only while this is true, so each opening starts from the comment that
  // the item holds at that time.
  const [isCommenting, setIsCommenting] = useState(false);
  // The children are the rows that only a new request has. With a comment, its column takes the
  // free width and the text is cut to two lines; without one, the label keeps its own width and
  // the prompt fills the rest.
  return (
    <RequestCard
      item={item}
      onChange={onChange}
      above={
        <InventoryLocation
          productID={item.product.productID}
          stockroomDetails={{ stockroomPartID }}
          locationRequired={false}
          onValueUpdated={({ id }) => setStockroomPartID(id)}
        />
      }
    >
      <Divider />
      <Pressable
        {...testProps(text('comment'))}
        accessibilityValue={{ text: item.comment }}
        onPress={() => setIsCommenting(true)}
      >
        <Row style={[globalSS.as_stretch, globalSS.pv8]}>
          <View style={item.comment ? globalSS.flex1 : globalSS.mr8}>
            <Text style={globalSS.fs3}>{text('comment')}</Text>
            {item.comment ? (
              <Text numberOfLines={2} style={globalSS.color_Gray700}>
                {item.comment}
              </Text>
            ) : null}
          </View>
          {item.comment ? null : (
            <Text style={[globalSS.fs3, globalSS.color_label_secondary, globalSS.flex1, globalSS.text_end]}>
              {text('entercomment')}
            </Text>
          )}
          <DetailSectionRightIcon isRightIcon />
        </Row>
      </Pressable>
      <Divider />
      <Button text={text('remove')} buttonType={ButtonTypes.ERROR} showCardStyle={false} onPress={onRemove} />
      {isCommenting ? (
        <TextInputModal
          title={text('entercomment')}
          value={item.comment}
          onCancel={() => setIsCommenting(false)}
          onSubmit={(comment) => {
            // Cancelling does this step alone, which leaves the earlier comment in place.
            setIsCommenting(false);
            // An empty text would clear the comment: it is falsy, so the row shows its prompt
            // again and `createRequests` stores no comment.
            onChange({ comment });
          }}
        />
      ) : null}
    </RequestCard>
  );
}

/**
 * The item is narrowed to a stored request because a new one has no status or date to show. The
 * `&&` before the date matters: dayjs reads undefined as the current time, so a missing date has
 * to be stopped before it gets there.
 */
export const EditRequestCard = ({ item, onChange }: RequestCardProps & { item: StoredRequest }) => (
  <RequestCard
    item={item}
    onChange={onChange}
    above={
      <>
        <DetailSection title={text('status')} value={{ name: getStatusData(item).status }} />
        <Divider />
        <DetailSection
          title={text('requestedon')}
          value={{ name: item.updatedOn && dayjs(item.updatedOn).format(MONTH_FIRST_FORMAT) }}
          showDefaultValue={false}
        />
      </>
    }
  />
);
