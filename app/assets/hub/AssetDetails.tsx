/*
 * Reads one asset by the id of the identifier it is given and draws its card, its place and the
 * buttons that lead on from it. Some buttons navigate to other screens; the others set the state
 * opened, from which HubWindow picks what is laid over the page, so at most one of those windows
 * is open. The header menu, HubSections and HubWindow share the same setter, and null closes. A
 * scanned code comes back up from HubWindow, is stored as an identifier of the asset, and ends in
 * a short notice.
 */
import { ASSET_DETAILS_TABLES } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import type { AssetDetailsParams } from '@/app/assets/AssetDetailsNavigator';
import { InspectionHistoryNavigator } from '@/app/assets/inspections/InspectionHistoryNavigator';
import { JobsOnAssetScreen } from '@/app/assets/JobsOnAssetScreen';
import { CertificationTypeTabs } from '@/app/constants/certifications';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { TrackEvent } from '@/app/constants/events';
import { Images, ImageSizes } from '@/app/constants/images';
import { AssetDetailsAddMenu, type MenuEntry, MenuIDs } from '@/app/constants/menus';
import { AssetDetailsRoute, CertificationsRoute, CommunicationHubRoute } from '@/app/constants/routes';
import { CreateNewAsset } from '@/app/create/CreateNewAsset';
import { AddFormFlow } from '@/app/forms/AddFormFlow';
import { FormWindow } from '@/app/forms/FormWindow';
import type { CommunicationHubEntity } from '@/app/hub/Hub';
import { useAction } from '@/app/kit/hooks/useAction';
import { useNotice } from '@/app/kit/hooks/useNotice';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page, PageBody } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ReadState } from '@/app/kit/lists/ReadState';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { MenuButtonLocations } from '@/app/kit/menus/menuPlacement';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useLasting } from '@/app/kit/windows/useLasting';
import { WOTaskNavigator } from '@/app/maintenance/ofAsset/WOTaskNavigator';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { AssetDetailsCard } from '@/app/widgets/assets/AssetDetailsCard';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { QRScanner } from '@/app/widgets/scanner/QRScanner';
import { type ScanType, ScanTypes } from '@/app/widgets/scanner/trackScanEvent';
import { AssetDetailViewManager } from '@/KorvaneLib/Database/AssetDetailViewManager';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetDetails as Asset } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import type { FormSubmissionView } from '@/KorvaneLib/Database/tables/forms/formSubmissionQueries';
import { trackEvent } from '@/platform/analytics';
import { AssetLocationSection } from './AssetLocationSection';
import { HubButton } from './HubButton';
import { HubTiles } from './HubTiles';
import { PMCard } from './PMCard';
import { SaveCompleteModal } from './SaveCompleteModal';
import { ScannedCodeButtons } from './ScannedCodeButtons';

const text = textsOf('scenes.reliability.assetdetails');

/** What lies over the hub. */
type Opened =
  | { window: 'editor' | 'workOrders' | 'addForm' | 'inspections' | 'jobs' }
  | { window: 'scanner'; scanType: ScanType }
  | { window: 'form'; entry: FormSubmissionView };

/**
 * Takes null as well, and an empty string counts as absent because of ||. An asset with unitID
 * 'T-12' and no description becomes 'T-12 - ' followed by the text for 'na'.
 */
const titleOf = (asset: Asset | null) =>
  `${asset?.unitID || text('na')} - ${asset?.description || text('na')}`;

/**
 * The message hub is addressed by entity type and id together. The jump to a message and the
 * comments button both build it here, so they arrive at the same hub.
 */
const hubOf = (asset: Asset): CommunicationHubEntity => ({
  entityTypeID: EntityTypeID.assets,
  entityID: asset.assetID,
  title: titleOf(asset),
});

/**
 * The two link entries differ only in the scan type with which the scanner starts. Every other id
 * falls through to the editor, so a new menu entry opens that until it gets a branch of its own.
 */
function openedByMenu({ id }: MenuEntry): Opened {
  if (id === MenuIDs.LINK_TO_CODE) return { window: 'scanner', scanType: ScanTypes.QRCODE };
  return id === MenuIDs.LINK_TO_NFC ? { window: 'scanner', scanType: ScanTypes.NFC } : { window: 'editor' };
}

