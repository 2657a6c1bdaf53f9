import { ADDITIONAL_FIELDS, SUBMISSION_INFORMATION, WORK_TYPES } from '@/app/constants/timerAssociations';
import type { TimerConfigurationModalHelper, TimerFieldRule } from '@/app/constants/timerConfiguration';

export interface TimerContents {
  /** The kinds of work and submission information that are linked, by their keys. */
  kinds: readonly string[];
  /** Those that count where any link will do. */
  anyKinds: readonly string[];
  hasSupportingAsset: boolean;
  hasTags: boolean;
  notes: string | null | undefined;
}

/** The least length of a note; 0 when the setting names none that can be read. */
export function minimumNoteLength(rule: TimerFieldRule | undefined): number {
  return Number.parseInt(String(rule?.minimumCharacterLimit), 10) || 0;
}

/** Whether a timer has everything that the configuration asks for. */
export function meetsTimerRequirements(
  configuration: TimerConfigurationModalHelper,
  { kinds, anyKinds, hasSupportingAsset, hasTags, notes }: TimerContents,
): boolean {
  const associations = configuration.getAssociationSettings();
  const information = configuration.getSubmissionInformationSettings();
  const { COST_CODES, NOTES, TIMER_TAGS } = SUBMISSION_INFORMATION;
  const note = information[NOTES];
  const hasNote = Boolean(notes?.trim()) && notes!.length >= minimumNoteLength(note);
  const missing =
    (configuration.getAdditionalFieldSettings()[ADDITIONAL_FIELDS.ASSETS]?.required && !hasSupportingAsset) ||
    Object.values(WORK_TYPES).some((kind) => associations[kind]?.required && !kinds.includes(kind)) ||
    (information[COST_CODES]?.required && !kinds.includes(COST_CODES)) ||
    (information[TIMER_TAGS]?.required && !hasTags) ||
    (note?.required && !hasNote) ||
    (configuration.alwaysRequireAssociation() && !notes && !anyKinds.some((kind) => kind in associations));
  return !missing;
}
