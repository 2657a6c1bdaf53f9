/*
 * Puts an asset's chart on screen together with the windows that edit it. The list, the floating
 * menu and the selection bar don't edit by themselves: most of their actions set the opened state,
 * and windowOf turns that into the window to show. Writes go through the chart operations, wrapped
 * in hooks that run them as actions. The selection belongs to the parent and comes in through the
 * selection props, so it is ended here by handing NO_SELECTION back.
 */
import { type ReactElement, useState } from 'react';
import { View } from 'react-native';

import { Images } from '@/app/constants/images';
import { PMChartMobileFloatingButtonMenu } from '@/app/constants/menus';
import { CreateNewAsset } from '@/app/create/CreateNewAsset';
import { FloatingButton } from '@/app/kit/controls/FloatingButton';
import { useAction } from '@/app/kit/hooks/useAction';
import { useAnchoredMenu } from '@/app/kit/menus/useAnchoredMenu';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { CopyAssetPMScreen } from '@/app/pmcharts/editors/CopyAssetPMScreen';
import { CreateEditComponentScreen } from '@/app/pmcharts/editors/CreateEditComponentScreen';
import { PMProgramTemplatePickerScreen } from '@/app/pmcharts/editors/PMProgramTemplatePickerScreen';
import { QuickAddComponentsScreen } from '@/app/pmcharts/editors/QuickAddComponentsScreen';
import { AddAssetSectionScreen, SectionPicker } from '@/app/pmcharts/editors/sections';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';

import { ChartList } from './ChartList';
import type { ChartSection } from './chartRows';
import {
  createAssetSection,
  deleteSelectedComponents,
  updateAssetSectionData,
  updateAssetSectionForSelectedComponents,
} from './operations';
import { NO_SELECTION, SelectionBar, type SelectionProps } from './selection';
import { useApplyTemplates } from './useApplyTemplates';
import { useChartChange } from './useChartChange';

export type ChartAsset = Partial<Pick<AssetRow, 'assetID' | 'unitID' | 'description' | 'assetImageID'>>;

interface AssetChartProps extends SelectionProps {
  asset: ChartAsset;
  /** Scrolls with the chart. */
  header?: ReactElement | null;
  /** The menu's "Edit Asset" has saved. */
  onAssetUpdate?: (asset: AssetRow) => void;
  /** In place of the chart's own picker of templates. */
  applyTemplateClicked?: () => void;
}

/**
 * The window that is open, with what it needs to know. As one value it allows one window at a
 * time, and setting another kind replaces the current one. A section given with addsection is
 * renamed; without it a new one is made.
 */
type Opened =
  | { kind: 'editasset' | 'copyto' | 'applyassettemplate' | 'changesection' }
  | { kind: 'addcomponent' | 'addsection' | 'quickadd'; section?: ChartSection }
  | { kind: 'editcomponent'; componentID: string };

/**
 * The menu ids this chart answers to. Changing a section and editing a component are missing
 * because they need a selection or a component, which the menu can't supply.
 */
const MENU_KINDS = [
  'editasset',
  'addcomponent',
  'addsection',
  'copyto',
  'quickadd',
  'applyassettemplate',
] as const;

