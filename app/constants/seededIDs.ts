// Rows that the server seeds in every tenant, known by their ids. Compared as exact text, so letter case counts.

export interface ImageTypeEntry {
  readonly name: string;
  readonly id: string;
}

export const ImageType = {
  brand: { name: 'Brand', id: 'a6fd550c-a575-466d-955e-5a2f4ade9264' },
  nodeImage: { name: 'Node', id: '69271dae-462a-4837-97b8-a5fc00996bee' },
  employee: { name: 'Employee', id: 'a8c931fc-85e4-4f7a-a6f6-a5fc00996bee' },
  taskImage: { name: 'Task', id: '366f679b-6964-497e-b001-a61700fc4dc1' },
  signature: { name: 'Signature', id: 'a92d25b4-4b7b-4e52-8efe-a77600de73c3' },
  company: { name: 'Company', id: '8729af2b-c2a1-497b-816b-a78d00a114e4' },
  document: { name: 'Document', id: 'b1eb9f57-ff78-45a1-aed4-e7480aad9029' },
} as const;

/** Whatever has no known type counts as a node image. @spare */
export function ImageTypeByID(id: string | null): ImageTypeEntry {
  return Object.values(ImageType).find((type) => type.id === id) ?? ImageType.nodeImage;
}

/** Of every code and tag that the app links to something. */
export const IdentifierType = {
  external: '5BDB4BC4-40EC-4E91-B374-064FCB0A73FD',
} as const;

export const BoardStatuses = {
  PENDING: 'c268c3aa-656e-4f94-b4d3-c1eae7be2792',
  IN_PROGRESS: 'a65af9e1-409a-4aeb-82ca-6b4a01402e7b',
  COMPLETE: '6a671096-eab4-4adb-9704-fbd617699c5c',
} as const;

export const SEEDED_BOARD_ID_MAINTENANCE = '285cfc60-8940-44ec-a55b-c88b5c4d682e';

export const BILL_AS_TYPE_ID_ON_SITE_PURCHASE = '0e554061-f94d-4929-89e9-f4514978e8bd';
/** Line items of this type are named after their part, all others after the type. */
export const BILL_AS_TYPE_ID_DEFAULT_PART = '5c3c73fe-4019-4ca1-8b58-3003acbaba8a';
export const DefaultPartBillAsTypeID = BILL_AS_TYPE_ID_DEFAULT_PART;
export const BILLING_UNIT_OF_MEASURE_EACH = '5990ada7-dd0b-4ed7-993b-a76e00f22b68';

export const FeatureSettingsID = {
  RELIABILITY: 'c6e2f024-8b7a-4faa-9353-7a3e856146cb',
  PRODUCTION: 'b4564fb4-ccf0-4231-8c4b-5f9502eb4a38',
  FORMS: '7996c8b3-4ff3-41e7-b95e-d021373cf74b',
  FILE_MANAGER: 'c272924f-473e-40ee-85b6-4e409afc6b54',
  REPORTING: '54981e6d-2341-4944-b9d2-5761d9d522dc',
} as const;

/** The `settingID` of global settings. */
export const GlobalSettings = {
  DAY_START_ID: '1be7d5b6-c67d-4c8f-8f46-ced5640114db',
  AUTO_SUBMIT_TIMERS_ON_SERVICE_TICKET_ID: '8ab81461-4466-4619-a210-94094eee94e9',
  JOB_STATUS_REFERENCE_NUMBER: 'f152ec2f-8730-4f51-a8e3-aa9300ded6a2',
  ASSET_HEALTH_SETTING_ID: '3ca6a0dc-d69d-44ed-b4d8-ec32d021405d',
  REQUIRE_PART_CHECKOUT_SETTING_ID: 'f25a7871-81b1-4c31-b07e-4131e57cd181',
  TIMER_CONFIGURATION_MODAL_SETTING_ID: '141624c6-4e07-4d53-bc20-ef2821f9c9ad',
} as const;

/** The `settingID` of user settings. */
export const UserSettings = {
  PINNED_ASSET_HEADER_INFO_SETTINGS: '84b04ba1-f660-43d6-b6f1-cb313039c270',
} as const;

/** Goes with every form that is filled for a certification. */
export const certificationFormSubmissionSetting = [
  { settingID: '43970339-3497-4e11-97ca-f2e547b4fb65', value: false },
] as const;

export const ResourceGroupIDs = {
  Assets: '767c12cf-433a-46f1-8b1b-a62800e1bf0a',
  Employees: '95cdf408-abb6-4e87-bc08-a62800e29450',
  Products: 'd3e36eaa-be2d-4626-b8ad-a62800e31a3d',
  ProductionJobs: '0e36bb52-0870-4489-b130-a6c6016470a2',
  Certifications: '4e79613c-4f71-4c73-9348-2f9a2cb9d4bf',
} as const;

/** Whether a board's work orders fall due by date, distance or running hours. */
export const FrequencyIDs = {
  FrequencyDays: '9bd02031-ee04-470e-86b1-919ab7fba66e',
  FrequencyMilesKm: 'b3dbc83f-2f73-485b-99d0-5adaefc85699',
  FrequencyHours: '881bb376-d060-472f-a366-b1d5f21bb757',
} as const;

export const ReactionIDs = {
  Bookmark: 'd7499af1-c297-4786-8a3c-a8a6bba46fc5',
  Like: '0d425b08-50b5-47f5-93c9-f579a43d5701',
  SUBSCRIBE: 'cc7eb46e-bee9-4ab6-bd62-b75f84ed0274',
} as const;

/** The company document with the terms that stand on service tickets. */
export const TermsOfServiceDocumentID = '1aff46aa-af1c-48cf-8363-a7c300c525c5';
