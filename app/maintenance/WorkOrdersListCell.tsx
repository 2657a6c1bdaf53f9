/*
 * Draws one work order as a row: its name and number above, and below either the day it was
 * completed or what is still open. Open work shows when it is due, the estimated hours left, the
 * share of tasks done and the people responsible. All of this comes from the item that the list
 * has read, except for the people, whom the row reads itself if the item doesn't bring them. The
 * row keeps no state of its own: presses hand the item back to the list, which also says whether
 * it is marked.
 */
import { StyleSheet, Text, View } from 'react-native';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { Images } from '@/app/constants/images';
import { numberText } from '@/app/constants/numberText';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { Row } from '@/app/kit/layouts/boxes';
import { memoRow } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import type { AssetReading } from '@/app/widgets/due/generateReadingString';
import { getDueOnTypeString } from '@/app/widgets/due/getDueOnTypeString';
import { DRICircle, type ResponsiblePerson } from '@/app/widgets/people/DRICircle';
import { driAddlStyles } from '@/app/widgets/tasks/statusStyles';
import { tables } from '@/KorvaneLib/Database/registry';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { PercentDoneBar } from './PercentDoneBar';

/** What the lists read of a work order. */
export type ListedWorkOrder = WorkOrderRow & {
  workOrderID: string;
  totalTasks: number;
  /**
   * Divided by `totalTasks` for the progress bar, which is capped at 100 percent.
   */
  completedTasks: number;
  /** When its last task was completed; null while one is open. */
  completed: string | null;
  /** JSON text of a list of {time, isCompleted}. */
  timeRemaining: string | null;
  /**
   * Goes into the due text together with the board's frequency, `nextDue` and `dueAt`.
   */
  woAssetData: AssetReading | null;
  /** JSON text of a list of {id, name}. Lists that don't read them leave it to the cell. */
  dris?: string | null;
};

/**
 * The type parameter lets a list get its own, richer row type back in the handlers. With neither
 * handler the row is disabled.
 */
interface WorkOrdersListCellProps<Item extends ListedWorkOrder> {
  item: Item;
  onPress?: (item: Item) => void;
  onLongPress?: (item: Item) => void;
  /** Of the board: by it the work falls due. */
  frequencyID?: string | null;
  /**
   * Also turns the role of the whole row from button to checkbox, so the mark is read out with it.
   */
  showCheckBox?: boolean;
  /**
   * Has an effect only together with `showCheckBox`; left undefined it counts as not marked.
   */
  isItemSelected?: boolean;
}

/** The hours that the open tasks are estimated to take, from the JSON text of a list's row. */
function hoursRemaining(timeRemaining: string | null): number {
  // Null and empty text both count as no tasks.
  const tasks = JSON.parse(timeRemaining || '[]') as { time: number; isCompleted?: string | null }[];
  // A task with any text in `isCompleted` is left out of the sum, which is in minutes.
  const minutes = tasks.filter(({ isCompleted }) => !isCompleted).reduce((sum, { time }) => sum + time, 0);
  // Dividing by 6 gives tenths of an hour, rounded and then brought back to hours: open tasks of
  // 90 and 45 minutes make 135, then 22.5, then 23, then 2.3 hours. Less than 3 minutes ends as 0,
  // and the row then shows no hours at all.
  return Math.round(minutes / 6) / 10;
}

/**
 * Shared by both sources of people, so a row looks the same whether its list brought them or not.
 */
const People = ({ people }: { people: readonly ResponsiblePerson[] }) => (
  <DRICircle dri={people} count={3} addlStyles={driAddlStyles} />
);

/**
 * Costs a query for each row that draws it, which is why a list can bring `dris` along. It reads
 * again when the list hands over a new item object, and shows nobody until the first answer.
 */
function PeopleOf({ workOrder }: { workOrder: ListedWorkOrder }) {
  const { value = [] } = useRead(
    () => tables.WorkOrders.getDirectlyResponsibleIndividualsByWorkOrder(workOrder.workOrderID),
    [workOrder],
  );
  return <People people={value} />;
}

