import { ADDITIONAL_FIELDS, SUBMISSION_INFORMATION, WORK_TYPES } from '@/app/constants/timerAssociations';
import type { TimerFieldRule, TimerFieldRules } from '@/app/constants/timerConfiguration';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import { minimumNoteLength } from '@/KorvaneLib/Database/tables/time/meetsTimerRequirements';
import type { AutopopulateIDs } from '@/KorvaneLib/Database/tables/time/TimerAssociationsTable';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';

// Which rows the editors of a timer offer, in which state. The views only draw what these functions say.

const { WORK_ORDERS, TASKS, JOBS, ASSIGNMENTS, ASSETS } = WORK_TYPES;
export type WorkType = (typeof WORK_TYPES)[keyof typeof WORK_TYPES];

export interface TimerPickerRow {
  isDisabled: boolean;
  isRequired: boolean;
  isMultiSelect: boolean;
}

const stateOf = (rule: TimerFieldRule | undefined, isDisabled = false): TimerPickerRow => ({
  isDisabled,
  isRequired: Boolean(rule?.required),
  isMultiSelect: Boolean(rule?.allowMultiples),
});

/**
 * The kinds of work to choose from, in their order. What is selected shows even where the company hides the kind, so
 * that no link goes unseen. The screen that opened the editor may have settled some choices.
 */
export function getWorkTypeRows(
  rules: TimerFieldRules,
  selections: TimerSelections,
  settled: AutopopulateIDs = {},
  hiddenKinds: ReadonlySet<string> = new Set(),
): (TimerPickerRow & { kind: WorkType })[] {
  const { workOrderID, taskID, jobID, assignmentID } = settled;
  const isVisible = (kind: WorkType) => Boolean(rules[kind]?.visible);
  const isSelected = (kind: WorkType) => isNonEmptyArray(selections[kind]);
  const kinds: { kind: WorkType; isDisabled: boolean; isOffered?: boolean }[] = [
    {
      kind: WORK_ORDERS,
      // A task is chosen among those of a work order.
      isOffered: isVisible(WORK_ORDERS) || (isVisible(TASKS) && !taskID),
      isDisabled: Boolean(workOrderID || taskID),
    },
    { kind: TASKS, isDisabled: !isVisible(TASKS) || !isSelected(WORK_ORDERS) || Boolean(taskID) },
    {
      kind: JOBS,
      // Likewise a line item among those of a job.
      isOffered: isVisible(JOBS) || (isVisible(ASSIGNMENTS) && !assignmentID),
      isDisabled: !(isVisible(JOBS) || isVisible(ASSIGNMENTS)) || Boolean(jobID || assignmentID),
    },
    { kind: ASSIGNMENTS, isDisabled: !isVisible(ASSIGNMENTS) || !isSelected(JOBS) || Boolean(assignmentID) },
    { kind: ASSETS, isDisabled: !isVisible(ASSETS) },
  ];
  return kinds
    .filter(
      ({ kind, isOffered = isVisible(kind) }) => (isOffered || isSelected(kind)) && !hiddenKinds.has(kind),
    )
    .map(({ kind, isDisabled }) => ({
      kind,
      ...stateOf(rules[kind], isDisabled),
      isMultiSelect: kind === ASSETS && Boolean(rules[kind]?.allowMultiples),
    }));
}

/** What changes with a pick: tasks belong to their work order, line items to their job. */
export function selectionsAfterPick<Kind extends keyof TimerSelections>(
  kind: Kind,
  picked: NonNullable<TimerSelections[Kind]>,
): TimerSelections {
  return {
    [kind]: picked,
    ...(kind === WORK_ORDERS && { [TASKS]: [] }),
    ...(kind === JOBS && { [ASSIGNMENTS]: [] }),
  };
}

export interface SelectedWork {
  kind: WorkType;
  items: readonly object[];
}

/** The selected work as a summary lists it: a row for each kind, and one for each asset. */
export function getSelectedWork(selections: TimerSelections): SelectedWork[] {
  return Object.values(WORK_TYPES).flatMap((kind): SelectedWork[] => {
    const items: readonly object[] = selections[kind] ?? [];
    if (kind === ASSETS) return items.map((item) => ({ kind, items: [item] }));
    return items.length > 0 ? [{ kind, items }] : [];
  });
}

/** The note, the tags and the cost codes; those that don't show are missing. */
export function getSubmissionRows(
  rules: TimerFieldRules,
  selections: TimerSelections,
  tags: readonly unknown[] | null | undefined,
  isNoteRequired = false,
): {
  note?: { isRequired: boolean; minimumLength: number };
  tags?: TimerPickerRow;
  costCodes?: TimerPickerRow;
} {
  const { NOTES, TIMER_TAGS, COST_CODES } = SUBMISSION_INFORMATION;
  const { [NOTES]: note, [TIMER_TAGS]: tagRule, [COST_CODES]: codeRule } = rules;
  return {
    ...(note?.visible && {
      note: { isRequired: isNoteRequired || Boolean(note.required), minimumLength: minimumNoteLength(note) },
    }),
    ...(tagRule &&
      (tagRule.visible || isNonEmptyArray(tags)) && { tags: { ...stateOf(tagRule), isMultiSelect: true } }),
    ...(codeRule && (codeRule.visible || selections[COST_CODES]) && { costCodes: stateOf(codeRule) }),
  };
}

/** The row of supporting assets; null when there is nothing to show. */
export function getSupportingAssetRow(
  rules: TimerFieldRules,
  selections: TimerSelections,
): TimerPickerRow | null {
  const rule = rules[ADDITIONAL_FIELDS.ASSETS];
  const isSelected = isNonEmptyArray(selections[ADDITIONAL_FIELDS.ASSETS]);
  return rule?.visible || isSelected ? stateOf(rule, !rule?.visible) : null;
}
