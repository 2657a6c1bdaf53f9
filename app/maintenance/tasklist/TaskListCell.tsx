/*
 * Draws one task as a row: an optional check box and picture, the texts of the stored layout, a
 * status line and a mark at the end. The row is one pressable, and the button for the forms is
 * laid over it as a sibling, so that a press on it doesn't count as a press on the row. Whether
 * the task is done decides if the status line tells of its completion or of its due date and
 * estimate.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images, ImageSizes } from '@/app/constants/images';
import { BoardStatuses } from '@/app/constants/seededIDs';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { hoursText, minutesText } from '@/app/kit/dates/durations';
import { Row } from '@/app/kit/layouts/boxes';
import { memoRow } from '@/app/kit/lists/memoRow';
import { TextBadge, type TextBadgeStyles } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { FileView } from '@/app/widgets/attachments/FileView';
import { generateDurationString } from '@/app/widgets/due/generateDurationString';
import { completionLine } from '@/app/widgets/tasks/completionLine';
import { getTaskCellDataAsView } from '@/app/widgets/tasks/getTaskCellDataAsView';
import { statusAddlStyles, taskStatusColor } from '@/app/widgets/tasks/statusStyles';
import type { TaskForm } from '@/KorvaneLib/Database/tables/maintenance/taskForms';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { wordsOf } from '@/platform/wordsOf';
import { TaskFormsButton } from './TaskFormsButton';

interface TaskListCellProps {
  item: TaskView;
  /** Without them the row is a picture. */
  onPress?: (task: TaskView) => void;
  /**
   * Either handler alone keeps the row enabled, since it is disabled when both are absent.
   */
  onLongPress?: (task: TaskView) => void;
  /**
   * Without it the icon for the forms still shows their state, but can't be pressed.
   */
  onShowFormPressed?: (form: TaskForm, task: TaskView) => void;
  /**
   * Always tints the row. With `showCheckBox` it also ticks the box, otherwise it puts a check in
   * place of the chevron.
   */
  isItemSelected?: boolean;
  showCheckBox?: boolean;
  showChevronRight?: boolean;
  showFormIcon?: boolean;
  renderDurationBadge?: boolean;
  showAssetName?: boolean;
}

/**
 * A column without a colour of its own keeps the shared styles as they are. The coloured ones are
 * built as new objects, because changing `statusAddlStyles` would recolour every other badge.
 */
function badgeStyles(boardStatusID: string | null): TextBadgeStyles {
  const colors: Record<string, string> = {
    [BoardStatuses.COMPLETE]: taskStatusColor.completed,
    [BoardStatuses.IN_PROGRESS]: taskStatusColor.inProgress,
  };
  const backgroundColor = colors[boardStatusID ?? ''];
  const { badge, text } = statusAddlStyles;
  return backgroundColor
    ? { badge: { ...badge, backgroundColor }, text: { ...text, color: globalStyles.colorWhite } }
    : statusAddlStyles;
}

/** A completed task may stand in a column that isn't on the device. */
const isDone = ({ completedOn, boardStatusID }: TaskView): boolean =>
  Boolean(completedOn) || boardStatusID === BoardStatuses.COMPLETE;

/** When it was done and how long that took, or how long it should take. */
function timeLines(task: TaskView): string[] {
  const { completedOn, actualTaskDurationMinutes: worked, timeRemaining: estimate } = task;
  // A done task gives up to two lines. With `completedOn` set and 90 minutes worked there are
  // both; done by its column alone and with no time worked, there are none.
  if (isDone(task)) {
    return [
      ...(completedOn ? [completionLine(task)] : []),
      ...(worked && worked > 0 ? [hoursText(worked, 2)] : []),
    ];
  }
  // An estimate of zero is left out just like an absent one.
  if (!estimate) return [];
  // The flag selects how the same number is formatted, as minutes or as hours.
  return [task.isWorkedDurationMinutes ? minutesText(estimate) : hoursText(estimate, 2)];
}

function StatusLine({ task, showsDue }: { task: TaskView; showsDue: boolean }) {
  const { status, boardStatusID } = task;
  // The empty object leaves `due.duration` undefined, so a done task shows no due text even where
  // the list asks for it.
  const due = showsDue && !isDone(task) ? generateDurationString(task.duration, translator) : {};
  return (
    <Row style={globalSS.mt4}>
      {status ? (
        <View style={globalSS.flex_shrink1}>
          <TextBadge text={status} accessibilityLabel={status} addlStyles={badgeStyles(boardStatusID)} />
        </View>
      ) : null}
      {due.duration ? (
        <Text
          {...testProps('Task Due Days')}
          style={[globalSS.fs2point5, globalSS.fw_bold, globalSS.ml4, { color: due.badgebackgroundColor }]}
        >
          {due.duration}
        </Text>
      ) : null}
      <Text style={styles.time}>{timeLines(task).join('\n')}</Text>
    </Row>
  );
}

