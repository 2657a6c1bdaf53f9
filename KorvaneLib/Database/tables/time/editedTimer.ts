import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { FieldValueView } from '@/KorvaneLib/Database/tables/forms/FieldValuesTable';
import type { TimerLink } from './TimerAssociationsTable';
import type { TimerSelections } from './timerSelections';
import type { TimerRow } from './TimersTable';

/** A tag as a row or as an entry of a timer view. */
export type AttachedTag = { timerTagID: string | null };

/**
 * A timer as editors hold it, with what belongs to it. Of a list that is there the save takes what has come and gone;
 * a missing one leaves alone what is stored.
 */
export type EditedTimer = Entity<TimerRow> & {
  /** The row as the editor read it, with its tags. With it only what the user changed is saved. */
  base?: (Entity<TimerRow> & { timeEntryTimerTags: readonly AttachedTag[] | null | undefined }) | null;
  /** Running timers that end where this one begins: its person has clocked in over them. */
  stops?: readonly string[];
  /** The timer whose hours this one has taken over in part: it is handed in if that is. */
  splitFrom?: string | null;
  employeeFirstName?: string | null;
  employeeLastName?: string | null;
  employeeName?: string | null;
  timeEntryTimerTags?: readonly AttachedTag[] | null;
  originalTimerAssociations?: readonly TimerLink[] | null;
  newTimerAssociations?: readonly TimerLink[] | null;
  customFields?: CustomFieldView[] | null;
  /** Values that aren't stored yet. */
  fieldValues?: FieldValueView[] | null;
};

/** What an editor holds beside the timer. */
export interface TimerChoices {
  associationTypes?: TimerSelections | null;
  /** The supporting assets. */
  customFieldTimerAssociationTypes?: TimerSelections | null;
  timerTags?: readonly AttachedTag[] | null;
  customFields?: CustomFieldView[] | null;
  originalTimerAssociations?: readonly TimerLink[] | null;
  /** Links to what isn't on this device. Nobody can pick that, so they stay, and count like the others. */
  unseenLinks?: readonly TimerLink[] | null;
}
