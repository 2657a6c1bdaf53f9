import { isRecord } from '@/platform/isRecord';
import { EntityTypeID } from './entityTypes';
import { SUBMISSION_INFORMATION } from './timerAssociations';

/** How time is entered: as a span, or by punching in and out. */
export const TimeEntryOptions = {
  MANUAL: 'manual',
  CLOCKIN: 'clockin',
} as const;

export interface TimerFieldRule {
  visible?: boolean;
  required?: boolean;
  allowMultiples?: boolean;
  /** Of the note only. */
  minimumCharacterLimit?: number | string;
}

/** Keyed by entity type as text, or by "timerTags", "costCodes" and "note". */
export type TimerFieldRules = Record<string, TimerFieldRule | undefined>;

/** How time entry works for the tenant. The server's text may lack any part of it. */
export interface TimerConfiguration {
  timeEntryOptions?: { entryType?: string; requirePunchLocation?: boolean; editable?: boolean };
  alwaysRequireAssociation?: boolean;
  associations?: TimerFieldRules;
  submissionInformation?: TimerFieldRules;
  additionalFields?: TimerFieldRules;
}

/** What is hidden can't be filled in, so it isn't required either, whatever the company has set. */
function rulesIn(value: unknown): TimerFieldRules {
  const rules = Object.entries(isRecord(value) ? (value as TimerFieldRules) : {});
  return Object.fromEntries(
    rules.map(([key, rule]) => [key, rule && { ...rule, required: Boolean(rule.visible && rule.required) }]),
  );
}

const hasVisible = (rules: readonly (TimerFieldRule | undefined)[]): boolean =>
  rules.some((rule) => rule?.visible);

/** Answers what a timer configuration says, with the default for every part that it lacks. */
export class TimerConfigurationModalHelper {
  private readonly configuration: TimerConfiguration;

  constructor(readonly timerConfigurationModalSettings?: { value?: TimerConfiguration | null } | null) {
    const value = timerConfigurationModalSettings?.value;
    this.configuration = isRecord(value) ? value : {};
  }

  isClockinClockOut(): boolean {
    return this.configuration.timeEntryOptions?.entryType === TimeEntryOptions.CLOCKIN;
  }

  requiresLocation(): boolean {
    return this.isClockinClockOut() && this.configuration.timeEntryOptions?.requirePunchLocation === true;
  }

  /** Manually entered times can always be edited. */
  isEditable(): boolean {
    return !this.isClockinClockOut() || this.configuration.timeEntryOptions?.editable !== false;
  }

  /** Any piece of work, or a note. */
  alwaysRequireAssociation(): boolean {
    const { [SUBMISSION_INFORMATION.NOTES]: note } = this.getSubmissionInformationSettings();
    return (
      Boolean(this.configuration.alwaysRequireAssociation) &&
      hasVisible([...Object.values(this.getAssociationSettings()), note])
    );
  }

  getAssociationSettings(): TimerFieldRules {
    return rulesIn(this.configuration.associations);
  }

  getSubmissionInformationSettings(): TimerFieldRules {
    return rulesIn(this.configuration.submissionInformation);
  }

  getAdditionalFieldSettings(): TimerFieldRules {
    return rulesIn(this.configuration.additionalFields);
  }

  allowTaskTimers(): boolean {
    return Boolean(this.getAssociationSettings()[EntityTypeID.TASKS]?.visible);
  }

  allowWorkOrderTimers(): boolean {
    return Boolean(this.getAssociationSettings()[EntityTypeID.WORK_ORDER]?.visible);
  }
}

let installed = new TimerConfigurationModalHelper();

/** The helper over the tenant's setting, by which the timers table goes. Manual entry until there is one. */
export function getTimerConfigurationModalHelper(): TimerConfigurationModalHelper {
  return installed;
}

export function setTimerConfigurationModalHelper(helper: TimerConfigurationModalHelper): void {
  installed = helper;
}
