/*
 * Draws a stored request as a card in the list, with its part, the amount, what it is for, its
 * status and its date. The wording of status, association and date comes from the helpers in
 * `requestTexts`, and the whole card is one button that hands its request back. The lower part
 * depends on the comments: reasons for a rejection are written out in full, and without them an
 * icon tells that there are comments.
 */
import { numberText } from '@/app/constants/numberText';
import { shownNumber } from '@/app/strings/decimalMark';
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider, DividerSpacing } from '@/app/kit/layouts/dividers';
import { MapBase } from '@/app/kit/lists/MapBase';
import { memoRow } from '@/app/kit/lists/memoRow';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { EntityInfoCell } from '@/app/widgets/cells/EntityInfoCell';
import type { StoredRequest } from './requests';
import { getDateStr, getEntityNumberStr, getStatusData } from './requestTexts';

interface RequestListCellProps {
  request: StoredRequest;
  /**
   * Receives the row's own request, so the list can give every row the same function. There it is
   * a state setter, whose identity doesn't change between renders.
   */
  onPress: (request: StoredRequest) => void;
}

export const RequestListCell = memoRow(({ request, onPress }: RequestListCellProps) => {
  // `rejectionReasons` is a subset of `comments`, so the icon has to test both lists. With two
  // comments, one of them a reason, the card writes out that reason and shows no icon; with two
  // ordinary comments it shows only the icon.
  const { product, quantity, comments, rejectionReasons } = request;
  const { status, backgroundColor, textColor } = getStatusData(request);
  // A missing quantity or unit becomes an empty string, so the card doesn't print "null" or
  // "undefined". `trim` then takes away the space left over: 4 without a unit gives "4 " and ends
  // as "4".
  const amount = `${shownNumber(quantity ?? '')} ${product.unitOfMeasureName ?? ''}`.trim();
  const association = getEntityNumberStr(request);

  // Since the card is a single button, its accessibility value sums up the content in one text, as
  // in "4, WO #1042, New". An empty part still keeps its comma, and the date and the reasons are
  // not in it.
  return (
    <View style={[globalSS.card, globalSS.cardNarrow, globalSS.mb16]}>
      <Pressable
        {...testProps(`${product.name ?? ''} - Request Card`)}
        accessibilityValue={{ text: [amount, association, status].join(', ') }}
        onPress={preventDoubleTap(() => onPress(request))}
      >
        <View style={globalSS.as_stretch}>
          <EntityInfoCell
            imageID={product.imageID}
            primaryText={product.name}
            secondaryText={numberText(product.number)}
          />
          <Divider />
          <Row style={globalSS.pv8}>
            <View style={globalSS.flex1}>
              <Text testID="Quantity requested" style={globalSS.fs3}>
                {amount}
              </Text>
              <Text testID="Association" style={[globalSS.color_Gray700, globalSS.mv4]}>
                {association}
              </Text>
              <Row>
                <TextBadge
                  text={status}
                  accessibilityLabel="Status"
                  addlStyles={{ badge: backgroundColor, text: textColor }}
                />
                <Text testID="Date" style={[globalSS.color_Gray700, globalSS.ml8, globalSS.flex1]}>
                  {getDateStr(request)}
                </Text>
              </Row>
            </View>
            {comments.length > 0 && rejectionReasons.length === 0 ? (
              <Icon name={Images.COMMENT} size={25} accessibilityLabel="Comment Icon" />
            ) : null}
          </Row>
          {rejectionReasons.length > 0 ? (
            <View style={globalSS.pb8}>
              <Divider />
              <Text style={[globalSS.color_Gray700, globalSS.mt8]}>
                {translator('scenes.tools.purchaseorderrequests.reason')}
              </Text>
              <MapBase
                data={rejectionReasons}
                keyExtractor={({ id }) => id}
                renderItem={({ item }) => <Text style={globalSS.fs3}>{item.comment}</Text>}
                ItemSeparatorComponent={DividerSpacing}
              />
            </View>
          ) : null}
        </View>
      </Pressable>
    </View>
  );
});