/** A task in a list, with the texts that the company's layout names. */
export const TaskListCell = memoRow(function TaskListCell({
  item,
  onPress,
  onLongPress,
  onShowFormPressed,
  isItemSelected = false,
  showCheckBox = false,
  showChevronRight = true,
  showFormIcon = true,
  renderDurationBadge = true,
  showAssetName = true,
}: TaskListCellProps) {
  // Read from the store in each row, so a changed layout redraws the rows without a new prop.
  const layout = useAppSelector((state) => state.taskCellLayout);
  // Also decides whether the texts give up room at their right, so a row without forms uses the
  // full width.
  const hasForms = showFormIcon && item.requiredForms.length + item.optionalForms.length > 0;
  // The check mark takes precedence over the chevron. With a check box the box already shows the
  // selection, so the chevron stays if it is wanted; otherwise the end is empty but keeps its
  // width.
  const endMark =
    isItemSelected && !showCheckBox ? (
      <Icon name="check" color={globalStyles.colorAction} accessibilityLabel="Check Icon" />
    ) : showChevronRight ? (
      <Icon name={Images.CHEVRON_RIGHT} size={25} color={globalStyles.colorIconSecondary} />
    ) : null;
  // The forms have a button of their own: it lies over the row, in room that the row leaves it.
  return (
    <View style={isItemSelected ? styles.selected : globalSS.bg_color_primary}>
      <Pressable
        {...testProps('taskcell')}
        role={showCheckBox ? 'checkbox' : 'button'}
        aria-checked={showCheckBox ? isItemSelected : undefined}
        accessibilityValue={{
          text: [wordsOf(item.description ?? ''), item.status].filter(Boolean).join(', '),
        }}
        disabled={!onPress && !onLongPress}
        onPress={onPress && (() => onPress(item))}
        onLongPress={onLongPress && (() => onLongPress(item))}
        style={styles.cell}
      >
        {showCheckBox ? <CheckBox value={isItemSelected} /> : null}
        {item.fileID ? (
          <View pointerEvents="none" aria-hidden style={globalSS.mr8}>
            <FileView
              fileID={item.fileID}
              imageSize={ImageSizes.small}
              imageTypeOnly
              readOnly
              resizeMode="contain"
            />
          </View>
        ) : null}
        <View
          testID={`${item.description}-taskcell`}
          style={[globalSS.flex1, hasForms && { marginRight: FORMS_WIDTH }]}
        >
          {getTaskCellDataAsView(layout, item, showAssetName)}
          <StatusLine task={item} showsDue={renderDurationBadge} />
        </View>
        <View style={styles.end}>{endMark}</View>
      </Pressable>
      {hasForms ? (
        <View pointerEvents="box-none" style={styles.forms}>
          <TaskFormsButton
            task={item}
            onChosen={onShowFormPressed && ((form) => onShowFormPressed(form, item))}
          />
        </View>
      ) : null}
    </View>
  );
});

/**
 * The right margin of the texts, which keeps them from running under the icon of 28 with its
 * surroundings.
 */
const FORMS_WIDTH = 48;
/**
 * Used twice: as the width of the end mark and as the distance of the forms from the right edge.
 * They must agree for the button to lie in the gap, which here runs from 33 to 81 from the right.
 */
const END_WIDTH = 33;

/**
 * Must follow `END_WIDTH`, which is read as soon as this runs. The components above may use
 * constants from below because they render after the module has loaded.
 */
const styles = StyleSheet.create({
  cell: { flexDirection: 'row', alignItems: 'center', paddingVertical: 10, paddingLeft: 16 },
  selected: { backgroundColor: globalStyles.colorGray100 },
  end: { width: END_WIDTH },
  forms: { position: 'absolute', top: 0, bottom: 0, right: END_WIDTH, justifyContent: 'center' },
  time: {
    ...globalSS.fs2point5,
    ...globalSS.color_Gray700,
    flex: 1,
    // Beside the long name of a column, too.
    minWidth: '30%',
    marginLeft: 8,
    textAlign: 'right',
  },
});
