/*
 * Puts a list of assets or templates beside the chart of the chosen one. PMCharts owns the shared
 * state: the side, the chosen and the new ID of each side, the multiselect flow and whether the
 * library is open. A list reports an ID, `useChosen` reads its row, and the details pane draws the
 * chart or a pending state. The flow serves both charts, so it ends whenever another side or row
 * comes into view. None of this is mounted directly by the screen: it stands inside the gate for
 * the chart data.
 */
import { type ReactNode, useState, useSyncExternalStore } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import type { PMChartRoute } from '@/app/constants/routes';
import { CreateNewAsset } from '@/app/create/CreateNewAsset';
import { SegmentedControl } from '@/app/kit/controls/SegmentedControl';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ReadState } from '@/app/kit/lists/ReadState';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { isWindowHolding, subscribeToWindows } from '@/app/kit/windows/openedWindows';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { ChartDataGate } from '@/app/pmcharts/chart/ChartDataGate';
import { NO_SELECTION } from '@/app/pmcharts/chart/selection';
import { useApplyTemplates } from '@/app/pmcharts/chart/useApplyTemplates';
import { PMProgramTemplatePickerScreen } from '@/app/pmcharts/editors/PMProgramTemplatePickerScreen';
import { CreateEditTemplateScreen } from '@/app/pmcharts/programs/CreateEditTemplateScreen';
import { PMChartsComponentList } from '@/app/pmcharts/programs/PMChartsComponentList';
import { PMProgramTemplateTabScreen } from '@/app/pmcharts/programs/PMProgramTemplateTabScreen';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { AssetDetailViewManager } from '@/KorvaneLib/Database/AssetDetailViewManager';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { ASSET_DETAILS_TABLES } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import { MasterDetailTablet } from './MasterDetailTablet';
import { PMChartsAssetComponentList } from './PMChartsAssetComponentList';
import { PMChartsAssetList } from './PMChartsAssetList';

/**
 * The params may be undefined, so the route can be opened without them; the back button is then
 * shown.
 */
declare global {
  interface RouteParams {
    [PMChartRoute.PM_CHARTS]: { hideBack?: boolean } | undefined;
  }
}

const text = textsOf('scenes.pmcharts');
const SIDES = ['assets', 'templates'] as const;
type Side = (typeof SIDES)[number];
/**
 * A side without an entry has nothing chosen or nothing new yet.
 */
type IDs = Partial<Record<Side, string>>;

/** The chosen asset or template. Never the one that was chosen before: it would be edited in this one's name. */
function useChosen(side: Side, id: string | undefined) {
  // The result carries the ID it was read for, which lets a render recognize a result that belongs
  // to an earlier choice. Only the table of the current side is read; the other row is null.
  const { value, error, again } = useRead(
    async () => ({
      id,
      asset: id && side === 'assets' ? await AssetDetailViewManager.getAssetDetailViewByID(id) : null,
      template: id && side === 'templates' ? await tables.Programs.getEntity(id) : null,
    }),
    [side, id, useChanges('FieldValues', 'Programs', ...ASSET_DETAILS_TABLES)],
  );
  // What is being typed in a window outlives the row.
  const isHeld = useSyncExternalStore(subscribeToWindows, isWindowHolding);
  const nothing = { asset: null, template: null };
  // After a change from a1 to a2 the last value can still be that of a1. Its ID differs, so the
  // pending state is returned until a2 has been read.
  if (value === undefined || value.id !== id)
    return { ...nothing, pending: <ReadState error={error} again={again} /> };
  const row = value.asset ?? value.template;
  // A row that is missing counts as gone, and so does a deleted one unless a window is holding.
  // Without an ID there is nothing to miss: both rows and `pending` are null, and the pane stays
  // empty below its header.
  if (id && (!row || (isSet(row.deleted) && !isHeld)))
    return { ...nothing, pending: <EmptyState text={translator('scenes.chartrowgone')} /> };
  return { ...value, pending: null };
}

