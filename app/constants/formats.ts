// Patterns of the date library. This file imports nothing: the translator, below all other constants, reads it.

/** Every date-time that is stored in a row or sent to the server, and what formatting without a pattern gives. */
export const SERVER_TIME_FORMAT = 'YYYY-MM-DDTHH:mm:ssZ';
/** Calendar dates of filters and of date comparisons in SQL. */
export const DATE_FORMAT = 'YYYY-MM-DD';
/** Reads a date joined by "T" to a time of day that a person entered. @spare */
export const DATE_TIME_AMPM_FORMAT = 'YYYY-MM-DDTHH:mm:ss A';
/** Shows a custom field's date. The name is spelt so wherever it is used. */
export const DATE_FORAMT_LL = 'll';
/** How dates of custom fields and date pickers are stored as text. */
export const DATE_SLASH_FORMAT = 'MM/DD/YYYY';
/** Times of day, of custom fields too, where it is also the stored form. */
export const JUST_TIME_FORMAT = 'hh:mm A';
export const MONTH_FIRST_FORMAT = 'MMM DD, YYYY';
export const WEEKDAY_DATE_MONTH_YEAR_FORMAT = 'ddd, MMM DD, hh:mma';
