/*
 * Builds up to three rows for handing in a timer: the note, the tags and the cost codes, in that
 * order. `getSubmissionRows` settles which are shown and which are required, and this code only
 * turns its answer into inputs. Nothing is stored here: each edit goes out through a callback, and
 * the caller has to pass the new value back in.
 */
import type { ReactElement } from 'react';

import { SUBMISSION_INFORMATION } from '@/app/constants/timerAssociations';
import type { TimerFieldRules } from '@/app/constants/timerConfiguration';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { separated } from '@/app/kit/layouts/dividers';
import { translator } from '@/app/strings/translator';
import { DefaultSelector } from '@/app/widgets/selectors/DefaultSelector';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AttachedTag } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';
import { getSubmissionRows, selectionsAfterPick } from './timerPickerRows';

const { COST_CODES, NOTES, TIMER_TAGS } = SUBMISSION_INFORMATION;

interface SubmissionInformationProps {
  /** The timer configuration's rules for the note, the tags and the cost codes. */
  submissionInformation: TimerFieldRules;
  selections: TimerSelections;
  /**
   * Kept apart from `selections`, with a callback of their own, so a change of tags never passes
   * through `onChange`.
   */
  tags?: readonly AttachedTag[] | null;
  onTagsChanged: (tags: AttachedTag[]) => void;
  /** Gets the cost codes that were picked. */
  onChange: (changed: TimerSelections) => void;
  note?: string | null;
  onNoteChanged: (note: string) => void;
  /** A note is asked for whatever its rule says. */
  isNoteRequired?: boolean;
}

/** The rows of what a timer is handed in with, with lines between them. */
export function getSubmissionInformation({
  submissionInformation,
  selections,
  tags,
  onTagsChanged,
  onChange,
  note,
  onNoteChanged,
  isNoteRequired,
}: SubmissionInformationProps): ReactElement[] {
  // The only place where the rules are read. An entry that is missing from the result leaves its
  // row out.
  const shown = getSubmissionRows(submissionInformation, selections, tags, isNoteRequired);
  // The elements end up as siblings in an array, so each one carries its field's constant as a
  // key.
  const rows: ReactElement[] = [];
  if (shown.note) {
    rows.push(
      <CustomTextInput
        key={NOTES}
        title={translator('scenes.time.notes')}
        value={note}
        onChangeText={onNoteChanged}
        required={shown.note.isRequired}
        minimumLength={shown.note.minimumLength}
        multiline
      />,
    );
  }
  // Several tags can be picked whatever the rule says; only whether one is required comes from
  // `shown`.
  if (shown.tags) {
    rows.push(
      <DefaultSelector
        key={TIMER_TAGS}
        entityType={tables.TimerTags}
        selectedItems={tags}
        isReq={shown.tags.isRequired}
        isMultiSelect
        onSelectionChanged={(picked) => onTagsChanged(picked as AttachedTag[])}
      />,
    );
  }
  // Here the rule does decide between one and several, and the pick is turned into selections
  // before it is reported.
  if (shown.costCodes) {
    rows.push(
      <DefaultSelector
        key={COST_CODES}
        entityType={tables.CostCodes}
        selectedItems={selections[COST_CODES]}
        isReq={shown.costCodes.isRequired}
        isMultiSelect={shown.costCodes.isMultiSelect}
        onSelectionChanged={(picked) => onChange(selectionsAfterPick(COST_CODES, picked as never))}
      />,
    );
  }
  // Lines are added last, when the hidden rows are already gone: with a note and cost codes but no
  // tags, two rows go in and no gap is left for the third.
  return separated(rows);
}
