/*
 * Shows the entry to the inventory: finding a part, checking out and in, purchase requests,
 * scanning a code and, for those permitted, creating a part. A scanned code goes from `CodeWindow`
 * to `lookUp`, which ends at the part's details, at an alert, or at a sheet that offers to link
 * the unknown code. Linking continues on another screen and comes back through a callback to the
 * same `show` that a successful scan uses.
 */
import { useLayoutEffect, useState } from 'react';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { Images } from '@/app/constants/images';
import { InventoryRoute, TaskRoute } from '@/app/constants/routes';
import { FloatingButton } from '@/app/kit/controls/FloatingButton';
import { Page, PageBody } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { CreateNewPart } from '@/app/parts/create/CreateNewPart';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProductRow } from '@/KorvaneLib/Database/tables/inventory/ProductsTable';
import { CheckButtons } from './CheckButtons';
import { CodeWindow, tellAboutCode } from './CodeWindow';
import { InventoryFlowButton } from './InventoryFlowButton';

declare global {
  interface RouteParams {
    [InventoryRoute.INVENTORY]: undefined;
  }
}

const toolsText = textsOf('scenes.tools.toolsscreen');

export function InventoryLandingScreen({ navigation }: ScreenProps<typeof InventoryRoute.INVENTORY>) {
  const canCreate = useAppSelector(
    (state) => state.currentUser.UserResourceGroupPermissions?.canCreateProducts,
  );
  // One state for both windows, so the scanner and the form for a new part can't be open together.
  const [open, setOpen] = useState<'scanner' | 'newPart' | null>(null);
  const close = () => setOpen(null);
  // Kept apart from `open` because the scanner has already closed when the lookup finds nothing.
  // Any value but null shows the sheet.
  const [unknownCode, setUnknownCode] = useState<string | null>(null);

  useLayoutEffect(() => {
    const label = translator('scenes.tools.inventory.newpart');
    const link = () => (
      <HeaderRightLink label={label} accessibilityLabel={label} onPress={() => setOpen('newPart')} />
    );
    // Passing undefined takes the link away again if the permission goes. As long as the
    // permission is unknown there is no link either.
    navigation.setOptions({ headerRight: canCreate ? link : undefined });
  }, [navigation, canCreate]);

  // With `pop`, a details screen already in the stack is returned to, and no second one is put on
  // top of it.
  const show = ({ productID }: ProductRow) =>
    navigation.navigate(InventoryRoute.INVENTORY_DETAILS, { productID: productID! }, { pop: true });

  // Two steps: the code leads to an identifier, and the identifier to an entity. Only an unknown
  // code can be linked; one that belongs to something other than a product, or whose product isn't
  // found, ends in an alert.
  const lookUp = async (code: string) => {
    const identifier = await tables.Identifiers.getIdentifierByCode(code);
    if (!identifier) return setUnknownCode(code);
    if (identifier.entityTypeID !== EntityTypeID.products) return tellAboutCode('qrnonproductmessage');
    const product = await tables.Products.getEntity(identifier.entityID);
    return product ? show(product) : tellAboutCode('missingproduct');
  };
  // The code travels along as `scanData`, and once it is linked, the callback opens the product
  // that was chosen for it.
  const link = (scanData: string) =>
    navigation.push(TaskRoute.INVENTORY_ASSOCIATION_LIST, {
      scanData,
      linkingSuccessCallback: ({ product }) => show(product),
    });

  return (
    <Page>
      <ScrollViewBase>
        <PageBody style={globalSS.pb120}>
          <InventoryFlowButton
            title="findapart"
            icon={Images.MAGNIFY}
            onPress={() => navigation.push(InventoryRoute.INVENTORY_LIST)}
          />
          <CheckButtons />
          <InventoryFlowButton
            title="mypurchaserequests"
            icon={Images.FORMAT_LIST_BULLETED}
            onPress={() => navigation.push(InventoryRoute.PURCHASE_REQUESTS)}
          />
        </PageBody>
      </ScrollViewBase>
      <FloatingButton buttonType={Images.QRCODE_SCAN} buttonPressed={() => setOpen('scanner')} />
      {open === 'scanner' ? <CodeWindow onCode={lookUp} onClose={close} /> : null}
      {open === 'newPart' ? (
        <RenderModalView onBackPressed={close}>
          <CreateNewPart onModalClose={close} onAddPressed={close} />
        </RenderModalView>
      ) : null}
      {unknownCode === null ? null : (
        <ActionSheet
          title={toolsText('nomatchingqr')}
          message={unknownCode}
          options={[toolsText('linktoinventory'), toolsText('cancel')]}
          cancelButtonIndex={1}
          onPress={(index) => {
            // Closes the sheet for either answer. `unknownCode` keeps its value within this
            // render, so the next line can still pass it on; index 0 is linking and 1 is
            // cancelling.
            setUnknownCode(null);
            if (index === 0) link(unknownCode);
          }}
        />
      )}
    </Page>
  );
}
