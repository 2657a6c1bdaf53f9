import { showAutoDismissAlert } from '@/app/constants/alerts';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { AppRoute, InventoryRoute, ToolsRoute } from '@/app/constants/routes';
import type { Navigation } from '@/app/kit/navigation/routes';
import type { ScannedCode } from '@/app/scanning/Scanner';
import { textsOf, translator } from '@/app/strings/translator';
import { getIdentifiersByCode } from '@/app/widgets/scanner/getEtityDetailsFromScanCode';
import { trackScanEvent } from '@/app/widgets/scanner/trackScanEvent';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';
import { openInBrowser } from '@/platform/links';
import { getConnection } from '@/platform/reachability';

/** Where what a code stands for is shown. */
export interface ScanTargets {
  navigation: Pick<Navigation, 'navigate' | 'push'>;
  showAsset: (identifier: ScannedCode) => void;
}

const text = textsOf('scenes.tools.scanner');

/** Opens what a code is linked to. Kinds that have no screen, such as components, open nothing. */
export async function openIdentified(
  identifier: ScannedCode,
  { navigation, showAsset }: ScanTargets,
): Promise<void> {
  const { entityID, entityTypeID, identifierID } = identifier;
  if (!entityID) return;
  const forms = { isFromToolsTab: true };
  switch (entityTypeID) {
    case EntityTypeID.assets:
      return showAsset(identifier);
    case EntityTypeID.products:
      return navigation.navigate(ToolsRoute.INVENTORY_NAVIGATOR, {
        screen: InventoryRoute.INVENTORY_DETAILS,
        params: { productID: entityID, identifierID },
      });
    case EntityTypeID.FORM_TEMPLATES: {
      const template = await tables.FormTemplate.getEntity(entityID);
      // A form that is filled in from a withdrawn one would be in no list.
      if (!template || isSet(template.deleted))
        return showAutoDismissAlert(text('formtemplatenotfoundtitle'), text('formtemplatenotfoundmessage'));
      return navigation.navigate(AppRoute.FORMS, {
        ...forms,
        formTemplateID: template.formTemplateID,
        formTemplateTitle: template.title,
      });
    }
    case EntityTypeID.FORM_TEMPLATE_CATEGORIES: {
      const folder = await tables.FormTemplateCategories.getEntity(entityID);
      if (!folder) return showAutoDismissAlert(text('foldernotfoundtitle'), text('foldernotfoundmessage'));
      // The way back leads through the top level.
      navigation.navigate(AppRoute.FORMS, forms);
      return navigation.push(AppRoute.FORMS, {
        ...forms,
        formTemplateCategoryIDProp: folder.formTemplateCategoryID,
        titleProp: folder.name,
      });
    }
  }
}

/** What is encoded already stays as it is. */
const asAddress = (code: string) => encodeURI(code).replace(/%25([0-9a-f]{2})/gi, '%$1');

async function openUnknown(code: string): Promise<void> {
  if (!(await getConnection()).isInternetReachable) {
    return showAutoDismissAlert(
      translator('utils.alerts.title.qralerttitle'),
      translator('utils.alerts.messages.qralertdesc'),
    );
  }
  try {
    await (/^https?:/i.test(code) ? openInBrowser : KorvaneNative.openURL)(asAddress(code));
  } catch (failure) {
    showAutoDismissAlert(
      'Browser Error',
      `${translator('global.weberror')}: ${messageOf(failure, 'the browser')}`,
    );
  }
}

/** Leads a scanned code or a link to its entity. One that we don't know may be anybody's address. */
export async function getScanResultsForDeepLinking(code: string, targets: ScanTargets): Promise<void> {
  const found = await getIdentifiersByCode(code);
  if (!found) return openUnknown(code);
  trackScanEvent(found);
  await openIdentified(found[0], targets);
}