/** Goes on to a message of the asset's hub, once: whoever comes back from there wants the asset. */
function useJumpToMessage(asset: Asset | null | undefined, scrollToMessageID: string | null | undefined) {
  const navigation = useStackNavigation();
  // Holds the last message that was jumped to. A ref and not state, because writing it must draw
  // nothing, and it has to outlive the runs of the effect below.
  const visited = useRef<string>(null);
  useEffect(() => {
    // The asset is a dependency, so a fresh copy of it runs the effect again with the same
    // message; the ref then stops a second jump. A different message id passes, since it is
    // compared with the last one. While another screen has the focus nothing is marked as visited,
    // so a later run can still make the jump.
    if (!asset || !scrollToMessageID || visited.current === scrollToMessageID || !navigation.isFocused())
      return;
    visited.current = scrollToMessageID;
    navigation.navigate(CommunicationHubRoute.COMMUNICATIONS_HUB, {
      communicationHubEntity: hubOf(asset),
      scrollToMessageID,
    });
  }, [asset, scrollToMessageID, navigation]);
}

function HubSections({ asset, open }: { asset: Asset; open: (opened: Opened) => void }) {
  const navigation = useStackNavigation();
  // Permissions that aren't there count as no access. This one flag governs the work order tile
  // and the jobs button alike.
  const seesWork = useAppSelector((state) => state.currentUser.permissions?.hasAccessToReliability ?? false);
  const assetID = asset.assetID!;

  const showCertificationsPressed = () =>
    navigation.navigate(AssetDetailsRoute.CERTIFICATIONS, {
      screen: CertificationsRoute.CERTIFICATION_DETAILS,
      params: { certificationType: CertificationTypeTabs.ASSETS, certificationData: { assetID } },
    });
  const commentsPressed = () =>
    navigation.navigate(CommunicationHubRoute.COMMUNICATIONS_HUB, { communicationHubEntity: hubOf(asset) });

  return (
    <>
      <AssetLocationSection assetID={assetID} location={asset.locationID ? asset.location : null} />
      <HubTiles
        assetID={assetID}
        showsWorkOrders={seesWork}
        onWorkOrders={() => open({ window: 'workOrders' })}
        onInspections={() => open({ window: 'addForm' })}
      />
      <HubButton
        icon={Images.HISTORY}
        label={text('inspectionhistory')}
        onPress={() => open({ window: 'inspections' })}
      />
      {seesWork ? (
        <HubButton
          icon={Images.CHART_AREASPLINE_VARIANT}
          label={text('jobs')}
          onPress={() => open({ window: 'jobs' })}
        />
      ) : null}
      <PMCard asset={asset} />
      <HubButton
        icon={Images.CERTIFICATE}
        label={translator('scenes.tools.toolsscreen.certifications')}
        onPress={showCertificationsPressed}
      />
      <HubButton icon={Images.COMMENT_OUTLINE} label={text('communication')} onPress={commentsPressed} />
    </>
  );
}

interface HubWindowProps {
  asset: Asset;
  opened: Opened;
  /**
   * Wider than the open of HubSections: a window may also pass null, which closes it, or another
   * window, which replaces it.
   */
  open: (opened: Opened | null) => void;
  onScanSuccess: (code: string) => void;
}

/**
 * Draws the one window that opened names, and gives each the same close. The add-form flow is the
 * one that leads on: pressing a recent form there replaces the flow by that form, so closing the
 * form returns to the hub and not to the flow.
 */
function HubWindow({ asset, opened, open, onScanSuccess }: HubWindowProps) {
  const assetID = asset.assetID!;
  const close = () => open(null);
  // Each window of Opened has its case, hence no default. A name added to that type draws nothing
  // until it gets a case here.
  switch (opened.window) {
    case 'editor':
      return <CreateNewAsset assetID={assetID} onCancel={close} onSave={close} />;
    case 'workOrders':
      return (
        <StackWindow onClose={close}>
          <WOTaskNavigator title={titleOf(asset)} data={{ entityID: assetID }} onModalClose={close} />
        </StackWindow>
      );
    case 'addForm':
      return (
        <AddFormFlow
          asset={asset}
          onClose={close}
          onRecentPress={({ formSubmission }) => open({ window: 'form', entry: formSubmission })}
        />
      );
    case 'form': {
      // Narrowing by the window's name is what makes entry available. Its three ids are handed on
      // separately, next to the entry itself.
      const { taskID, jobID, assignmentID } = opened.entry;
      return <FormWindow {...{ taskID, jobID, assignmentID, asset }} entry={opened.entry} onClose={close} />;
    }
    case 'inspections':
      return <InspectionHistoryNavigator asset={{ assetID }} onModalClose={close} />;
    case 'jobs':
      return <JobsOnAssetScreen assetID={assetID} onClosePressed={close} />;
    case 'scanner':
      return (
        <RenderModalView onBackPressed={close}>
          <QRScanner
            showHeader
            defaultScanType={opened.scanType}
            onScanCancel={close}
            onScanSuccess={({ data }) => onScanSuccess(data)}
          />
        </RenderModalView>
      );
  }
}

