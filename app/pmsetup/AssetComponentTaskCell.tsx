/*
 * Draws one asset as a card that, when unfolded, reads its tasks and lists them under their asset
 * sections. The kind of card decides the query: by route, or by a given list of task IDs. The
 * views read are stripped of repeats, grouped by section and drawn as rows, and each row's menu
 * hands its task back to the owner of the list. Whether the card is unfolded is also the owner's
 * to keep.
 */
import { Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { PMSetupAssetComponentTaskEditMenu } from '@/app/constants/menus';
import { useRead } from '@/app/kit/hooks/useRead';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { groupBy } from '@/app/kit/lists/groupBy';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { MapBase } from '@/app/kit/lists/MapBase';
import { memoRow } from '@/app/kit/lists/memoRow';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { shownNumber } from '@/app/strings/decimalMark';
import { translator } from '@/app/strings/translator';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetLabel } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import type { ComponentTaskView } from '@/KorvaneLib/Database/tables/pm/componentTaskViewQueries';
import { COMPONENT_TASK_VIEW_TABLES } from '@/KorvaneLib/Database/tables/pm/componentTaskViewQueries';
import { AssetPicture, rowStyles, SetupRow, taskCountText } from './rows';

/** An asset with its tasks on a route, or with some of those that are on none. They are read when the card unfolds. */
export type AssetCard = AssetLabel & { key: string; taskCount: number } & (
    { routeID: string } | { componentTaskIDs: readonly string[] }
  );

interface TaskActions {
  onEditTask: (task: ComponentTaskView) => void;
  onChangeRoute: (task: ComponentTaskView) => void;
}

/**
 * A task on a route is known by its link to that route, and one on no route by its own ID. With
 * link r7 and task t3 the key is r7; without a link it is t3. The key serves both to drop repeats
 * and to tell rows apart, so two links of one task stay two rows.
 */
const keyOfTask = (task: ComponentTaskView) => task.componentTaskRouteID ?? task.componentTaskID;

/**
 * The test looks for the property and not its value, so a card with routeID set to undefined would
 * still take the route query. Repeats go before the grouping by section: an asset in two groups
 * with three tasks gives six views, of which three are kept, the first of each key.
 */
async function readSections(card: AssetCard) {
  const views = await ('routeID' in card
    ? tables.ComponentTasks.getComponentTaskViewsByRoute(card.routeID, card.assetID)
    : tables.ComponentTasks.getComponentTaskViewsUnscheduledByComponentTasks(card.componentTaskIDs));
  // A task comes once for each group of its asset.
  const tasks = groupBy(views, keyOfTask).map(({ data: [task] }) => task);
  return groupBy(tasks, (task) => task.assetSectionID);
}

/**
 * Only the edit item is matched by name. Any other menu item ends in onChangeRoute, so a third
 * entry in the menu needs its own branch here. Without a volume, or with a volume of 0, the whole
 * grey line is left out, product name included. A missing unit is filtered before joining, so 2
 * with no unit and the product Oil reads "2 Oil" with a single space.
 */
function TaskRow({ task, onEditTask, onChangeRoute }: TaskActions & { task: ComponentTaskView }) {
  const { taskTypeDescription, applicationTypeName, volumePerPoint, unitOfMeasureAbbreviation, productName } =
    task;
  return (
    <Row style={styles.task}>
      <View style={globalSS.flex1}>
        <Text style={globalSS.fs2point5}>
          <Text style={globalSS.fw_bold}>{taskTypeDescription} </Text>
          {applicationTypeName}
        </Text>
        {volumePerPoint ? (
          <Text style={rowStyles.grey}>
            {[shownNumber(volumePerPoint), unitOfMeasureAbbreviation, productName].filter(Boolean).join(' ')}
          </Text>
        ) : null}
      </View>
      <MenuButtonIcon
        iconName={Images.DOTS_VERTICAL}
        accessibilityLabel={[taskTypeDescription, applicationTypeName, translator('spoken.menu')].join(' ')}
        menuList={PMSetupAssetComponentTaskEditMenu}
        menuItemPressed={({ name }) =>
          name === 'scenes.pmsetup.assetgroupnewroute.edittask' ? onEditTask(task) : onChangeRoute(task)
        }
      />
    </Row>
  );
}

/**
 * Mounted only while the card is unfolded, so folding drops what was read and unfolding reads it
 * again.
 */
function TaskSections({ card, ...actions }: TaskActions & { card: AssetCard }) {
  const changes = useChanges('ComponentTasks', ...COMPONENT_TASK_VIEW_TABLES);
  // Both the card and the change marker are dependencies. A card rebuilt by its screen is read
  // again even when its key is the same, which keeps the rows in step with a new list of task IDs.
  const { value: sections, error, again } = useRead(() => readSections(card), [card, changes]);
  // The error is looked at before the value, so a failed read shows its retry whatever sections
  // holds.
  if (error) return <ReadFailure again={again} />;
  if (!sections) return <ListActivityIndicator />;
  // All tasks of a group share one assetSectionID, so the first can speak for the heading. Tasks
  // whose section has no name are still listed, just without a heading.
  return sections.map(({ key, data: tasks }) => (
    <Fragment key={key}>
      <Divider />
      {tasks[0].assetSectionName ? (
        <Text style={[rowStyles.grey, globalSS.uppercase, styles.section]}>{tasks[0].assetSectionName}</Text>
      ) : null}
      <MapBase
        data={tasks}
        keyExtractor={keyOfTask}
        renderItem={({ item }) => <TaskRow task={item} {...actions} />}
        ItemSeparatorComponent={Divider}
      />
    </Fragment>
  ));
}

interface AssetComponentTaskCellProps extends TaskActions {
  card: AssetCard;
  isExpanded: boolean;
  onToggle: () => void;
}

/**
 * The unfolded state comes in as a prop, so it outlives this row when the list unmounts it.
 */
export const AssetComponentTaskCell = memoRow(
  ({ card, isExpanded, onToggle, ...actions }: AssetComponentTaskCellProps) => (
    <View style={styles.card}>
      <SetupRow
        left={<AssetPicture asset={card} />}
        title={assetTitle(card)}
        subtitle={taskCountText(card.taskCount)}
        isExpanded={isExpanded}
        onPress={onToggle}
      />
      {isExpanded ? <TaskSections card={card} {...actions} /> : null}
    </View>
  ),
);

/**
 * The hidden overflow clips the header row and the task rows to the card's rounded corners.
 */
const styles = StyleSheet.create({
  card: {
    ...globalSS.bg_color_primary,
    marginHorizontal: 16,
    marginTop: 8,
    borderRadius: 8,
    overflow: 'hidden',
  },
  section: { paddingHorizontal: 16, paddingTop: 8 },
  task: { paddingLeft: 32, paddingRight: 4, paddingVertical: 4 },
});
