/** Minutes since the last sync after which coming back to the app looks for changes. */
export const MAX_LAST_SYNC_TIME_BEFORE_DELTA_SYNC = 15;
/** How often objects that failed to arrive are fetched once more without asking. */
export const MAX_GET_RETRY_COUNT = 1;
export const MAX_WORKORDER_NAME_LENGTH = 128;
/** Rows that a list shows before a search narrows it. */
export const LIST_MAX_LIMIT = 100;
/** Rows of the asset and part pickers. */
export const ASSET_LIMIT = 100;
/** Milliseconds after the last keystroke. @spare */
export const TEXT_SEARCH_DEBOUNCE = 300;
/** Milliseconds between picking an asset and opening the next screen. */
export const EQUIPMENT_SELECTION_DELAY = 200;
export const WEEK_LENGTH = 7;
/** Periods chosen in months are stored in days. */
export const DAYS_IN_MONTH = 30;
/** The most arrangeable tabs in the bottom bar, and how many a user sees who chose none. */
export const MAX_TAB_COUNT = 4;

/** Rows that a card of a job shows before "Show More". */
export const CARD_ROWS = 3;