/** The templates that the asset doesn't follow yet, in a drawer at the right. */
function Library({
  assetID,
  isOpen,
  onClose,
}: {
  assetID: string | undefined;
  isOpen: boolean;
  onClose: () => void;
}) {
  const { width, height } = useWindowDimensions();
  const [applyTemplates, isApplying] = useApplyTemplates();
  // Registered only while the drawer is open, so that a closed one doesn't take the back action.
  useBackAction(isOpen ? onClose : null);
  const apply = (programs: readonly { programID: string }[]) => {
    // Closing first unmounts the picker. The save window below is outside that condition and can
    // still show that the templates are being applied.
    onClose();
    if (assetID) applyTemplates(programs.map(({ programID }) => ({ assetID, programID })));
  };
  // The drawer takes half the width upright and 0.4 of it otherwise, but at least 320: a width of
  // 600 upright gives 300, so 320 is used. The picker is keyed by the asset, so another asset
  // starts with a fresh one.
  return (
    <>
      {isOpen ? (
        <View style={[styles.library, { width: Math.max(320, width * (height >= width ? 0.5 : 0.4)) }]}>
          <PMProgramTemplatePickerScreen
            key={assetID}
            assetID={assetID ?? ''}
            applySelectedTemplates={apply}
            onCancel={onClose}
          />
        </View>
      ) : null}
      <SaveModal saving={isApplying} />
    </>
  );
}

