/*
 * Shows tasks that its parent has read, first narrowed by the search text and then either sorted
 * into a flat list or grouped by asset. Search text and filters belong to the parent: this view
 * passes changes up and gets the results back as props. It keeps just one state of its own, which
 * of its two windows is open. A scanned code ends up as an ordinary filter change, so it takes the
 * same way as one made in the filter window.
 */
import { type ReactElement, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { attempt } from '@/app/kit/hooks/useAction';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { ShownFilters } from '@/app/maintenance/filters/ShownFilters';
import { TaskListFilters } from '@/app/maintenance/filters/TaskListFilters';
import { WOTaskListFilterLabelsComponent } from '@/app/maintenance/filters/WOTaskListFilterLabelsComponent';
import { type ScannedCode, Scanner } from '@/app/scanning/Scanner';
import { translator } from '@/app/strings/translator';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { groupByAsset, searchTasks, sortByCompleted } from './taskOrder';
import { TaskSectionHeader } from './TaskSectionHeader';

interface TaskListViewProps {
  /** Undefined until they are read. */
  tasks: readonly TaskView[] | undefined;
  isGrouped: boolean;
  searchText: string;
  filters: ShownFilters;
  /**
   * `above` is the task before this one in the same asset section. It is undefined for the first
   * of a section and throughout the flat list.
   */
  renderRow: (task: TaskView, above: TaskView | undefined) => ReactElement;
  onSearch: (text: string) => void;
  onFilters: (filters: ShownFilters) => void;
  onResetFilters: () => void;
  /** Where the company lets the tasks of an asset be completed at once. */
  onCompleteAsset?: (tasks: readonly TaskView[]) => void;
}

/** The tasks of a work order under their search and filters, flat or by asset. */
export function TaskListView(props: TaskListViewProps) {
  const { tasks, isGrouped, searchText, filters, renderRow, onFilters, onCompleteAsset } = props;
  // One value for both windows, so the filters and the scanner can't be open together.
  const [shown, show] = useState<'filters' | 'scanner' | null>(null);
  const close = () => show(null);
  // Both layouts start from this result. It is kept until the tasks or the text change, so opening
  // a window doesn't search again.
  const found = useMemo(() => searchTasks(tasks ?? [], searchText), [tasks, searchText]);
  // Only the layout in use is computed; the other one stays an empty array.
  const rows = useMemo(() => (isGrouped ? [] : sortByCompleted(found)), [found, isGrouped]);
  const sections = useMemo(() => (isGrouped ? groupByAsset(found) : []), [found, isGrouped]);
  const refreshControl = usePullToRefresh([tables.Tasks, tables.File]);

  // Narrows the list to the scanned asset. A string, an empty result, a code without an `entityID`
  // and an ID that finds no asset all end in the same alert. A failed read isn't caught here: the
  // scanner's handler runs this within `attempt`.
  const filterByCode = async (result: readonly ScannedCode[] | string) => {
    // Before the read, so the scanner doesn't stay open while the asset is looked up.
    close();
    // Of several codes the first one counts.
    const entityID = typeof result === 'string' ? null : result[0]?.entityID;
    const asset = entityID ? await tables.Asset.getEntity(entityID) : null;
    // Replaces any assets chosen before and clears the sections, while the other filters stay.
    if (asset) onFilters({ ...filters, assets: [asset.assetID!], assetSections: [] });
    else
      showAutoDismissAlert(
        translator('utils.alerts.title.qrscan'),
        translator('utils.alerts.messages.qrscannoassetassociation'),
      );
  };
  // What both kinds of list share. While `tasks` is undefined the empty list shows the activity
  // indicator, and once they are read the text for no results. `as const` keeps `'on-drag'` a
  // literal type, which a plain string would not satisfy.
  const list = {
    ...testProps('Task List'),
    keyExtractor: ({ taskID }: TaskView) => taskID!,
    ItemSeparatorComponent: Divider,
    ListEmptyComponent: tasks ? ListEmptyComponent : ListActivityIndicator,
    keyboardDismissMode: 'on-drag',
    contentContainerStyle: styles.rows,
  } as const;
  // Each list has the search text as its key, so a new text mounts it afresh and it starts at the
  // top instead of at the old scroll position. The label row gets the filters with `dueDate` set
  // to null, the filter window gets them whole.
  return (
    <>
      <WOTaskListFilterLabelsComponent
        filters={{ ...filters, dueDate: null }}
        frequencyID={FrequencyIDs.FrequencyDays}
        searchInitialText={searchText}
        searchOnTextChangedEvent={props.onSearch}
        accessibilityLabel="Task Filter"
        onScanClicked={() => show('scanner')}
        showAllFilters={() => show('filters')}
      />
      {isGrouped ? (
        <SectionListBase
          key={searchText}
          {...list}
          sections={sections}
          stickySectionHeadersEnabled
          renderSectionHeader={({ section: { title, assetGroupDescription, data } }) => (
            <TaskSectionHeader
              title={title}
              caption={assetGroupDescription}
              onComplete={onCompleteAsset && (() => onCompleteAsset(data))}
            />
          )}
          renderItem={({ item, index, section }) => renderRow(item, section.data[index - 1])}
        />
      ) : (
        <FlatListBase
          key={searchText}
          {...list}
          data={rows}
          renderItem={({ item }) => renderRow(item, undefined)}
          refreshControl={refreshControl}
        />
      )}
      {shown === 'filters' ? (
        <RenderModalView onBackPressed={close}>
          <TaskListFilters
            filters={filters}
            taskCount={tasks?.length ?? 0}
            onFilterUpdated={onFilters}
            onResetFilterPressed={props.onResetFilters}
            onModalCancel={close}
          />
        </RenderModalView>
      ) : null}
      {shown === 'scanner' ? (
        <RenderModalView name={translator('utils.alerts.title.qrscan')} onBackPressed={close}>
          <Scanner
            onNewAssociation
            allowLinking={false}
            onScanSuccess={(result) =>
              void attempt('TasksList.scan', () => filterByCode(result), tellReadFailure)
            }
            onScanCancel={close}
          />
        </RenderModalView>
      ) : null}
    </>
  );
}

// Room for the floating button under the last row.
const styles = StyleSheet.create({ rows: { paddingBottom: 96 } });
