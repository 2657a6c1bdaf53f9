/*
 * Draws the parts of the completion window: the moment of completion, a card per task, a card per
 * asset and the signature. Nothing here stores evidence. Each section gets its share of the draft
 * as props, works out with the same `minutesOf` and `toNumber` that `errorsExist` uses whether
 * something is missing, and hands changes up through callbacks. Local state covers just an open
 * dialog or scanner and the picked day. The refusal count ties the sections together: it comes
 * down from the owner of the draft, and when it rises the missing fields flash.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { type PropsWithChildren, useState } from 'react';
import { Text, View } from 'react-native';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { IconSizes, Images } from '@/app/constants/images';
import { FormTemplateCell } from '@/app/forms/FormTemplateCell';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { DateTimeDialog } from '@/app/kit/dates/DateTimeDialog';
import { unitLabel } from '@/app/kit/dates/durations';
import { atTimeOf } from '@/app/kit/dates/timeSpan';
import { DetailInputSection } from '@/app/kit/inputs/DetailInputSection';
import { validationForNumericValue } from '@/app/kit/inputs/numbers';
import { CardNarrow, Row, Section } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { memoRow } from '@/app/kit/lists/memoRow';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { ValidationFlash } from '@/app/kit/rows/ValidationFlash';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { TaskDetailLabel } from '@/app/tasks/taskRows';
import { SignatureButton } from '@/app/widgets/signature/SignatureButton';
import { getTaskCellDataAsView } from '@/app/widgets/tasks/getTaskCellDataAsView';
import type { TaskToComplete } from '@/app/widgets/tasks/taskOperations';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { UnsubmittedForm } from '@/KorvaneLib/Database/tables/maintenance/taskForms';
import { type AssetEntry, durationUnitOf, type Meter, minutesOf, shownDuration } from './completionDraft';
import { AssetPresenceActionScanner } from './PresenceActionScanner';

const text = textsOf('utils.taskcompletionformatter');

/**
 * Shared by the sections that can lack something. A count rather than a flag, so that a second
 * refusal with the same field still missing is a new value and can flash again.
 */
interface Checked {
  /** How often Complete was refused. What is missing flashes each time. */
  refusals: number;
}

/**
 * Passes the count on as `attempt`. While it is 0 nothing is marked invalid, so a window that has
 * just been opened doesn't flash at fields nobody has had a chance to fill.
 */
const Flashing = ({ isMissing, refusals, children }: PropsWithChildren<Checked & { isMissing: boolean }>) => (
  <ValidationFlash invalid={isMissing && refusals > 0} attempt={refusals}>
    {children}
  </ValidationFlash>
);

/**
 * Both pickers edit one and the same moment: `value` is the whole of it, day and time, even where
 * a picker shows just one half.
 */
interface MomentProps {
  value: Dayjs;
  onChange: (moment: Dayjs) => void;
}

/** Shows the day or the time of a moment, and lets the person pick another. */
function TaskCompletionDateTimePicker({ mode, value, onChange }: MomentProps & { mode: 'date' | 'time' }) {
  // The dialog is mounted only while this is true, so each opening starts from the current `value`
  // and not from what was turned to in an earlier, cancelled one.
  const [isOpen, setIsOpen] = useState(false);
  const label = text(mode === 'date' ? 'day' : 'time');
  const shown = formatDate(value, mode === 'date' ? DATE_TIME_FORMATS.COMPACT_DATE : DATE_TIME_FORMATS.TIME);
  // The dialog answers null when nothing was picked: it closes and the moment stays. Otherwise the
  // full date goes up, and the section decides which half of it counts.
  const answered = (date: Date | null) => {
    setIsOpen(false);
    if (date) onChange(dayjs(date));
  };
  return (
    <>
      <Pressable
        {...testProps(label)}
        accessibilityValue={{ text: shown }}
        onPress={() => setIsOpen(true)}
        style={globalSS.pv8}
      >
        <Row spaceBetween>
          <Text style={globalSS.fs3}>{label}</Text>
          <Text style={[globalSS.fs3, globalSS.datepicker]}>{shown}</Text>
        </Row>
      </Pressable>
      {isOpen ? <DateTimeDialog mode={mode} value={value.toDate()} onAnswer={answered} /> : null}
    </>
  );
}

