export const InputTypes = {
  DATE: 'date',
  TIME: 'time',
  TEXT: 'text',
  LIST: 'list',
} as const;

/** The unit in which a board's worked durations are entered and shown; they are stored in minutes. */
export const BoardWorkDurationType = {
  HOURS: 'hours',
  MINUTES: 'minutes',
} as const;

/** Every editor and viewer of rich text takes it. */
export const RICH_TEXT_EDITOR_CSS = 'p{margin:0px;padding:0px}';