/** An asset's chart with all that edits it: the list, the floating menu, the bar of a selection, and their windows. */
export function AssetChart({
  asset,
  header,
  onAssetUpdate,
  applyTemplateClicked,
  ...selecting
}: AssetChartProps) {
  // Callers must pass an asset that has its assetID, although the type lets it be absent; the list
  // and the windows are all built on it.
  const assetID = asset.assetID!;
  const { enabled: isSelecting, selectedComponents } = selecting.multiselectComponentFlow;
  const [opened, setOpened] = useState<Opened | null>(null);
  // The component added last, which the list is told to scroll to.
  const [addedID, setAddedID] = useState<string | null>(null);
  const [change] = useChartChange();
  const close = () => setOpened(null);
  const endSelection = () => selecting.setMultiselectComponentFlow(NO_SELECTION);

  const [applyTemplates, isApplying] = useApplyTemplates();
  const {
    anchor,
    open: openMenu,
    menu,
  } = useAnchoredMenu(PMChartMobileFloatingButtonMenu, ({ id }) => {
    // Looking the id up in MENU_KINDS also narrows it to a kind that setOpened accepts. An id that
    // isn't listed does nothing.
    const kind = MENU_KINDS.find((known) => known === id);
    // A caller with its own way of applying templates takes over here, and the chart's picker
    // stays closed.
    if (kind === 'applyassettemplate' && applyTemplateClicked) applyTemplateClicked();
    else if (kind) setOpened({ kind });
  });

  // The editor stays open until the name is stored.
  const [saveSection] = useAction('AssetChart.saveSection', async (name: string, section?: ChartSection) => {
    if (section) await updateAssetSectionData({ name }, section.id);
    else {
      // The selected components go along, because this window is also reached from the section
      // picker while a selection is active. The selection ends after the write, so a failed one
      // leaves it in place for another try.
      await createAssetSection(name, assetID, selectedComponents);
      endSelection();
    }
    close();
  });

  const windowOf = (shown: Opened) => {
    switch (shown.kind) {
      case 'editasset':
        return (
          <CreateNewAsset
            assetID={assetID}
            onCancel={close}
            onSave={(saved) => {
              close();
              onAssetUpdate?.(saved);
            }}
          />
        );
      // The section is set when the list opened this window from one of its sections, and absent
      // when the menu did.
      case 'addcomponent':
        return (
          <CreateEditComponentScreen
            assetID={assetID}
            assetSectionData={shown.section}
            onModalCancel={close}
            onSavePressed={({ componentID }) => {
              close();
              // Just a new component sets this. Saving an edited one closes the window and leaves
              // the scroll target alone.
              setAddedID(componentID);
            }}
          />
        );
      case 'editcomponent':
        return (
          <CreateEditComponentScreen
            assetID={assetID}
            componentID={shown.componentID}
            onModalCancel={close}
            onSavePressed={close}
          />
        );
      case 'addsection':
        return (
          <AddAssetSectionScreen
            section={shown.section}
            onSave={(name) => saveSection(name, shown.section)}
            onCancel={close}
          />
        );
      case 'changesection':
        return (
          <SectionPicker
            owner={{ assetID }}
            onNewSection={() => setOpened({ kind: 'addsection' })}
            onClose={close}
            onChosen={(section) => {
              // Without a section nothing is moved and the selection stays. With one, the
              // selection ends once the update has succeeded.
              if (section)
                change(() =>
                  updateAssetSectionForSelectedComponents(selectedComponents, section.id).then(endSelection),
                );
            }}
          />
        );
      case 'copyto':
        return <CopyAssetPMScreen asset={asset} onModalCancel={close} />;
      case 'quickadd':
        return (
          <QuickAddComponentsScreen
            assetID={assetID}
            assetSectionID={shown.section?.id}
            onModalCancel={close}
          />
        );
      case 'applyassettemplate':
        return (
          <RenderModalView onBackPressed={close}>
            <PMProgramTemplatePickerScreen
              assetID={assetID}
              multiselect={false}
              onCancel={close}
              applySelectedTemplates={([program]) => {
                // The picker closes before the work starts, and SaveModal shows the progress
                // instead. As multiselect is off, the first program is the one applied; an empty
                // choice applies nothing.
                close();
                if (program) applyTemplates([{ assetID, programID: program.programID }]);
              }}
            />
          </RenderModalView>
        );
    }
  };

  return (
    <View style={globalSS.flex1}>
      <ChartList
        {...selecting}
        owner={{ assetID }}
        header={header}
        scrollToComponentID={addedID}
        onComponentEditPressed={(componentID) => setOpened({ kind: 'editcomponent', componentID })}
        addEditAssetSection={(section) => setOpened({ kind: 'addsection', section })}
        assetActions={{
          quickAddPressed: (section) => setOpened({ kind: 'quickadd', section }),
          onComponentAddPressed: (section) => setOpened({ kind: 'addcomponent', section }),
        }}
      />
      {selectedComponents.length > 0 ? (
        <SelectionBar
          onDelete={() => {
            // Ending the selection first is possible because selectedComponents still holds the
            // list of this render, so the delete gets the same components although the bar is
            // already told to go.
            endSelection();
            change(() => deleteSelectedComponents(selectedComponents));
          }}
          onChangeSection={() => setOpened({ kind: 'changesection' })}
        />
      ) : null}
      <View ref={anchor} collapsable={false} />
      {isSelecting ? null : <FloatingButton buttonType={Images.DOTS_VERTICAL} buttonPressed={openMenu} />}
      {menu}
      {opened ? windowOf(opened) : null}
      <SaveModal saving={isApplying} />
    </View>
  );
}
