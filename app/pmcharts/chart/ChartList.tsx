/*
 * Shows the chart of one asset or program as a flat list and carries out what its cells ask for.
 * The rows are computed from the chart that was read and from the ids of the open sections. Edits
 * go through useChartChange to functions chosen by whether there is a programID; a change in the
 * followed tables then makes the chart be read again, which gives new rows. Selection belongs to
 * the parent, while open sections and the opened window are kept here.
 */
import { type ReactElement, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { useRead } from '@/app/kit/hooks/useRead';
import { Card } from '@/app/kit/layouts/boxes';
import { FlatListBase, type FlatListHandle } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import Korvane from '@/KorvaneLib/server/Korvane';

import { AssetSectionCell } from './AssetSectionCell';
import { QuickAddLink } from './cellParts';
import { CellWindow, type OpenedByCell, type TaskChanges } from './CellWindow';
import {
  type ChartComponent,
  type ChartOwner,
  type ChartRow,
  chartRows,
  type ChartSection,
  type ChartTask,
  placeOf,
  readChartViews,
} from './chartRows';
import { AddTaskCell, ComponentListCell } from './ComponentListCell';
import { ComponentTaskCell } from './ComponentTaskCell';
import { duplicateComponent, duplicateSection } from './duplicate';
import {
  deleteAssetSectionData,
  deleteProgramComponentsData,
  deleteProgramSectionData,
  deleteSelectedComponents,
  unlinkComponent,
  unlinkSection,
  updateComponentTaskData,
  updateProgramComponentTaskData,
} from './operations';
import { type SelectionProps, toggled } from './selection';
import { useChartChange } from './useChartChange';

export interface ChartListProps extends SelectionProps {
  /**
   * If it has a programID, that one decides everywhere which tables are read and changed; the
   * assetID counts only without it.
   */
  owner: ChartOwner;
  /** Scrolls with the chart. */
  header?: ReactElement | null;
  /** The list goes there once the component is in it. */
  scrollToComponentID?: string | null;
  onComponentEditPressed: (id: string) => void;
  addEditAssetSection: (section: ChartSection) => void;
  /** What only an asset's chart offers. */
  assetActions?: {
    /**
     * Called with a section from that section's menu or link, and without one from the link at the
     * foot of the chart.
     */
    quickAddPressed: (section?: ChartSection) => void;
    onComponentAddPressed: (section: ChartSection) => void;
  };
}

/**
 * The chart of an asset or of a program, with the cells of sections, components and tasks. It reads and follows its
 * tables, scrolls by itself, edits tasks, deletes and unlinks, and waits until a program's changes have reached its assets.
 */
export function ChartList(props: ChartListProps) {
  const { owner, header, scrollToComponentID, assetActions, multiselectComponentFlow: selection } = props;
  const { programID } = owner;
  // Undefined until the chart of this very owner has been read.
  const { chart, error, again } = useChart(owner);
  // Ids instead of sections, so that a section stays open when the chart is read again. All
  // sections start closed.
  const [openIDs, setOpenIDs] = useState<readonly string[]>([]);
  const [opened, setOpened] = useState<OpenedByCell | null>(null);
  // The busy flag blocks the screen for a program only, as the modal at the end shows; an asset's
  // changes run without it.
  const [change, busy] = useChartChange(programID);
  // It may have to wait for a download, and a second press would make a second copy.
  const [duplicate, isDuplicating] = useChartChange();

  // Reduced to a boolean because the parent may pass a new assetActions object on each render,
  // which would make the rows be computed again each time.
  const hasQuickAdd = Boolean(assetActions);
  // Besides saving work, this keeps the array the same between renders, and the scrolling effect
  // depends on it.
  const rows = useMemo(
    () => (chart ? chartRows(chart, openIDs, hasQuickAdd) : []),
    [chart, openIDs, hasQuickAdd],
  );
  const list = useScrollTo(rows, scrollToComponentID);

  // Serves product, frequency and deletion alike. Only the id is taken from the task, so the
  // update holds nothing but the fields in changes.
  const changeTask = ({ id }: ChartTask, changes: TaskChanges) =>
    change(() =>
      programID ? updateProgramComponentTaskData(changes, id) : updateComponentTaskData(changes, id),
    );

  // Duplicate, add and quick add are passed only along with assetActions; on a program's chart
  // they are undefined, and the cell drops them from its menu.
  const sectionCell = (section: ChartSection) => {
    const { id } = section;
    const isOpen = openIDs.includes(id);
    return (
      <AssetSectionCell
        assetSection={section}
        isOpen={isOpen}
        isMultiselectComponent={selection.enabled}
        onToggle={() => setOpenIDs(isOpen ? openIDs.filter((other) => other !== id) : [...openIDs, id])}
        onEdit={() => props.addEditAssetSection(section)}
        onDelete={() => change(() => (programID ? deleteProgramSectionData(id) : deleteAssetSectionData(id)))}
        onUnlink={() => change(() => unlinkSection(id))}
        onDuplicate={assetActions && (() => duplicate(() => duplicateSection(section)))}
        onAddComponent={assetActions && (() => assetActions.onComponentAddPressed(section))}
        onQuickAdd={assetActions && (() => assetActions.quickAddPressed(section))}
      />
    );
  };

  // Compared by id, since after another read the same component may be a different object than the
  // one selected.
  const isSelected = (component: ChartComponent) =>
    selection.selectedComponents.some(({ id }) => id === component.id);
  const toggle = (component: ChartComponent) =>
    props.setMultiselectComponentFlow(toggled(selection, component));
  const deleteComponent = (component: ChartComponent) => {
    // Taken out of the selection first. Otherwise the parent would still hold a component that is
    // no longer in the chart, and a later action on the selection would include it.
    if (isSelected(component)) toggle(component);
    change(() =>
      programID ? deleteProgramComponentsData([component]) : deleteSelectedComponents([component]),
    );
  };

  // Pressing the picture opens the gallery, which is offered only with assetActions. A program's
  // components therefore get no handler and show no picture.
  const componentCell = (component: ChartComponent) => (
    <ComponentListCell
      component={component}
      isMultiselectComponent={selection.enabled}
      isSelected={isSelected(component)}
      onSelectComponent={() => toggle(component)}
      onEdit={() => props.onComponentEditPressed(component.id)}
      onDelete={() => deleteComponent(component)}
      onUnlink={() => change(() => unlinkComponent(component.id))}
      onDuplicate={assetActions && (() => duplicate(() => duplicateComponent(component)))}
      onImagePressed={assetActions && (() => setOpened({ kind: 'gallery', component }))}
    />
  );

  // One case for each kind of row. Editing a task and adding one open the same window: the addTask
  // row leaves task out, so the editor receives no task id and makes a new one.
  const cellOf = (row: ChartRow) => {
    switch (row.kind) {
      case 'section':
        return sectionCell(row.section);
      case 'component':
        return componentCell(row.component);
      case 'task':
        return (
          <ComponentTaskCell
            componentTask={row.task}
            isTabletDevice={Korvane.isTabletDevice}
            disabled={selection.enabled}
            onEdit={() => setOpened({ kind: 'task', component: row.component, task: row.task })}
            onDelete={() => changeTask(row.task, { deleted: 1 })}
            onProductPressed={() => setOpened({ kind: 'product', task: row.task })}
            onFrequencyPressed={() => setOpened({ kind: 'frequency', task: row.task })}
          />
        );
      case 'addTask':
        return (
          <AddTaskCell
            disabled={selection.enabled}
            onPress={() => setOpened({ kind: 'task', component: row.component })}
          />
        );
      case 'quickAdd':
        // The optional call is for the type only as far as rows go: chartRows is told through
        // hasQuickAdd whether such links are wanted.
        return <QuickAddLink onPress={() => assetActions?.quickAddPressed(row.section)} />;
    }
  };

  const footer = () => {
    // The error is tested before the missing chart, because after a failed first read both hold,
    // and a spinner would then turn without end.
    if (error) return <ReadFailure again={again} />;
    if (!chart) return <ListActivityIndicator />;
    // Without assetActions there is nothing to add here, so an empty chart gets just the general
    // empty text. With them the quick add link is there in either case.
    if (!assetActions) return rows.length === 0 ? <ListEmptyComponent /> : null;
    return (
      <>
        {rows.length === 0 ? <NoComponents /> : null}
        <QuickAddLink onPress={() => assetActions.quickAddPressed()} />
      </>
    );
  };

  // Selecting a component leaves the rows as they are, so the selection is handed over as
  // extraData to have the lines drawn again.
  return (
    <>
      <FlatListBase
        testID="PM Chart"
        ref={list}
        data={rows}
        extraData={selection}
        keyExtractor={({ key }) => key}
        renderItem={({ item }) => cellOf(item)}
        ListHeaderComponent={header}
        ListFooterComponent={footer()}
        style={globalSS.flex1}
        contentContainerStyle={styles.content}
      />
      {opened ? (
        <CellWindow
          opened={opened}
          programID={programID}
          onChangeTask={changeTask}
          onTaskSaved={() => {
            // The editor has already stored the task. The change is called without any work of its
            // own, so that what follows a change still takes place.
            setOpened(null);
            change();
          }}
          onClose={() => setOpened(null)}
        />
      ) : null}
      <SaveModal saving={isDuplicating || (busy && Boolean(programID))} />
    </>
  );
}

/**
 * Both lists have the same order, sections, components, tasks, and useChart takes them apart by
 * position.
 */
const ASSET_TABLES = ['AssetSections', 'Components', 'ComponentTasks'] as const;
const PROGRAM_TABLES = ['ProgramSections', 'ProgramComponents', 'ProgramComponentTasks'] as const;
/**
 * Followed for assets and programs alike, so an edit in one of these also makes the chart be read
 * again.
 */
const NAMING_TABLES = [
  'ApplicationTypes',
  'TaskTypes',
  'Products',
  'ProductTypes',
  'UnitsOfMeasure',
] as const;

/**
 * Reads the chart and reads it again when a followed table changes. An owner needs a programID or
 * an assetID, as the assetID is taken for granted when there is no programID.
 */
function useChart({ assetID, programID }: ChartOwner) {
  const [sections, components, tasks] = programID ? PROGRAM_TABLES : ASSET_TABLES;
  const changes = useChanges(sections, components, tasks, ...NAMING_TABLES);
  // The result carries the id it was read for. When the owner goes from asset A to B, the value
  // may still be A's for a while; 'A' differs from 'B', so no chart is returned and the list shows
  // its spinner.
  const { value, error, again } = useRead(
    async () => ({
      of: programID ?? assetID,
      chart: await readChartViews(programID ? { programID } : { assetID: assetID! }),
    }),
    [assetID, programID, changes],
  );
  // The rows of the former owner must not be edited as this one's.
  return { chart: value?.of === (programID ?? assetID) ? value?.chart : undefined, error, again };
}

/** Goes to a component once, as soon as the rows have it. */
function useScrollTo(rows: readonly ChartRow[], componentID: string | null | undefined) {
  const list = useRef<FlatListHandle>(null);
  // The id last scrolled to. It is a ref, as remembering it needs no new render.
  const reached = useRef<string | null>(null);
  useEffect(() => {
    if (!componentID || reached.current === componentID) return;
    const index = placeOf(rows, componentID);
    // Not in the rows yet, for instance because they are still being read. Nothing is remembered,
    // so the next rows are tried again.
    if (index < 0) return;
    // Without this each later change of the rows would pull the user back to the component.
    // Another id scrolls again.
    reached.current = componentID;
    list.current?.scrollToIndex({ index, animated: true });
  }, [rows, componentID]);
  return list;
}

const NoComponents = () => (
  <Card style={globalSS.m16}>
    <Text style={[globalSS.fs3, globalSS.text_center, globalSS.color_Gray700]}>
      {translator('scenes.pmcharts.nocomponentcreated')}
    </Text>
  </Card>
);

// The last line scrolls clear of the floating button.
const styles = StyleSheet.create({ content: { paddingBottom: 88 } });