/** One asset, and the ways to all that is kept about it. */
export function AssetDetails({
  data: [identifier],
  scrollToMessageID,
  showHeader = true,
  onAssetDetailsModalClose,
}: AssetDetailsParams) {
  const navigation = useStackNavigation();
  const assetID = identifier?.entityID;
  // Without an identifier the read yields null and never asks the database, which the page treats
  // like an asset that wasn't found. The value of useChanges stands among the dependencies, so a
  // change it reports for these tables, after an edit for instance, reads the asset again.
  const { value, error, again } = useRead(
    async () => (assetID ? AssetDetailViewManager.getAssetDetailViewByID(assetID) : null),
    [assetID, useChanges('AssetGroupAsset', ...ASSET_DETAILS_TABLES)],
  );
  // Three states matter below: undefined means that no read has given an answer yet, null that
  // there is no such asset, and an object that it was found.
  const asset = useLasting(value);
  const [opened, open] = useState<Opened | null>(null);
  const [isLinked, showLinked, hideLinked] = useNotice();

  // useFocusEffect runs again whenever it gets a new callback while the screen has the focus. The
  // empty dependency list keeps the callback the same, so a view is counted when the screen gains
  // the focus and not at each render.
  useFocusEffect(useCallback(() => trackEvent(TrackEvent.ASSET_DETAILS_PAGE_VIEWED), []));
  useJumpToMessage(asset, scrollToMessageID);

  // A boolean, so that the header options below are set again only when the asset appears or
  // disappears, and not for every new copy that a read brings.
  const isFound = Boolean(asset);
  // A layout effect runs before the screen is painted, so the menu button doesn't turn up a frame
  // late. The menu needs an asset to act on and is left out without one.
  useLayoutEffect(() => {
    navigation.setOptions({
      headerLeft: () => <HeaderBack />,
      headerRight: () =>
        isFound ? (
          <MenuButtonIcon
            accessibilityLabel="Asset Menu"
            iconName={Images.DOTS_VERTICAL}
            iconSize={25}
            menuList={AssetDetailsAddMenu}
            menuButtonLocation={MenuButtonLocations.BOTTOM}
            menuItemPressed={(entry) => open(openedByMenu(entry))}
          />
        ) : null,
    });
  }, [navigation, isFound]);

  // The scanner is drawn only with an asset, which is why its id can be asserted here. Closing
  // comes first, so the scanner is gone while the code is being stored; the notice comes only if
  // createIdentifierFromScannedCode gives a truthy answer, and a refusal or an error leaves it
  // out.
  const [onScanSuccess] = useAction('AssetDetails.link', async (code: string) => {
    open(null);
    if (await tables.Identifiers.createIdentifierFromScannedCode(asset!.assetID!, EntityTypeID.assets, code))
      showLinked();
  });

  // While asset is undefined, ReadState stands for the whole body, with the error and the way to
  // retry. With null the card is still drawn, followed by the text for a missing asset. The
  // buttons for the scanned code depend on the identifier and not on the asset, so a code whose
  // asset is missing can still be unlinked.
  const body = () => {
    if (asset === undefined) return <ReadState error={error} again={again} />;
    return (
      <PageBody style={styles.sections}>
        <AssetDetailsCard assetDetails={asset} />
        {asset ? (
          <HubSections asset={asset} open={open} />
        ) : (
          <EmptyState text={translator('scenes.assets.notfound')} />
        )}
        {identifier ? <ScannedCodeButtons identifier={identifier} /> : null}
        {asset?.fileIDs.length ? (
          <DocumentAndPhotoListViewSection fileIDs={asset.fileIDs} imageSize={ImageSizes.medium} readonly />
        ) : null}
      </PageBody>
    );
  };

  // The page's own header can be hidden by the caller. Its cancel goes to the caller's close
  // handler if there is one, and otherwise back in the navigation; its right icon opens the editor
  // directly, without a menu. HubWindow lies outside the scroll view and waits for both an asset
  // and an opened window.
  return (
    <Page>
      {showHeader ? (
        <FormModalHeader
          label={text('title')}
          labelLeft={text('done')}
          isLeftEnabled
          onCancel={onAssetDetailsModalClose ?? navigation.goBack}
          iconRight={Images.DOTS_VERTICAL}
          isRightEnabled={isFound}
          onSubmit={() => open({ window: 'editor' })}
        />
      ) : null}
      <ScrollViewBase {...testProps('Asset Details')} style={globalSS.flex1}>
        {body()}
      </ScrollViewBase>
      {asset && opened ? (
        <HubWindow asset={asset} opened={opened} open={open} onScanSuccess={onScanSuccess} />
      ) : null}
      <SaveCompleteModal show={isLinked} onClose={hideLinked} />
    </Page>
  );
}

const styles = StyleSheet.create({ sections: { gap: 12 } });
