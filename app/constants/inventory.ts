/** What is done with parts, and the levels of the part-location picker. */
export const InventoryAction = {
  CHECKOUT: 'checkout',
  CHECKIN: 'checkin',
  CONSUMED: 'consumed',
  REGION: 'region',
  LOCATION: 'location',
  SUB_LOCATION: 'sub_location',
  TAKEN: 'taken',
} as const;

/** Which check-out or check-in sheet is open. @spare */
export const InventoryActiveSheet = {
  WO_CHECKOUT: 'workorder_checkout',
  WO_CHECKIN: 'workorder_checkin',
  JOB_CHEKOUT: 'job_checkout',
  JOB_CHECKIN: 'job_checkin',
} as const;
