/** A timer's `status`. A rejected one may be edited and submitted again, an approved one is closed. */
export const UNSUBMITTED = 0;
export const SUBMITTED = 1;
export const APPROVED = 2;
export const REJECTED = 3;
/** The badge of a timer that should be there and isn't; never stored. */
export const STATUS_MISSING = -1;

/**
 * How many days the date pickers of an assignment's timers reach: the start counts from today for a new timer and from
 * the assignment's start for a stored one, the end from the timer's start.
 */
export const AssignmentTimersDatePickerRange = {
  new: { minStartDays: null, maxStartDays: 14, maxEndDays: 1 },
  edit: { minStartDays: 14, maxStartDays: 14, maxEndDays: 1 },
} as const;