/**
 * Keeps two things apart: `value`, the moment that will be stored, and `day`, the one that times
 * are counted from. `day` takes `value` as its start on the first render only; after that just a
 * picked day moves it.
 */
export function CompletedSection({ value, onChange }: MomentProps) {
  /** As somebody has picked it. A late time means the day before, and the next one that isn't late this day again. */
  const [day, setDay] = useState(value);
  // Takes the day from the pick and the time from the current value, so changing the date doesn't
  // lose a time set before. The new day also becomes the base for later times.
  const pickDay = (picked: Dayjs) => {
    setDay(picked);
    onChange(atTimeOf(picked, value));
  };
  // Counts from `day` and not from `value`, which an earlier pick may have moved back. With the
  // 5th picked and a limit of 11:00, 23:00 gives the 4th at 23:00; 09:00 after that gives the 5th
  // again, where counting from `value` would stay on the 4th. The limit is an hour from now,
  // worked out at each pick.
  const pickTime = (picked: Dayjs) => onChange(atTimeOf(day, picked, dayjs().add(1, 'hour')));
  return (
    <Section>
      <TaskDetailLabel text={text('completedsection')} />
      <CardNarrow>
        <TaskCompletionDateTimePicker value={value} onChange={pickDay} mode="date" />
        <Divider />
        <TaskCompletionDateTimePicker value={value} onChange={pickTime} mode="time" />
      </CardNarrow>
    </Section>
  );
}

interface TaskSectionProps extends Checked {
  task: TaskToComplete;
  asksForDuration: boolean;
  /**
   * Undefined until the field is touched, and then the stored duration is shown and counts. Once
   * there is a typed text it wins, even over a stored duration.
   */
  typedDuration: string | undefined;
  /** Those of all tasks. */
  requiredForms: readonly UnsubmittedForm[];
  onDuration: (typed: string) => void;
  /**
   * `row` tells which form is meant, `changes` what is new in it. A submission adds `isSubmitted:
   * true` to the saved fields, which ends the flashing; a mere edit hands on the saved fields
   * alone.
   */
  onForm: (row: UnsubmittedForm, changes: Partial<UnsubmittedForm>) => void;
  onFormDeleted: (row: UnsubmittedForm) => void;
}

/** A task with what is asked of it alone: how long it took, and its forms. */
export const TaskSection = memoRow(function TaskSection(props: TaskSectionProps) {
  const { task, typedDuration, refusals, onDuration, onForm, onFormDeleted } = props;
  const layout = useAppSelector((state) => state.taskCellLayout);
  const unit = durationUnitOf(task);
  // Judges what would be stored, not just whether there is text: 1.5 is missing for a task that
  // counts in minutes, as those have no fractions, but is fine for one in hours.
  const isMissing = minutesOf(task, typedDuration) === null;
  // The list holds the forms of all the tasks in the window, so each card picks out its own.
  const forms = props.requiredForms.filter(({ Task }) => Task.taskID === task.taskID);
  return (
    <CardNarrow style={globalSS.mb8}>
      <View style={globalSS.pv8}>{getTaskCellDataAsView(layout, task)}</View>
      <Divider />
      {props.asksForDuration ? (
        <Flashing isMissing={isMissing} refusals={refusals}>
          <DetailInputSection
            title={text('actualduration')}
            value={shownDuration(task, typedDuration)}
            valueType={unitLabel(unit)}
            isReq={isMissing}
            setValue={(typed) => onDuration(validationForNumericValue(typed))}
          />
        </Flashing>
      ) : null}
      {forms.map((row, index) => (
        <Flashing key={index} isMissing={!row.isSubmitted} refusals={refusals}>
          <FormTemplateCell
            formTemplate={row.FormTemplate}
            formSubmission={row}
            taskID={task.taskID}
            onFormSubmittedEvent={(saved) => onForm(row, { ...saved, isSubmitted: true })}
            onFormEditedEvent={(saved) => onForm(row, saved)}
            onFormDeletedEvent={() => onFormDeleted(row)}
          />
        </Flashing>
      ))}
    </CardNarrow>
  );
});

interface EquipmentSectionProps extends Checked {
  entry: AssetEntry;
  asksForPresence: boolean;
  /**
   * Gets only the fields that change. `readings` is one field, so a change of one meter hands up
   * the whole record with the other meter's text copied in; without that copy the other reading
   * would be lost.
   */
  onChange: (changes: Partial<AssetEntry>) => void;
}

