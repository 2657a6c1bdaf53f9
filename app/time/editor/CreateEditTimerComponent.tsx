/*
 * Draws one duration of the timer editor: its times, the planned time, and the work, note, tags
 * and custom fields that can be folded away. The entry comes in as a prop and is never altered in
 * place. Changes go up as functions that the owner applies to the entry as it is by then, while
 * picked work and new times have callbacks of their own. The settings decide which rows appear and
 * which are required, corrected by rulesFor for links that this device doesn't hold.
 */
import dayjs, { type Dayjs } from 'dayjs';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { WORK_TYPES } from '@/app/constants/timerAssociations';
import type { TimerConfigurationModalHelper, TimerFieldRules } from '@/app/constants/timerConfiguration';
import { APPROVED, AssignmentTimersDatePickerRange } from '@/app/constants/timers';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { CardNarrow, Section } from '@/app/kit/layouts/boxes';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { useWayOut } from '@/app/kit/windows/useUnsavedInput';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { AssignmentCommentSection } from '@/app/widgets/comments/AssignmentCommentSection';
import { CustomFieldListView } from '@/app/widgets/customfields/CustomFieldListView';
import { answering } from '@/app/widgets/customfields/useTypedFields';
import type { SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import { getAdditionalFieldsUI } from '@/app/widgets/timers/getAdditionalFieldsUI';
import { getAssociationsUI } from '@/app/widgets/timers/getAssociationsUI';
import { getSubmissionInformation } from '@/app/widgets/timers/getSubmissionInformation';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { AutopopulateIDs } from '@/KorvaneLib/Database/tables/time/TimerAssociationsTable';
import {
  selectedKinds,
  selectionKeyOf,
  type TimerSelections,
} from '@/KorvaneLib/Database/tables/time/timerSelections';
import { EditTimeSection } from './EditTimeSection';
import type { TimerEditorEntry } from './timerEditorEntry';

/** Gets the entry as it is by then, and gives what changes. */
export type EntryChange = (entry: TimerEditorEntry) => Partial<TimerEditorEntry>;

interface CreateEditTimerComponentProps {
  entry: TimerEditorEntry;
  setting: TimerConfigurationModalHelper;
  startDay?: Dayjs | null;
  newTimer: boolean;
  showPlannedStart: boolean;
  showAssetComments?: boolean;
  autopopulateIDs?: AutopopulateIDs | null;
  workTypesEditable: boolean;
  workTypeClicked?: SelectorSettings<object>['onViewModePress'];
  editWorkTypesPressed: () => void;
  onChange: (change: EntryChange) => void;
  /** Gets the kinds that a pick changed. */
  associationChanged: (changed: TimerSelections) => void;
  onUpdateTime: (span: { start: Dayjs; end: Dayjs }) => void;
  onSplitTimerPressed: () => void;
  onDeleteTimerPressed: () => void;
  onClockInPressed: () => void;
  onClockOutPressed: () => void;
}

type Props = CreateEditTimerComponentProps;

const text = textsOf('scenes.time.editTimer');

/** The company wants a piece of work or a note, and there is neither. */
const lacksWorkAndNote = ({ entry, setting }: Props): boolean =>
  setting.alwaysRequireAssociation() &&
  selectedKinds(entry.associationTypes).length + entry.unseenLinks.length === 0 &&
  !entry.timerObject.notes;

/** The rules for this entry. What isn't on this device is there all the same: marked as missing, it would be replaced. */
function rulesFor(
  { unseenLinks }: TimerEditorEntry,
  rules: TimerFieldRules,
  isSupporting = false,
): TimerFieldRules {
  // A link with a customFieldID belongs to the supporting fields, one without to the ordinary
  // kinds, and isSupporting picks the sort. The keys from selectionKeyOf must match those of
  // rules, or no rule would be relaxed.
  const unseen = unseenLinks
    .filter(({ customFieldID }) => Boolean(customFieldID) === isSupporting)
    .map(selectionKeyOf);
  // Builds new objects, because the setting is shared by all durations. If one kind has an unseen
  // link, its required: true becomes false in the copy, while the other rules are passed on as
  // they are.
  return Object.fromEntries(
    Object.entries(rules).map(([kind, rule]) => [
      kind,
      rule && unseen.includes(kind) ? { ...rule, required: false } : rule,
    ]),
  );
}

const CardSection = ({ children }: { children: ReactNode }) => (
  <Section>
    <CardNarrow>{children}</CardNarrow>
  </Section>
);

function Times({ entry, setting, startDay, ...props }: Props) {
  const { start, end, plannedStart, status } = entry.timerObject;
  const isClockin = setting.isClockinClockOut();
  // The earliest start is startDay, or else the planned start. In clock mode a start can't lie
  // after today, and the latest end is counted from the start, so without a start there is no such
  // limit. Splitting is withheld from approved timers and where times can't be edited, whereas the
  // delete handler is passed on in either case.
  return (
    <EditTimeSection
      start={start}
      end={end}
      isTimeEditable={setting.isEditable()}
      isClockinClockOutMode={isClockin}
      newTimer={props.newTimer}
      minStartDate={startDay ?? (plannedStart ? dayjs(plannedStart) : undefined)}
      maxStartDate={isClockin ? dayjs().endOf('day') : undefined}
      maxEndDate={start ? dayjs(start).add(AssignmentTimersDatePickerRange.new.maxEndDays, 'day') : undefined}
      onUpdateTime={props.onUpdateTime}
      onSplitTimerPressed={
        status !== APPROVED && setting.isEditable() ? props.onSplitTimerPressed : undefined
      }
      onDeleteTimerPressed={props.onDeleteTimerPressed}
      onClockInPressed={props.onClockInPressed}
      onClockOutPressed={props.onClockOutPressed}
    />
  );
}

function WorkTypes(props: Props) {
  const { entry, setting, workTypesEditable, workTypeClicked } = props;
  const { start, end, status } = entry.timerObject;
  // Has to stand before the early return below, since React wants the same hooks in the same order
  // on each render.
  const wayOut = useWayOut();
  const associations = setting.getAssociationSettings();
  const isOffered = Object.values(associations).some((rule) => rule?.visible);
  // Work that is already linked stays visible even if the settings no longer offer any kind.
  if (!isOffered && selectedKinds(entry.associationTypes).length === 0) return null;
  // Widened to whole days: a timer from Monday 22:00 to Tuesday 02:00 looks for line items from
  // the start of Monday to the end of Tuesday. dayjs takes undefined as now but null as an invalid
  // date, hence the ?? undefined. A running timer therefore reaches to the end of today.
  const dateFilter = {
    startDate: serverTime(
      dayjs(start ?? undefined)
        .startOf('day')
        .toDate(),
    ),
    endDate: serverTime(
      dayjs(end ?? undefined)
        .endOf('day')
        .toDate(),
    ),
  };
  // Following a link leaves the editor, so the press is handed to wayOut and not carried out
  // directly. Without workTypeClicked there is no handler at all.
  const rows = getAssociationsUI({
    associations: rulesFor(entry, associations),
    selections: entry.associationTypes,
    onChange: props.associationChanged,
    autopopulateIDs: props.autopopulateIDs,
    viewMode: !workTypesEditable,
    onViewModePress: workTypeClicked && ((pressed) => wayOut(() => workTypeClicked(pressed))),
    filters: { [WORK_TYPES.ASSIGNMENTS]: { dateFilter } },
  });
  // The required mark goes away as soon as there is either work or a note. The edit link is
  // missing while the rows are editable already, and for an approved timer.
  return (
    <Section>
      <SectionHeader
        sectionHeaderTitle={text('worktype')}
        isRequired={lacksWorkAndNote(props)}
        actionTitle={workTypesEditable || status === APPROVED ? undefined : translator('global.edit')}
        actionTitleClickedEvent={props.editWorkTypesPressed}
      />
      {rows.length > 0 ? <CardNarrow>{rows}</CardNarrow> : null}
      {setting.alwaysRequireAssociation() ? (
        <Text style={[globalSS.mt8, globalSS.color_label_secondary]}>{text('alwaysrequireassociation')}</Text>
      ) : null}
    </Section>
  );
}

/**
 * The two groups write to different places: the first to associationTypes through
 * associationChanged, the supporting fields to customFieldTimerAssociationTypes through onChange.
 */
function SubmissionAndAssets(props: Props) {
  const { entry, setting, onChange } = props;
  const submission = getSubmissionInformation({
    submissionInformation: rulesFor(entry, setting.getSubmissionInformationSettings()),
    selections: entry.associationTypes,
    onChange: props.associationChanged,
    tags: entry.timerTags,
    // The picked tags replace the whole list, so the current entry isn't needed.
    onTagsChanged: (timerTags) => onChange(() => ({ timerTags })),
    note: entry.timerObject.notes,
    // Only the note is replaced in the timer as it is by then. Spreading the timer of this render
    // instead could undo a punch or a new time that came in between.
    onNoteChanged: (notes) => onChange(({ timerObject }) => ({ timerObject: { ...timerObject, notes } })),
    isNoteRequired: lacksWorkAndNote(props),
  });
  // The true selects the unseen links that carry a customFieldID, the counterpart of the call
  // above.
  const supportingAssets = getAdditionalFieldsUI({
    additionalFields: rulesFor(entry, setting.getAdditionalFieldSettings(), true),
    selections: entry.customFieldTimerAssociationTypes,
    // Only the kinds that changed come in. They are laid over the current ones, so that the rest
    // stay.
    onChange: (changed) =>
      onChange((now) => ({
        customFieldTimerAssociationTypes: { ...now.customFieldTimerAssociationTypes, ...changed },
      })),
  });
  return (
    <>
      {submission.length > 0 ? <CardSection>{submission}</CardSection> : null}
      {supportingAssets ? <CardSection>{supportingAssets}</CardSection> : null}
    </>
  );
}

/**
 * The answer is applied to the current fields and not to those drawn, so two answers in quick
 * succession don't undo each other. An entry without custom fields shows no section.
 */
const CustomFields = ({ entry, onChange }: Props) =>
  entry.customFields.length > 0 ? (
    <Section>
      <SectionHeader sectionHeaderTitle={translator('scenes.common.addasset.customfields')} />
      <CardNarrow>
        <CustomFieldListView
          customFieldData={entry.customFields}
          fieldValueChangedEvent={(field, value) =>
            onChange(({ customFields }) => ({
              customFields: answering(field, value)(customFields),
            }))
          }
        />
      </CardNarrow>
    </Section>
  ) : null;

function LineItemComments({ entry, showAssetComments, onChange }: Props) {
  const { employeeID, firstName, lastName } = useAppSelector((state) => state.currentUser);
  // Comments belong to the first line item alone, even if more are linked.
  const lineItem = entry.associationTypes[WORK_TYPES.ASSIGNMENTS]?.[0];
  // Nothing is shown unless the caller asked for comments, a line item is linked and the user is
  // an employee, whose id goes with each comment.
  if (!lineItem || !showAssetComments || !employeeID) return null;
  return (
    // Hidden, not gone: it holds the comments that wait for Save, and nobody should write one twice.
    <View style={!entry.showDetails && styles.hidden}>
      <AssignmentCommentSection
        assignmentID={lineItem.assignmentID}
        currentEmployee={{ employeeID, firstName, lastName }}
        assignmentCommentAdded={(comment) =>
          onChange((now) => ({ newAssignmentComments: [...now.newAssignmentComments, comment] }))
        }
        onTyped={(comment) => {
          // No typed comment and an empty text count as the same, so an untouched field doesn't
          // add anything to the entry, and a text that is already held causes no further change.
          if (comment === (entry.typedComment?.comment ?? '')) return;
          const { assignmentID = null } = lineItem;
          // The unfinished text goes with the line item and employee it was typed for, so it still
          // makes sense apart from this component.
          onChange(() => ({ typedComment: { assignmentID, employeeID, comment } }));
        }}
      />
    </View>
  );
}

/** One duration of the timer editor. */
export function CreateEditTimerComponent(props: Props) {
  // Whether the details are unfolded is part of the entry and not local state, so the owner of the
  // list knows it and can set it too.
  const { timerObject, showDetails } = props.entry;
  const toggleText = text(showDetails ? 'hidedetails' : 'showdetails');
  // The work, note and field sections are unmounted when folded, which loses nothing because their
  // values are in the entry. The comments stand outside of that condition and hide themselves
  // instead.
  return (
    <View style={globalSS.mb8}>
      <Times {...props} />
      {props.showPlannedStart && timerObject.plannedStart ? (
        <CardSection>
          <DetailSection
            title={text('planned')}
            maxTitleWidth={80}
            value={{ name: tables.Timers.getTimePlannedFormatted(timerObject) }}
          />
        </CardSection>
      ) : null}
      <Pressable
        {...testProps(toggleText)}
        aria-expanded={showDetails}
        onPress={() => props.onChange(() => ({ showDetails: !showDetails }))}
        style={[globalSS.flex_row, globalSS.ai_center, globalSS.jc_space_between]}
      >
        <Text style={[globalSS.fs3, globalSS.color_action]}>{toggleText}</Text>
        <Icon name={showDetails ? Images.CHEVRON_UP : Images.CHEVRON_DOWN} size={IconSizes.SMALL} />
      </Pressable>
      {showDetails ? (
        <>
          <WorkTypes {...props} />
          <SubmissionAndAssets {...props} />
          <CustomFields {...props} />
        </>
      ) : null}
      <LineItemComments {...props} />
    </View>
  );
}

/**
 * display: 'none' takes the view out of the layout but leaves its children mounted, with their
 * state.
 */
const styles = StyleSheet.create({ hidden: { display: 'none' } });
