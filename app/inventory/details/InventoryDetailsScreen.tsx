/*
 * Shows one part with its facts and the ways on from it: check-in or check-out, a purchase
 * request, and the unlinking of the code that led here. The part is read by its id and again when
 * one of the listed tables changes. While there is none the page shows the state of the read; a
 * part that turns out not to exist sends the person back with a message. The summary and the
 * unlink button each keep their own small state, so neither needs the screen to read again.
 */
import { useEffect, useLayoutEffect, useState } from 'react';
import { LayoutAnimation, StyleSheet, Text, View } from 'react-native';

import { Images, ImageSizes } from '@/app/constants/images';
import { numberText } from '@/app/constants/numberText';
import type { InventoryRoute } from '@/app/constants/routes';
import { CheckButtons } from '@/app/inventory/CheckButtons';
import { tellAboutCode } from '@/app/inventory/CodeWindow';
import { InventoryFlowButton } from '@/app/inventory/InventoryFlowButton';
import { PartPicture } from '@/app/inventory/PartPicture';
import { CreateRequestScreen } from '@/app/inventory/requests/CreateRequestScreen';
import { Button } from '@/app/kit/controls/Button';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Card, Page, PageBody, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ReadState } from '@/app/kit/lists/ReadState';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useLasting } from '@/app/kit/windows/useLasting';
import { textsOf, translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProductDetails } from '@/KorvaneLib/Database/tables/inventory/productQueries';
import { showAlert } from '@/platform/alerts';
import { partFacts } from './partFacts';

declare global {
  interface RouteParams {
    /** `identifierID` is that of the code which was scanned to get here. */
    [InventoryRoute.INVENTORY_DETAILS]: { productID: string; identifierID?: string | null };
  }
}

export function InventoryDetailsScreen({
  navigation,
  route,
}: ScreenProps<typeof InventoryRoute.INVENTORY_DETAILS>) {
  const { productID, identifierID } = route.params;
  // `useChanges` is among the dependencies, so a change in one of these tables repeats the read.
  // The list has to cover the tables that the details draw on, or the page would show old figures.
  const { value, error, again } = useRead(
    () => tables.Products.getProductDetails(productID),
    [
      productID,
      useChanges(
        'Products',
        'StockroomPart',
        'PackageStyles',
        'ProductFamilies',
        'ProductTypes',
        'UnitsOfMeasure',
      ),
    ],
  );
  const part = useLasting(value);
  const [isRequesting, setIsRequesting] = useState(false);

  const title = part?.name;
  useLayoutEffect(() => {
    // Skipped while the name isn't known, which leaves the header's earlier title in place.
    if (title) navigation.setOptions({ title });
  }, [navigation, title]);
  useEffect(() => {
    // Null means that the read has ended without a part. Undefined, before there is a result, must
    // not count as that, or the screen would close while loading.
    if (part !== null) return;
    tellAboutCode('missingproduct');
    navigation.goBack();
  }, [navigation, part]);

  // Covers undefined and null alike: with null this is drawn for the moment until the effect above
  // goes back.
  if (!part)
    return (
      <Page>
        <ReadState error={error} again={again} />
      </Page>
    );
  return (
    <Page>
      <ScrollViewBase>
        <PageBody>
          <PartSummary part={part} />
          <CheckButtons selectedProduct={{ ...part, unitOfMeasureName: part.uom }} />
          <InventoryFlowButton
            title="createpor"
            icon={Images.PLUS_CIRCLE_OUTLINE}
            onPress={() => setIsRequesting(true)}
          />
          {identifierID ? (
            <UnlinkButton key={identifierID} identifierID={identifierID} productID={productID} />
          ) : null}
        </PageBody>
      </ScrollViewBase>
      {isRequesting ? <CreateRequestScreen part={part} onClose={() => setIsRequesting(false)} /> : null}
    </Page>
  );
}

function PartSummary({ part }: { part: ProductDetails }) {
  const [isExpanded, setIsExpanded] = useState(true);
  const toggle = () => {
    // Has to come before the state change, since it animates the next layout and no later one.
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setIsExpanded(!isExpanded);
  };
  return (
    <Card style={[globalSS.mb16, globalSS.pb0]}>
      <Row style={globalSS.mb16}>
        <PartPicture part={part} imageSize={ImageSizes.large} />
        <View style={[globalSS.flex1, globalSS.ml16]}>
          <Text style={[globalSS.fs3point5, globalSS.fw_bold]}>{numberText(part.number)}</Text>
          <Text style={globalSS.fs3}>{part.name}</Text>
        </View>
      </Row>
      {isExpanded ? (
        <View style={[globalSS.flex_row, globalSS.flex_wrap]}>
          {partFacts(part).map(({ title, value }) => (
            <View key={title} style={styles.fact}>
              <Text style={[globalSS.fs2, globalSS.color_Gray700]}>{title}</Text>
              <Text testID={title} style={globalSS.fs3}>
                {value}
              </Text>
            </View>
          ))}
        </View>
      ) : null}
      <Divider />
      <Button
        text={translator(`scenes.tools.inventorydetails.${isExpanded ? 'lessdetails' : 'moredetails'}`)}
        showCardStyle={false}
        onPress={toggle}
      />
    </Card>
  );
}

/** The code stays known, and can be linked anew. */
function UnlinkButton({ identifierID, productID }: { identifierID: string; productID: string }) {
  const text = textsOf('scenes.tools.scanner.association');
  // Hides the button after the unlinking without a new read. The screen keys this component by the
  // identifier, so another code starts with a visible button.
  const [isUnlinked, setIsUnlinked] = useState(false);
  const [unlinkQRCode] = useAction('InventoryDetails.unlink', async () => {
    // Asks nothing when the identifier is no longer stored, as there is nothing to unlink then.
    if (!(await tables.Identifiers.getEntity(identifierID))) return;
    const unlink = { text: text('unlink') };
    // The very object `unlink` goes into the list, because the answer is compared with it by
    // identity below. A copy would never match, and the code would stay linked.
    const buttons = [{ text: text('keep') }, unlink];
    const answer = await showAlert({
      title: null,
      message: text('unlinkqrcodemessage'),
      buttons,
      dismissable: false,
    });
    // Whatever else comes back, "keep" included, leaves the link as it is.
    if (answer !== unlink) return;
    await tables.Identifiers.unlinkCode(identifierID, productID);
    // Comes after the awaited change, so a failed unlinking leaves the button there for another
    // try.
    setIsUnlinked(true);
  });
  return isUnlinked ? null : <Button text={text('unlinkqrcode')} onPress={() => unlinkQRCode()} />;
}

const styles = StyleSheet.create({ fact: { width: '50%', paddingRight: 8, paddingBottom: 16 } });
