/**
 * Keys of the device's key-value store. Those of the device are used as they stand; the others get the user's id, or the
 * tenant's and the user's, added by `StorageManager`.
 */
export const AsyncStorageKeys = {
  // of the device
  USE_KORVANE_BLOB_STORAGE_URLS: 'useKorvaneBlobStorageURLs',
  /** Whose picked lists are in the device's old filters of an asset's lists. */
  ASSET_WO_FILTER_OWNER: 'assetWoFilterOwner',
  /** The impersonation that somebody has asked to end: no start of the app goes on with it. */
  LEFT_IMPERSONATION: 'leftImpersonation',
  // per user
  TAB_MENU_ORDER: 'TAB_MENU_ORDER',
  TAB_MENU_COUNT: 'TAB_MENU_COUNT',
  PM_CHART_DATA_IS_SYNCED: '_hasChartsData',
  SYNC_PM_CHARTS_DATA_SETTING: 'SYNC_PM_CHARTS_DATA_SETTING',
  // per user and tenant
  recentRegularJobIDs: 'RECENT_JOB_IDS',
  recentDispatchJobIDs: 'RECENT_DISPATCH_JOB_IDS',
  WO_DUE_HRS_FILTER: 'woDueHrsFilter',
  WO_DUE_MILES_KM_FILTER: 'woDueMilesKmFilter',
  WO_COMPLETED_ON_FILTER: 'woCompletedOnFilter',
  WO_DUE_DATE_FILTER: 'woDueDateFilter',
  WO_SHOW_OVER_DUE_FILTER: 'woShowOverDueFilter',
  WO_SHOW_MISSING_HRS_FILTER: 'woShowMissingHrsFilter',
  WO_SHOW_HRS_OVER_DUE_FILTER: 'woShowHrsOverDueFilter',
  WO_SHOW_MISSING_MILES_KM_FILTER: 'woShowMissingMilesKmFilter',
  WO_SHOW_MILES_OVER_DUE_FILTER: 'woShowMilesOverDueFilter',
  SELECTED_BOARD_FOR_RELIBILITY: 'selectedBoardForReliability',
  ASSET_WO_FILTER_STATE: 'assetWoInitialStateFilter',
  /** "false" after a download without failures. Earlier versions noted with "true" that the next must bring everything. */
  FULL_DOWNLOAD_DUE: 'isHardReset',
  PL_REGION_FILTER: 'partLocRegionFilter',
  PL_STOCK_ROOM_FILTER: 'partLocStockRoomFilter',
  LAST_VIEWED_WORKORDER_ID: 'LAST_VIEWED_WORKORDER_ID',
  CAMERA_ROLL_PERMISSION: 'CAMERA_ROLL_PERMISSION',
  RELIABILITY_TASKLIST_LISTTYPE: 'reliabilityTaskViewListType',
  DEBUG_CONFIRM_SYNC: 'DEBUG_CONFIRM_SYNC',
  ASSET_STICKY_FILTERS: 'ASSET_STICKY_FILTERS',
  FAVORITE_APPLICATION_TYPES: 'FAVORITE_APPLICATION_TYPES',
  LAST_SYNC_TIME: 'lastSyncTime',
  /** Programs that an earlier version hasn't brought to all of their assets. */
  PROGRAMS_TO_APPLY: 'PROGRAMS_TO_APPLY',
  /** Of signed tickets: their hours until they are handed in, and what they bill until it is known whether another one does, too. */
  SIGNED_TICKETS: 'signedTickets',
} as const;

const keys = AsyncStorageKeys;

/** The device once had one value for everybody. Where it is still stored, each person begins with it. */
export const formerlyOfDevice: ReadonlySet<string> = new Set([
  keys.recentRegularJobIDs,
  keys.recentDispatchJobIDs,
  keys.WO_DUE_HRS_FILTER,
  keys.WO_DUE_MILES_KM_FILTER,
  keys.WO_COMPLETED_ON_FILTER,
  keys.WO_DUE_DATE_FILTER,
  keys.WO_SHOW_OVER_DUE_FILTER,
  keys.WO_SHOW_MISSING_HRS_FILTER,
  keys.WO_SHOW_HRS_OVER_DUE_FILTER,
  keys.WO_SHOW_MISSING_MILES_KM_FILTER,
  keys.WO_SHOW_MILES_OVER_DUE_FILTER,
  keys.SELECTED_BOARD_FOR_RELIBILITY,
  keys.ASSET_WO_FILTER_STATE,
  keys.FULL_DOWNLOAD_DUE,
]);
