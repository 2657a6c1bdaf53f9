/*
 * Draws the editor of a single timer: its hours, the links and notes the time entry setting asks
 * for, its custom fields, and buttons to split or delete it. What the timer is linked to is read
 * whenever its links or field values change. Every edit goes up through the change callback as
 * just the part that differs, and the new timer comes back down as a prop. The owner of the list
 * thus holds the only copy of what was typed.
 */
import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { SUPPORTING_ASSET_CUSTOM_FIELD_ID } from '@/app/constants/timerAssociations';
import { AssignmentTimersDatePickerRange } from '@/app/constants/timers';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { TimerDuration } from '@/app/kit/dates/TimerDuration';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { CardNarrow, Row } from '@/app/kit/layouts/boxes';
import { Divider, DividerSpacing } from '@/app/kit/layouts/dividers';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { memoRow } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { CustomFieldListView } from '@/app/widgets/customfields/CustomFieldListView';
import { answering, keepValues } from '@/app/widgets/customfields/useTypedFields';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { getAdditionalFieldsUI } from '@/app/widgets/timers/getAdditionalFieldsUI';
import { getAssociationsUI } from '@/app/widgets/timers/getAssociationsUI';
import { getSubmissionInformation } from '@/app/widgets/timers/getSubmissionInformation';
import { useTimeEntrySetting } from '@/app/widgets/timers/useTimeEntrySetting';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';
import { linksAfterPick, type TimerChanges } from './timerEdits';
import { readTimerWork } from './timerWork';

/**
 * Days allowed around the start of the line item, and for the end, after the start of the timer.
 */
const { minStartDays, maxStartDays, maxEndDays } = AssignmentTimersDatePickerRange.edit;

interface SettingsProps {
  timer: EditedTimer;
  assignmentID: string | null | undefined;
  /**
   * The supporting assets are kept apart from the other selections because they are linked under a
   * custom field of their own.
   */
  work: TimerSelections;
  supporting: TimerSelections;
  /**
   * Gets just the fields that change, not a whole timer.
   */
  onChange: (changes: EditedTimer) => void;
}

/** What the tenant's setting asks of a timer: its work, what it is handed in with, its supporting assets. */
function AssignmentTimerConfigurationSettingsUI({
  timer,
  assignmentID,
  work,
  supporting,
  onChange,
}: SettingsProps) {
  const configuration = useTimeEntrySetting();
  // The new links have to be worked out from the timer's present ones and the pick, which takes a
  // wait. The result replaces the whole list of links in one change.
  const link = (picked: TimerSelections, customFieldID?: string) =>
    void attempt('EditAssignmentTimerCell.link', async () =>
      onChange({ newTimerAssociations: await linksAfterPick(timer, picked, customFieldID) }),
    );
  const blocks = {
    work: getAssociationsUI({
      associations: configuration.getAssociationSettings(),
      selections: work,
      onChange: link,
      autopopulateIDs: { assignmentID },
    }),
    submission: getSubmissionInformation({
      submissionInformation: configuration.getSubmissionInformationSettings(),
      selections: work,
      tags: timer.timeEntryTimerTags,
      onTagsChanged: (timeEntryTimerTags) => onChange({ timeEntryTimerTags }),
      onChange: link,
      note: timer.notes,
      onNoteChanged: (notes) => onChange({ notes }),
    }),
    supporting: getAdditionalFieldsUI({
      additionalFields: configuration.getAdditionalFieldSettings(),
      selections: supporting,
      // The custom field ID marks the pick as a supporting asset, so it isn't taken for an asset
      // that was worked on.
      onChange: (picked) => link(picked, SUPPORTING_ASSET_CUSTOM_FIELD_ID),
    }),
  };
  // A block is one row or a list of rows, and some of them may be empty. If none is left, as with
  // null and false, its divider is dropped too; one real row is enough to draw it.
  return Object.entries(blocks).map(([key, rows]) =>
    [rows].flat().some(Boolean) ? (
      <View key={key}>
        <Divider />
        {rows}
      </View>
    ) : null,
  );
}

interface EditAssignmentTimerCellProps {
  timer: EditedTimer;
  assignment: LineItem;
  /**
   * Takes an object of changes, or a function that makes them from the timer as it is by then.
   */
  onChange: (changes: TimerChanges) => void;
  /**
   * Without a handler the button isn't drawn; with neither handler the whole row of buttons is
   * left out.
   */
  onSplit?: () => void;
  onDelete?: () => void;
}