function OpenWork({
  item,
  frequencyID,
}: Pick<WorkOrdersListCellProps<ListedWorkOrder>, 'item' | 'frequencyID'>) {
  // Only a missing or empty `dris` leads to a query. The text of a list whose entries have no id
  // is parsed, filtered down to nobody and left at that.
  const { woAssetData, nextDue, dueAt, timeRemaining, completedTasks, totalTasks, dris } = item;
  // One result gives both the text and its colour, so the two always belong together.
  const due = getDueOnTypeString(frequencyID, woAssetData, nextDue, dueAt, translator);
  // The text gets the tenths as `time` and the whole part as `count`: 2.3 hours go in as 2.3 and
  // 2.
  const hours = hoursRemaining(timeRemaining);
  return (
    <>
      <Row spaceBetween style={styles.line}>
        <Text
          {...testProps('Workorder Due')}
          style={[globalSS.fs2point5, globalSS.fw_bold, { color: due.badgebackgroundColor }]}
        >
          {due.duration}
        </Text>
        {hours > 0 ? (
          <Text {...testProps('hoursRemaining')} style={[styles.info, globalSS.flex_shrink1]}>
            {translator('components.cells.workorderslistcell.hoursremaining', {
              time: hours,
              count: Math.trunc(hours),
            })}
          </Text>
        ) : null}
      </Row>
      <Row spaceBetween style={styles.line}>
        <PercentDoneBar percent={Math.min((completedTasks / totalTasks) * 100, 100)} width="70%" />
        {dris ? (
          <People people={(JSON.parse(dris) as ResponsiblePerson[]).filter(({ id }) => id)} />
        ) : (
          <PeopleOf workOrder={item} />
        )}
      </Row>
    </>
  );
}

const CompletedWork = ({ time }: { time: string }) => (
  <Row style={styles.line}>
    <Icon
      name={Images.CHECK_CIRCLE_OUTLINE}
      size={18}
      color={globalStyles.grayColor}
      accessibilityLabel="checkCircle"
    />
    <Text {...testProps('completed')} style={[styles.info, globalSS.ml4]}>
      {translator('components.cells.workorderslistcell.completed', {
        time: formatDate(time, DATE_TIME_FORMATS.SHORT_DATE),
      })}
    </Text>
  </Row>
);

/**
 * An external number wins over the displayed one; an empty external number falls through just like
 * null.
 */
export const workOrderNumber = ({
  externalID,
  displayID,
}: Pick<ListedWorkOrder, 'externalID' | 'displayID'>): string => numberText(externalID || displayID);

/** A work order in a list. */
export const WorkOrdersListCell = memoRow(function WorkOrdersListCell<Item extends ListedWorkOrder>({
  item,
  onPress,
  onLongPress,
  frequencyID,
  showCheckBox = false,
  isItemSelected = false,
}: WorkOrdersListCellProps<Item>) {
  // A completion time decides the lower half of the row. Completed work mounts no `OpenWork`, so
  // its JSON isn't parsed and its people aren't read.
  const { name, completed } = item;
  // Shown in the row and also given as its accessibility value, since the label of the row holds
  // only the name.
  const number = workOrderNumber(item);
  return (
    <Pressable
      {...testProps(`${name}-workorder`)}
      role={showCheckBox ? 'checkbox' : 'button'}
      aria-checked={showCheckBox ? isItemSelected : undefined}
      accessibilityValue={{ text: number }}
      disabled={!onPress && !onLongPress}
      onPress={onPress && (() => onPress(item))}
      onLongPress={onLongPress && (() => onLongPress(item))}
      style={styles.cell}
    >
      {showCheckBox ? <CheckBox value={isItemSelected} accessibilityLabel={`${name}-CheckBox`} /> : null}
      <View style={globalSS.flex1}>
        <Row spaceBetween>
          <Text
            {...testProps(name)}
            numberOfLines={1}
            style={[globalSS.fs3, globalSS.fw_bold, globalSS.flex_shrink1]}
          >
            {name}
          </Text>
          <Text {...testProps('Task Number')} style={[styles.info, globalSS.ml8]}>
            {number}
          </Text>
        </Row>
        {completed ? <CompletedWork time={completed} /> : <OpenWork item={item} frequencyID={frequencyID} />}
      </View>
      <Icon name={Images.CHEVRON_RIGHT} size={25} color={globalStyles.colorIconSecondary} />
    </Pressable>
  );
});

const styles = StyleSheet.create({
  cell: {
    ...globalSS.bg_color_primary,
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 10,
    paddingLeft: 16,
    paddingRight: 8,
  },
  line: { marginTop: 4 },
  info: { ...globalSS.fs2point5, ...globalSS.color_Gray700 },
});
