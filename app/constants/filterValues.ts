export const PartLocFilters = {
  REGION_FILTER: 'REGION_FILTER',
  STOCK_ROOM_FILTER: 'STOCK_ROOM_FILTER',
} as const;

// Labels of the choices are translation keys; the screens translate them when they show them.

/** Ranges from today on. */
export const DueDateValue = {
  TODAY: 'utils.duedatefiltervalue.today',
  SEVEN_DAYS: 'utils.duedatefiltervalue.sevendays',
  FOURTEEN_DAYS: 'utils.duedatefiltervalue.fourteendays',
  ONE_MONTH: 'utils.duedatefiltervalue.onemonth',
  TWO_MONTHS: 'utils.duedatefiltervalue.twomonth',
  THREE_MONTHS: 'utils.duedatefiltervalue.threemonth',
  SIX_MONTHS: 'utils.duedatefiltervalue.sixmonth',
  YEAR: 'utils.duedatefiltervalue.year',
  CUSTOM: 'utils.duedatefiltervalue.custom',
} as const;

/** Ranges back from today. */
export const CompletedDateValue = {
  TODAY: 'utils.completeddatefiltervalue.today',
  SEVEN_DAYS: 'utils.completeddatefiltervalue.sevendays',
  FOURTEEN_DAYS: 'utils.completeddatefiltervalue.fourteendays',
  ONE_MONTH: 'utils.completeddatefiltervalue.onemonth',
  CUSTOM: 'utils.completeddatefiltervalue.custom',
} as const;

/** Due within so many running hours. */
export const DueAtHrsValue = {
  FIFTY_HRS: { display: 'utils.dueathrsfiltervalue.fiftyhrs', value: 50 },
  HUNDRED_HRS: { display: 'utils.dueathrsfiltervalue.hundredhrs', value: 100 },
  TWO_HUNDRED_HRS: { display: 'utils.dueathrsfiltervalue.twohundredhrs', value: 200 },
  FIVE_HUNDRED_HRS: { display: 'utils.dueathrsfiltervalue.fivehundredhrs', value: 500 },
  THOUSAND_HRS: { display: 'utils.dueathrsfiltervalue.thousandhrs', value: 1000 },
  TWO_THOUSAND_HRS: { display: 'utils.dueathrsfiltervalue.twothousandhrs', value: 2000 },
  FIVE_THOUSAND_HRS: { display: 'utils.dueathrsfiltervalue.fivethousandhrs', value: 5000 },
} as const;

/** Due within so many miles or kilometres, whichever the readings are in. */
export const DueAtKmMilesValue = {
  TWO_FIFTY_KM: { display: 'utils.dueatkmmilesfiltervalue.twofiftykm', value: 250 },
  FIVE_HUNDRED_KM: { display: 'utils.dueatkmmilesfiltervalue.fivehundredkm', value: 500 },
  THOUSAND_KM: { display: 'utils.dueatkmmilesfiltervalue.thousandkm', value: 1000 },
  ONE_THOUSAND_FIVE_HUNDRED_KM: {
    display: 'utils.dueatkmmilesfiltervalue.onethousandfivehundredkm',
    value: 1500,
  },
  THREE_THOUSAND_KM: { display: 'utils.dueatkmmilesfiltervalue.threethousandkm', value: 3000 },
  FIVE_THOUSAND_KM: { display: 'utils.dueatkmmilesfiltervalue.fivethousandkm', value: 5000 },
  TEN_THOUSAND_KM: { display: 'utils.dueatkmmilesfiltervalue.tenthousandkm', value: 10000 },
} as const;

/** Of line items and purchase-order requests. */
export const TimeFrameFilterValue = {
  TODAY: 'scenes.jobs.filters.today',
  SEVEN_DAYS: 'scenes.jobs.filters.sevendays',
  FOURTEEN_DAYS: 'scenes.jobs.filters.fourteendays',
  ONE_MONTH: 'scenes.jobs.filters.onemonth',
  ALL_TIME: 'scenes.jobs.filters.alltime',
  CUSTOM: 'scenes.jobs.filters.custom',
} as const;

/** The work-order lists of the maintenance home. */
export const WOListType = {
  ASSIGN_TO_ME: 1,
  ASSIGN_TO_MY_ROLE: 2,
  ALL: 3,
  COMPLETED: 4,
} as const;

/** How a task came to be, as it is stored. A task without a source counts as made by a user. */
export const SourceTypeIDs = {
  FORM: 'Form',
  USER: 'User',
  PM_MANAGER: 'PM Manager',
} as const;

export const SourceType = {
  FORM: 'global.sourcetype.form',
  USER: 'global.sourcetype.user',
  PM_MANAGER: 'global.sourcetype.pmmannager',
} as const;