/** The editor of one timer of a line item. It keeps nothing itself. */
export const EditAssignmentTimerCell = memoRow(function EditAssignmentTimerCell({
  timer,
  assignment,
  onChange,
  onSplit,
  onDelete,
}: EditAssignmentTimerCellProps) {
  // These are the parts the read depends on. Listing them one by one, instead of the timer, means
  // that a typed note or new hours don't start another read.
  const { timerID, employeeName, newTimerAssociations, fieldValues } = timer;
  // Before the first value arrives, the selections and the fields are empty, so the hours and the
  // notes can be edited at once.
  const { value: { work = {}, supporting = {}, fields = [] } = {} } = useRead(
    () => readTimerWork({ timerID, newTimerAssociations, fieldValues }, assignment),
    [timerID, newTimerAssociations, fieldValues, assignment],
  );
  // Lays what was typed over the fields that were read. The timer is a parameter because drawing
  // uses the one in the props, while an answer has to build on the latest one; otherwise two quick
  // answers could overwrite each other.
  const typedOver = ({ customFields }: EditedTimer) => keepValues(fields, customFields ?? []);

  // Planned hours stand in until there are real ones. A null start makes an invalid date, which is
  // shown as no start and leaves the end without an upper limit.
  const start = dayjs(timer.start ?? timer.plannedStart);
  // Stays a plain value because dayjs would turn undefined into the present moment and show an end
  // that nobody entered.
  const end = timer.end ?? timer.plannedEnd;
  // For a line item without a start, null becomes undefined, which dayjs reads as now. The allowed
  // days then lie around today instead of around an invalid date.
  const itemStart = dayjs(assignment.start ?? undefined);
  // Moving the start of a running timer from 8:00 to 7:30 sends the start alone. Picking an end
  // sends both, and so does any change to a timer that isn't running.
  return (
    <CardNarrow style={globalSS.mb16}>
      {employeeName ? (
        <Text
          {...testProps(employeeName)}
          role="heading"
          aria-level={2}
          style={[globalSS.fs3, globalSS.fw_bold, globalSS.mt10]}
        >
          {employeeName}
        </Text>
      ) : null}
      <TimerDuration
        startMmt={start.isValid() ? start : null}
        endMmt={end ? dayjs(end) : null}
        optMinStartDate={itemStart.subtract(minStartDays, 'day')}
        optMaxStartDate={itemStart.add(maxStartDays, 'day')}
        optMaxEndDate={start.isValid() ? start.add(maxEndDays, 'day') : undefined}
        updateTime={(span, picked) =>
          onChange({
            start: span.start.format(SERVER_TIME_FORMAT),
            // Whoever corrects the start of somebody who is clocked in doesn't clock him out.
            ...((picked === 'end' || !tables.Timers.isRunning(timer)) && {
              end: span.end.format(SERVER_TIME_FORMAT),
            }),
          })
        }
      />
      <AssignmentTimerConfigurationSettingsUI
        timer={timer}
        assignmentID={assignment.assignmentID}
        work={work}
        supporting={supporting}
        onChange={onChange}
      />
      {fields.length > 0 ? (
        <>
          <DividerSpacing />
          <SectionHeader sectionHeaderTitle={translator('scenes.common.addasset.customfields')} />
          <CustomFieldListView
            customFieldData={typedOver(timer)}
            fieldValueChangedEvent={(field, value) =>
              onChange((now) => ({ customFields: answering(field, value)(typedOver(now)) }))
            }
          />
        </>
      ) : null}
      {onSplit || onDelete ? (
        <Row style={styles.buttons}>
          {onSplit ? (
            <Button
              text={translator('global.split')}
              buttonType={ButtonTypes.SECONDARY}
              onPress={preventDoubleTap(onSplit)}
              style={globalSS.flex1}
            />
          ) : null}
          {onDelete ? (
            <Button
              text={translator('global.delete')}
              buttonType={ButtonTypes.ERROR}
              onPress={() => onDelete()}
              style={globalSS.flex1}
            />
          ) : null}
        </Row>
      ) : null}
    </CardNarrow>
  );
});

const styles = StyleSheet.create({ buttons: { gap: 12, paddingVertical: 12 } });
