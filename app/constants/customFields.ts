/** What a custom field holds, always as text: dates as "MM/DD/YYYY", times as "hh:mm A", of a list the chosen `value`. */
export const CustomFieldDataTypes = {
  DATE: 'date',
  EMAIL: 'email',
  NUMBER: 'number',
  TEXT: 'text',
  TIME: 'time',
  LIST: 'list',
} as const;
