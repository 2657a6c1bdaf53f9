/** The tabs that a user can arrange, in their default order. The ids are stored. */
export const MenuSettingIDs = {
  Home: 'hm1',
  Time: 'tm2',
  Reliability: 'rm3',
  Production: 'pm4',
  Dispatch: 'dm5',
  Forms: 'fm6',
  Documents: 'dcm7',
  Scanner: 'sm8',
  FileManager: 'flm9',
  Reports: 'rm10',
  PmCharting: 'pmc11',
  Certifications: 'certifications12',
  PmSetup: 'pmsetup13',
  CommsHub: 'commshub14',
  Assets: 'assets15',
  AssetMaps: 'assetmap16',
  People: 'people17',
  Inventory: 'inventory18',
} as const;

export type MenuSettingID = (typeof MenuSettingIDs)[keyof typeof MenuSettingIDs];

/** The tabs of a job's line items, and how a caller names the one to open first. */
export const LABOR_EQUIP = 'Labor & Equipment';
export const PARTS = 'Parts';