/** An asset's meters, and the proof that the user is there. */
export const EquipmentSection = memoRow(function EquipmentSection({
  entry,
  asksForPresence,
  refusals,
  onChange,
}: EquipmentSectionProps) {
  // `taskID` is the first task on the asset. The scan is recorded against that one, although the
  // proof serves all the tasks on the asset.
  const { assetID, taskID, assetName, readings, isPresent } = entry;
  const [isScanning, setIsScanning] = useState(false);
  const stopScanning = () => setIsScanning(false);
  const meter = (name: Meter) => {
    const isMissing = toNumber(readings[name]) === null;
    // Tests for the key and not for a value: a meter that the company asks for has its key even
    // when the asset has no reading yet, and must then show a field to fill in. A meter that isn't
    // asked for has no key and draws nothing.
    return name in readings ? (
      <Flashing isMissing={isMissing} refusals={refusals}>
        <Divider />
        <DetailInputSection
          title={text(name)}
          value={readings[name]}
          valueType={text(`${name}units`)}
          isReq={isMissing}
          setValue={(typed) =>
            onChange({ readings: { ...readings, [name]: validationForNumericValue(typed) } })
          }
        />
      </Flashing>
    ) : null;
  };
  return (
    <CardNarrow style={globalSS.mb8}>
      <Text {...testProps(assetName)} numberOfLines={1} style={[globalSS.fs3, globalSS.pv8]}>
        {assetName}
      </Text>
      {meter('mileage')}
      {meter('hours')}
      {asksForPresence ? (
        <Flashing isMissing={!isPresent} refusals={refusals}>
          <Divider />
          <Row>
            <DetailSection
              title={translator('scenes.reliability.taskcompletion.scan')}
              value={isPresent ? { name: 'Scanned' } : null}
              placeholderValue={translator('scenes.reliability.taskcompletion.openscanner')}
              isReq
              isRightIcon={!isPresent}
              onPress={() => setIsScanning(true)}
              style={globalSS.flex1}
            />
            {isPresent ? (
              <Icon name={Images.CHECK_CIRCLE} size={IconSizes.SMALL} color={globalStyles.colorSuccess} />
            ) : null}
          </Row>
        </Flashing>
      ) : null}
      {isScanning ? (
        <RenderModalView
          name={translator('scenes.reliability.taskcompletion.scan')}
          onBackPressed={stopScanning}
        >
          <AssetPresenceActionScanner
            assetID={assetID}
            relatedEntityTypeID={EntityTypeID.TASKS}
            relatedEntityID={taskID}
            onScanCancel={stopScanning}
            onScanSuccess={() => {
              // Closes the scanner from here, as its window is drawn by this card and stays up
              // until the state changes. Cancelling runs the same close but leaves `isPresent` as
              // it was.
              stopScanning();
              onChange({ isPresent: true });
            }}
          />
        </RenderModalView>
      ) : null}
    </CardNarrow>
  );
});

/**
 * Has no state of its own: a press goes up to the owner, and the image comes back as `signature`.
 * Until then the required mark shows, and the card flashes on a refusal.
 */
export function SignatureSection({
  signature,
  refusals,
  onPress,
}: Checked & { signature: string; onPress: () => void }) {
  const label = text('confirmationsignature');
  return (
    <Section style={globalSS.mt8}>
      <TaskDetailLabel text={text('signaturesection')} />
      <CardNarrow>
        <Flashing isMissing={!signature} refusals={refusals}>
          <View style={globalSS.pv8}>
            <FormRequiredView visible={!signature} accessibilityLabel={`${label}-ReqView`}>
              <Text style={globalSS.fs3}>{label}</Text>
            </FormRequiredView>
            <SignatureButton
              encodedImage={signature}
              accessibilityLabel={`${label}-SignatureButton`}
              onPress={onPress}
            />
          </View>
        </Flashing>
      </CardNarrow>
    </Section>
  );
}

/**
 * Goes through `translator` with a full key, as the text lies outside the group that `text` is
 * bound to.
 */
export const TaskCheckoutRequiredHeader = () => (
  <Text style={[globalSS.fs2point5, globalSS.m16]}>
    {translator('scenes.reliability.taskcompletion.partcheckoutrequired')}
  </Text>
);
