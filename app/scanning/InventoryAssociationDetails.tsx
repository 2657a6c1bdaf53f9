/*
 * Shows the picked part and links the scanned code to it on confirmation. Both ways out empty the
 * stack down to its first screen and then tell the caller through its own optional callback, so
 * the caller learns of a link or of a cancellation, never of both for one press.
 */
import { Text, View } from 'react-native';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { ImageSizes } from '@/app/constants/images';
import type { TaskRoute } from '@/app/constants/routes';
import { useAction } from '@/app/kit/hooks/useAction';
import { Card, Page, PageBody, Row } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProductRow } from '@/KorvaneLib/Database/tables/inventory/ProductsTable';
import type { InventoryAssociationParams } from './InventoryAssociationList';
import { LinkButtons, useLinkingHeader } from './linkingParts';

declare global {
  interface RouteParams {
    /**
     * The list's parameters come through unchanged, callbacks included, with the picked product
     * added.
     */
    [TaskRoute.INVENTORY_ASSOCIATION_DETAILS]: InventoryAssociationParams & { product: ProductRow };
  }
}

/** Asks whether a code is to be linked to this part. */
export function InventoryAssociationDetails({
  navigation,
  route,
}: ScreenProps<typeof TaskRoute.INVENTORY_ASSOCIATION_DETAILS>) {
  const { product, scanData, linkingSuccessCallback, linkingCancelledCallback } = route.params;
  useLinkingHeader(translator('scenes.tools.scanner.association.linkqrcode'));

  // If linkCode fails, the lines after it don't run: the screen stays open and the success
  // callback is not called.
  const [link] = useAction('InventoryAssociationDetails.link', async () => {
    const productID = tables.Products.getEntityID(product);
    // The returned identifier is kept because the success callback hands it to the caller together
    // with the product.
    const identifier = await tables.Identifiers.linkCode(scanData, productID, EntityTypeID.products);
    // Goes before the callback, so that a navigation started by the caller begins from the first
    // screen and isn't undone by this pop.
    navigation.popToTop();
    linkingSuccessCallback?.({ identifier, product });
  });
  // Keeps the same order as link: first back to the start, then the callback. Nothing has been
  // written by then, so there is nothing to take back.
  const cancel = () => {
    navigation.popToTop();
    linkingCancelledCallback?.();
  };

  return (
    <Page>
      <ScrollViewBase>
        <PageBody>
          <Card>
            <Row>
              <ImageView imageID={product.imageID} imageSize={ImageSizes.medium} />
              <View style={[globalSS.flex1, globalSS.ml16]}>
                <Text style={[globalSS.fs3, globalSS.fw_bold]}>{product.name}</Text>
                <Text style={[globalSS.fs3, globalSS.color_label_secondary]}>{product.number}</Text>
              </View>
            </Row>
          </Card>
        </PageBody>
      </ScrollViewBase>
      <LinkButtons
        title={translator('scenes.tools.toolsscreen.linktoinventory')}
        onLink={link}
        onCancel={cancel}
      />
    </Page>
  );
}
