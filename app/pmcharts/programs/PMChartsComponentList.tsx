/*
 * Shows a program's details above either its chart or the assets that follow it, and opens the
 * windows that edit them. A single state value says which window is open, so opening one replaces
 * another. The selection of components belongs to the caller and is changed through the setter it
 * passes in. Edits of the chart go through change, which also drives the saving window: it is
 * given the work to do, or is called without any when a form has already stored its result.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { PMChartProgramFloatingButtonMenu } from '@/app/constants/menus';
import { Button } from '@/app/kit/controls/Button';
import { FloatingButton } from '@/app/kit/controls/FloatingButton';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { useAnchoredMenu } from '@/app/kit/menus/useAnchoredMenu';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { ChartList } from '@/app/pmcharts/chart/ChartList';
import type { ChartSection } from '@/app/pmcharts/chart/chartRows';
import {
  createProgramSection,
  deleteProgramComponentsData,
  updateProgramSectionForSelectedComponents,
  updateProgramSectionData,
} from '@/app/pmcharts/chart/operations';
import { NO_SELECTION, SelectionBar, type SelectionProps } from '@/app/pmcharts/chart/selection';
import { useChartChange } from '@/app/pmcharts/chart/useChartChange';
import { AddProgramAssetSectionScreen, SectionPicker } from '@/app/pmcharts/editors/sections';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProgramRow } from '@/KorvaneLib/Database/tables/pm/ProgramsTable';
import { AssociateAssetsScreen } from './AssociateAssetsScreen';
import { CreateEditProgramComponentScreen } from './CreateEditProgramComponentScreen';
import { CreateEditTemplateScreen } from './CreateEditTemplateScreen';
import { ProgramDetailsCard } from './ProgramDetailsCard';

/**
 * Says which window is open and on what. A section or component kind without its target means a
 * new one.
 */
type Opened =
  | { kind: 'template' | 'changeSection' }
  | { kind: 'section'; section?: ChartSection }
  | { kind: 'component'; componentID?: string };

