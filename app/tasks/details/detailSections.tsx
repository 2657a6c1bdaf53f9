/*
 * Holds the read-only sections of the task details screen. SummarySection is the main card and
 * puts together the state of the task, its description, its place, its attributes and the answered
 * custom fields; the other sections show instructions, location and logged time. They take data
 * that has already been read and keep no state, and presses go back to the parent through
 * callbacks. Optional content is mostly left out when its value is missing, so that no empty
 * headings appear.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import dayjs from 'dayjs';
import { Text, View } from 'react-native';

import { hoursText } from '@/app/kit/dates/durations';
import { Card, CardNarrow, Row, Section } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { MapBase } from '@/app/kit/lists/MapBase';
import { RichTextEditor } from '@/app/kit/richtext/RichTextEditor';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf, translator } from '@/app/strings/translator';
import { TaskDetailLabel, TaskDetailRow } from '@/app/tasks/taskRows';
import { TimerEmployeeComponent } from '@/app/widgets/cells/TimerEmployeeComponent';
import { CustomFieldListView } from '@/app/widgets/customfields/CustomFieldListView';
import { generateDurationString } from '@/app/widgets/due/generateDurationString';
import { DRICircle } from '@/app/widgets/people/DRICircle';
import { completionLine } from '@/app/widgets/tasks/completionLine';
import { driAddlStyles, durationAddlStyles } from '@/app/widgets/tasks/statusStyles';
import type { TaskDetails, TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import type { TimerView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';
import { isFormatted, wordsOf } from '@/platform/wordsOf';
import type { TaskDetailsData } from './readTaskDetails';
import { TaskDetailsAssetsSection } from './TaskDetailsAssetsSection';

const text = textsOf('utils.taskdetailformatter');

/**
 * The given colours come after the shared styles and so override them. A text colour that is
 * undefined becomes white, but an undefined background still replaces the one in the shared style.
 */
const badgeStyles = (backgroundColor?: string, color: string = globalStyles.colorWhite) => ({
  badge: { ...durationAddlStyles.badge, alignSelf: 'center', marginRight: 8, backgroundColor } as const,
  text: { ...durationAddlStyles.text, color },
});

/**
 * Gives the badge and the text beside it as a fragment, so the row of the caller lays them out.
 */
function DoneOrDue({ task }: { task: TaskView }) {
  const { completedOn, dueOn, status, actualTaskDurationMinutes: minutes } = task;
  const small = [globalSS.fs2point5, globalSS.color_Gray700];
  // Completion goes first: a finished task shows its status and completion line even if it also
  // has a due date. The worked time is added only when it is above zero.
  if (completedOn) {
    return (
      <>
        {status ? (
          <TextBadge
            text={status}
            accessibilityLabel="Task Completed"
            addlStyles={badgeStyles(globalStyles.colorSuccess)}
          />
        ) : null}
        <View style={globalSS.flex_shrink1}>
          <Text style={small}>{completionLine(task)}</Text>
          {minutes && minutes > 0 ? <Text style={small}>{hoursText(minutes, 1)}</Text> : null}
        </View>
      </>
    );
  }
  // A task that is neither completed nor due shows nothing on this side of the card.
  if (!dueOn) return null;
  // The date below is formatted in UTC, so the device's time zone can't move it: midnight UTC
  // would otherwise show as the day before anywhere west of Greenwich.
  const due = generateDurationString(dueOn, translator);
  return (
    <>
      <TextBadge
        text={due.duration}
        accessibilityLabel="Task Due Days"
        addlStyles={badgeStyles(due.badgebackgroundColor, due.textcolor)}
      />
      <Text style={small}>{dayjs.utc(dueOn).format(translator('global.datetime.compactdate'))}</Text>
    </>
  );
}

/** The numbers of the details are texts; a zero counts as none. */
const present = (number: string | null) => (Number(number) ? shownNumber(Number(number)) : null);