function PMCharts({ back }: { back: ReactNode }) {
  // Undefined permissions count as no permission, and the header of the assets side then has no
  // label for a new asset.
  const canCreateAssets = useAppSelector(
    (state) => state.currentUser.UserResourceGroupPermissions?.canCreateAssets,
  );
  const [side, setSide] = useState<Side>('assets');
  // Kept for each side, so that switching there and back shows the same row again.
  const [selectedIDs, setSelectedIDs] = useState<IDs>({});
  const [newIDs, setNewIDs] = useState<IDs>({});
  // There is one flow for both sides. Left running, it would carry components selected in one
  // chart over to the next.
  const [flow, setFlow] = useState(NO_SELECTION);
  const [isLibraryOpen, setIsLibraryOpen] = useState(false);
  const [isCreating, setIsCreating] = useState(false);
  const { asset, template, pending } = useChosen(side, selectedIDs[side]);
  const isAssets = side === 'assets';
  const endFlow = () => setFlow(NO_SELECTION);
  const toggleLibrary = () => setIsLibraryOpen(!isLibraryOpen);
  // While components are being selected, going back ends the selection.
  useBackAction(flow.enabled ? endFlow : null);

  const select = (of: Side, id: string) => {
    // The hidden list is mounted too and chooses its first row by itself. That must not end a flow
    // on the visible side, and neither must pressing the row that is already chosen.
    if (of === side && id !== selectedIDs[of]) endFlow();
    // Both lists can make their first choice before the next render. Building on `before` keeps
    // both; building on the rendered value would let the second choice erase the first.
    setSelectedIDs((before) => ({ ...before, [of]: id }));
  };
  // The new row belongs to the side that is shown, as its editor was opened from there. Marking it
  // as new puts it first in its list, and selecting it opens its chart and ends a running flow.
  const created = (id: string | null) => {
    setIsCreating(false);
    setNewIDs({ ...newIDs, [side]: id });
    select(side, id!);
  };
  const selectionOf = (of: Side) => ({
    selectedID: selectedIDs[of],
    newID: newIDs[of],
    onSelect: (id: string) => select(of, id),
  });
  const newLabel = isAssets ? translator('scenes.common.addasset.newasset') : text('newtemplate');
  const selecting = { multiselectComponentFlow: flow, setMultiselectComponentFlow: setFlow };

  const renderList = (dock: ReactNode) => (
    <>
      <FormModalHeader
        leftView={
          <Row>
            {dock}
            {back}
          </Row>
        }
        labelRight={isAssets && !canCreateAssets ? undefined : newLabel}
        isRightEnabled
        onSubmit={() => setIsCreating(true)}
      />
      <View style={[globalSS.ph16, globalSS.pt8]}>
        <Text role="heading" style={[globalSS.fs5, globalSS.fw_bold, globalSS.mb8]}>
          {text('pmchartstitle')}
        </Text>
        <SegmentedControl
          values={SIDES.map((one) => text(one))}
          selectedIndex={SIDES.indexOf(side)}
          onChange={(index) => {
            // The control's values are mapped from SIDES in the same order, so its index can be
            // used here directly.
            setSide(SIDES[index]!);
            // The library applies templates to an asset, and its button is offered only on the
            // assets side, so it doesn't stay open across the switch.
            setIsLibraryOpen(false);
            endFlow();
          }}
        />
      </View>
      {/* Both stay, so that each keeps its search and its filters. */}
      <View style={isAssets ? globalSS.flex1 : styles.hidden}>
        <PMChartsAssetList {...selectionOf('assets')} />
      </View>
      <View style={isAssets ? styles.hidden : globalSS.flex1}>
        <PMProgramTemplateTabScreen {...selectionOf('templates')} />
      </View>
    </>
  );

  const cancel = translator('global.cancel');
  // At most one of the pending state, the asset and the template is there to draw. The charts are
  // keyed by ID, so another row mounts a new one, and local state such as an open editor doesn't
  // pass from one row to the next. While the row is pending, the header's title is empty.
  const renderDetails = (dock: ReactNode) => (
    <>
      <FormModalHeader
        label={asset ? assetTitle(asset) : (template?.name ?? '')}
        leftView={
          <Row>
            {dock}
            {flow.enabled ? (
              <HeaderRightLink label={cancel} accessibilityLabel={cancel} onPress={endFlow} />
            ) : null}
          </Row>
        }
        labelRight={isAssets ? text('library') : undefined}
        isRightEnabled
        onSubmit={toggleLibrary}
      />
      {pending}
      {asset ? (
        <PMChartsAssetComponentList
          key={asset.assetID}
          asset={asset}
          applyTemplateClicked={toggleLibrary}
          {...selecting}
        />
      ) : null}
      {template ? (
        <PMChartsComponentList key={template.programID} template={template} {...selecting} />
      ) : null}
    </>
  );

  // The library lies over both panes and gets the chosen asset's ID, not the row that was read.
  // One flag serves both editors; the side decides which of them opens.
  return (
    <Page wide>
      <MasterDetailTablet renderList={renderList} renderDetails={renderDetails} />
      <Library assetID={selectedIDs.assets} isOpen={isLibraryOpen} onClose={() => setIsLibraryOpen(false)} />
      {isCreating && isAssets ? (
        <CreateNewAsset onCancel={() => setIsCreating(false)} onSave={({ assetID }) => created(assetID)} />
      ) : null}
      {isCreating && !isAssets ? (
        <CreateEditTemplateScreen
          onModalCancel={() => setIsCreating(false)}
          onSavePressed={({ programID }) => created(programID)}
        />
      ) : null}
    </Page>
  );
}

/** Assets and templates at the left, the chart of the chosen one at the right. */
export function PMChartsScreen({ route }: ScreenProps<typeof PMChartRoute.PM_CHARTS>) {
  // The same element goes to the gate's header and to the list's header, so there is a way back
  // before the charts are shown as well.
  const back = route.params?.hideBack ? null : <HeaderBack />;
  return (
    <ChartDataGate header={<FormModalHeader label={text('pmchartstitle')} leftView={back} />}>
      <PMCharts back={back} />
    </ChartDataGate>
  );
}

/**
 * The library's `zIndex` of 3 puts it above the list's drawer at 2 and the veil at 1.
 */
const styles = StyleSheet.create({
  hidden: { display: 'none' },
  library: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    // Over the drawer of the list.
    zIndex: 3,
    borderLeftWidth: 1.5,
    borderColor: globalStyles.colorIconSecondary,
  },
});