/** A program's card, and its chart or its assets. Every change of the chart is applied to those assets. */
export function PMChartsComponentList({ template, ...selecting }: SelectionProps & { template: ProgramRow }) {
  const programID = template.programID!;
  // The selection comes from the props, so it can outlast the windows opened here.
  const { enabled: isSelecting, selectedComponents } = selecting.multiselectComponentFlow;
  const setFlow = selecting.setMultiselectComponentFlow;
  const [showsAssets, setShowsAssets] = useState(false);
  const [opened, setOpened] = useState<Opened | null>(null);
  const close = () => setOpened(null);
  // The hook is given the program's id, as changes of its chart have to reach the assets that
  // follow it.
  const [change, isApplying] = useChartChange(programID);
  // Read again when assets or their links to programs change, so the number in the header follows
  // what is done in the asset list. Until there is a result the header shows 0.
  const { value: counts } = useRead(
    () => tables.ProgramAssets.getProgramAssetCountByProgram(programID),
    [programID, useChanges('ProgramAssets', 'Asset')],
  );
  // Only the add section entry is matched by name; any other entry of the menu opens a new
  // component.
  const {
    anchor,
    open: openMenu,
    menu,
  } = useAnchoredMenu(PMChartProgramFloatingButtonMenu, ({ name }) =>
    setOpened({ kind: name === 'scenes.pmcharts.addsection' ? 'section' : 'component' }),
  );

  // The form stays open until the section is stored.
  const [saveSection] = useAction(
    'PMChartsComponentList.saveSection',
    async (name: string, number?: string, section?: ChartSection) => {
      // An empty number is left out of the update, which then carries the name alone.
      if (section) await updateProgramSectionData({ name, ...(number && { number }) }, section.id);
      else {
        // The selected components are handed to the new section. This is how the picker's new
        // section path ends: with three components selected, all three go along, and the selection
        // is then emptied while selecting itself stays on or off as it was.
        await createProgramSection(name, number, programID, selectedComponents);
        setFlow({ enabled: isSelecting, selectedComponents: [] });
      }
      // Reached only when the section has been stored. A failure above skips both calls, so the
      // form stays open with what was typed.
      close();
      // No work is passed, because the section is already stored and only the assets still have to
      // follow.
      change();
    },
  );

  const windowOf = (shown: Opened) => {
    switch (shown.kind) {
      case 'template':
        return (
          <CreateEditTemplateScreen
            program={template}
            onModalCancel={close}
            onSavePressed={() => {
              // A change of the program's own fields doesn't call change, since they aren't
              // carried to its assets. The selection is dropped and the view goes back to the
              // chart.
              close();
              setFlow(NO_SELECTION);
              setShowsAssets(false);
            }}
          />
        );
      // The section from the state goes back into saveSection, which uses it to choose between
      // updating and creating.
      case 'section':
        return (
          <AddProgramAssetSectionScreen
            section={shown.section}
            onSave={(name, number) => saveSection(name, number, shown.section)}
            onCancel={close}
          />
        );
      // Nothing happens when the picker returns no section. The selection is cleared only after
      // the update succeeds, so a failed move leaves the components selected for another try.
      // Asking for a new section swaps this window for the section form and keeps the selection
      // for it.
      case 'changeSection':
        return (
          <SectionPicker
            owner={{ programID }}
            onChosen={(section) =>
              section &&
              change(() =>
                updateProgramSectionForSelectedComponents(selectedComponents, section.id).then(() =>
                  setFlow(NO_SELECTION),
                ),
              )
            }
            onNewSection={() => setOpened({ kind: 'section' })}
            onClose={close}
          />
        );
      case 'component':
        return (
          <CreateEditProgramComponentScreen
            programID={programID}
            componentID={shown.componentID}
            onModalCancel={close}
            onSavePressed={() => {
              // The component is already stored when this runs, so the window can close before the
              // change is applied to the assets.
              close();
              change();
            }}
          />
        );
    }
  };

  // Built once for both views, as the chart and the asset list each scroll it along with their
  // rows.
  const header = (
    <>
      <ProgramDetailsCard programDetails={template} onEditClicked={() => setOpened({ kind: 'template' })} />
      <Divider />
      <Row spaceBetween style={globalSS.pl16}>
        <Text style={[globalSS.fs3, globalSS.flex_shrink1]}>
          {translator('scenes.pmcharts.template.associatedassets', {
            associatedAssetCount: counts?.[0]?.count ?? 0,
          })}
        </Text>
        <Button
          text={translator(showsAssets ? 'global.done' : 'global.edit')}
          showCardStyle={false}
          onPress={() => setShowsAssets(!showsAssets)}
        />
      </Row>
    </>
  );

  // The floating button is hidden while components are being selected or the assets are shown, so
  // its menu can't be opened then. The empty view is what the menu is anchored to, and it must not
  // be collapsed or there would be nothing to measure.
  return (
    <View style={globalSS.flex1}>
      {showsAssets ? (
        <AssociateAssetsScreen programID={programID} header={header} />
      ) : (
        <ChartList
          {...selecting}
          owner={{ programID }}
          header={header}
          onComponentEditPressed={(componentID) => setOpened({ kind: 'component', componentID })}
          addEditAssetSection={(section) => setOpened({ kind: 'section', section })}
        />
      )}
      {selectedComponents.length > 0 ? (
        <SelectionBar
          onDelete={() => {
            // The selection is cleared first, which also removes the bar. The deletion still gets
            // the full list, because selectedComponents is the value from this render and isn't
            // altered by the setter.
            setFlow(NO_SELECTION);
            change(() => deleteProgramComponentsData(selectedComponents));
          }}
          onChangeSection={() => setOpened({ kind: 'changeSection' })}
        />
      ) : null}
      <View ref={anchor} collapsable={false} />
      {isSelecting || showsAssets ? null : (
        <FloatingButton buttonType={Images.DOTS_VERTICAL} buttonPressed={openMenu} />
      )}
      {menu}
      {opened ? windowOf(opened) : null}
      <SaveModal saving={isApplying} />
    </View>
  );
}