function Attributes({ taskDetails }: { taskDetails: TaskDetails }) {
  const { taskType, maintenanceMethodType, component, fieldRank, pointsPerApplication } = taskDetails;
  // The quantity is a text, so '0.00' would count as filled if tested directly. Through present it
  // becomes null, while '2.0' becomes 2. The cleaned value is used both for the divider and for
  // the row.
  const quantity = present(component.quantity);
  return (
    <>
      {taskType.desc || maintenanceMethodType.desc || quantity || fieldRank.name ? <DividerSpacing /> : null}
      <TaskDetailRow label={text('type')} value={taskType.desc} />
      <TaskDetailRow label={text('method')} value={maintenanceMethodType.desc} />
      <TaskDetailRow label={text('quantity')} value={quantity} />
      <TaskDetailRow label={text('rank')} value={fieldRank.name} />
      <TaskDetailRow label={text('pointsperapplication')} value={present(pointsPerApplication)} />
    </>
  );
}

/**
 * A description can be HTML or plain text. HTML goes to a disabled editor, which only displays it,
 * and its bare words serve for the test properties so that tags don't get into them. Plain text
 * needs no editor and is drawn directly.
 */
const Heading = ({ text: description }: { text: string | null }) =>
  isFormatted(description) ? (
    <View {...testProps(wordsOf(description))} style={globalSS.mt8}>
      <RichTextEditor disabled initialContentHTML={description} />
    </View>
  ) : (
    <Text {...testProps(description)} style={[globalSS.fs4, globalSS.mt8]}>
      {description}
    </Text>
  );

/**
 * The data fields are picked from TaskDetailsData, so their types follow what the reader of the
 * details delivers.
 */
interface SummarySectionProps extends Pick<TaskDetailsData, 'task' | 'dri' | 'customFields'> {
  onEdit: () => void;
  onAssetPress: () => void;
}

/** What is to be done, where, by whom and by when. */
export const SummarySection = ({ task, dri, customFields, onEdit, onAssetPress }: SummarySectionProps) => (
  <Section>
    <SectionHeader
      sectionHeaderTitle={translator('scenes.reliability.taskdetails.taskdetails')}
      actionTitle={text('edit')}
      actionTitleClickedEvent={onEdit}
    />
    <Card>
      <Row spaceBetween>
        <Row style={[globalSS.flex_shrink1, globalSS.mr8]}>
          <DoneOrDue task={task} />
        </Row>
        <DRICircle dri={dri} addlStyles={driAddlStyles} />
      </Row>
      <Heading text={task.taskDetails.desc} />
      <TaskDetailsAssetsSection taskDetails={task.taskDetails} onPress={onAssetPress} />
      <Attributes taskDetails={task.taskDetails} />
      <CustomFieldListView customFieldData={customFields} showAnsweredOnly />
    </Card>
  </Section>
);

/**
 * Null and empty instructions both leave out the whole section, heading included.
 */
export const InstructionSection = ({ taskDetails: { instructions } }: { taskDetails: TaskDetails }) =>
  instructions ? (
    <Section>
      <TaskDetailLabel text={text('instructions')} />
      <Card>
        <RichTextEditor disabled initialContentHTML={instructions} />
      </Card>
    </Section>
  ) : null;

/**
 * The test is on the name because assetLocation itself is an object even when the task has no
 * location.
 */
export const LocationSection = ({ taskDetails: { assetLocation } }: { taskDetails: TaskDetails }) =>
  assetLocation.name ? (
    <Section>
      <TaskDetailLabel text={text('location')} />
      <CardNarrow>
        <Text style={[globalSS.fs3, globalSS.pv8]}>{assetLocation.name}</Text>
      </CardNarrow>
    </Section>
  ) : null;

/**
 * There is no check for an empty list: the heading and card are drawn even without timers, so a
 * caller that doesn't want this must leave the section out.
 */
export const TimerDurationSection = ({
  timers,
  onPress,
}: {
  timers: readonly TimerView[];
  /**
   * Receives the whole timer of the pressed row, not just its id.
   */
  onPress: (timer: TimerView) => void;
}) => (
  <Section>
    <SectionHeader sectionHeaderTitle={text('loggedTime')} />
    <Card>
      <MapBase
        data={timers}
        keyExtractor={({ timerID }) => timerID!}
        ItemSeparatorComponent={DividerSpacing}
        renderItem={({ item }) => <TimerEmployeeComponent timer={item} timerEditable onPress={onPress} />}
      />
    </Card>
  </Section>
);
