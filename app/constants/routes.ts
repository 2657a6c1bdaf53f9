import { translator } from '@/app/strings/translator';

// Where a name is shown to people, on a tab or a header, it is translated once, when this module loads. The same
// name may serve in several navigators.

/** Titles of the feature tabs, and their route names. */
export const TabRoute = {
  HOME: translator('navigation.appnavigator.hometab'),
  FORMS: translator('navigation.appnavigator.formstab'),
  RELIBILITY: translator('navigation.appnavigator.reliabilitytab'),
  TIME: translator('navigation.appnavigator.timetab'),
  JOBS: translator('navigation.appnavigator.jobstab'),
  DISPATCH: translator('navigation.appnavigator.dispatch'),
  DOCUMENTS: translator('navigation.appnavigator.documents'),
  SCANNER: translator('navigation.appnavigator.scanner'),
  FILE_MANAGER: translator('navigation.appnavigator.filemanagertab'),
  TOOLS: translator('navigation.appnavigator.toolstab'),
  REPORTS: translator('navigation.appnavigator.reportstab'),
  PM_CHARTING: translator('navigation.appnavigator.pmcharting'),
  CERTIFICATIONS: translator('navigation.appnavigator.certifications'),
  PM_SETUP: translator('navigation.appnavigator.pmsetup'),
  ASSETS: translator('navigation.appnavigator.assets'),
  ASSET_MAPS: translator('navigation.appnavigator.assetmaps'),
  PEOPLE: translator('navigation.appnavigator.people'),
  INVENTORY: translator('navigation.appnavigator.inventory'),
} as const;

/** Forms and the pickers they share. */
export const AppRoute = {
  FORMS: 'Forms',
  FORM_DETAIL: 'Form Detail',
  SELECTION_LIST: 'Selection List',
  SIGNATURE: 'Signature',
  WORK_ORDER: 'WorkOrder',
  ATTACH_PHOTO: 'Attach Photo',
  EMPLOYEE_LIST: 'Employee List',
  FORM_WORK_ORDER: 'Form Work Order',
  RECENT_LIST: 'Recent',
  FORM_SUBMISSION: 'Form Submission',
  SHARE_INTERNALLY: 'Share Internally',
  SECTIONS: 'Sections',
  EQUIPMENT: 'Equipment',
  EQUIP_ASSOC: 'Equipment Association',
} as const;

export const AssetDetailsRoute = {
  ASSET_DETAILS: translator('scenes.reliability.assetdetails.title'),
  FORMS_NAVIGATOR: 'Forms Navigator',
  WO_TASK_NAVIGATOR: 'Workorder Task Navigator',
  ASSET_JOBS_NAVIGATOR: 'Asset Jobs Navigator',
  FORM_DETAILS_NAVIGATOR: 'Form Details Navigator',
} as const;

/** An asset's work orders and tasks. */
export const WOTaskRoute = {
  WORKORDER_TASK_LIST: 'WorkOrder Task List',
  TASK_LIST: 'Task List',
  TASK_DETAILS: 'Task Details',
  SIGNATURE: 'Reliability Signature',
} as const;

export const InspectionHistoryRoute = {
  INSPECTIONS_LIST: 'Inspection History List',
  HISTORY_DURATION_PICKER: 'History Duration Picker',
} as const;

/** An asset's jobs. */
export const AssetJobsRoute = {
  JOBS_LIST: 'Jobs List',
  JOB_INFO: 'Job Info',
} as const;

export const TaskRoute = {
  TASK_LIST: 'Task List',
  TASK_DETAILS: 'Task Details',
  QR_SCANNER_MODAL: 'QR Scanner',
  EQUIPMENT: 'Equipment',
  EQUIP_ASSOC: 'Equipment Association',
  INVENTORY_ASSOCIATION_LIST: 'Associate Inventory',
  INVENTORY_ASSOCIATION_DETAILS: 'Associate Inventory Details',
  ASSET_DETAILS: translator('scenes.reliability.assetdetails.title'),
} as const;

export const ReliabilityRoute = {
  BOARDS: 'Select a Board',
  EQUIPMENT: 'Equipment',
  LANDING: 'Maintenance',
  WORK_ORDERS: 'Work Orders',
  SIGNATURE: 'Reliability Signature',
  FORM_DETAIL: 'Reliability Forms Detail',
  FORM_SUBMISSION: 'Reliability Forms Submission',
  RECENT_LIST: 'Reliability Recents List',
  EMPLOYEE_LIST: 'Reliability Employee List',
  COMMENT_LIST: 'Reliability Comment List',
  INSPECTIONS_LIST: 'Reliability Inspections List',
  TASKS_NAVIGATOR: 'Tasks Navigator',
  COMPLETION: 'Completion View',
  WORK_ORDER: 'Reliability WorkOrder',
} as const;

export const TimeRoute = {
  LANDING: 'Landing',
  ASSIGNMENT_DETAILS: 'Assignment Details',
  ASSET_DETAILS: 'time_asset_details',
  JOBS: 'time_jobs',
  TASK: 'time_task',
  WORK_ORDER_TASK_LIST: 'time_work_order_task_list',
} as const;

export const JobsRoute = {
  LANDING: 'Landing',
  JOB_INFO: 'Job Info',
  LINE_ITEMS_AND_PARTS: 'Line Items',
  WORK_ORDERS: 'Job Work Orders',
  JOBS_LIST: 'Jobs List',
  ASSIGNMENT_DETAILS: 'Assignment Details',
  PREWORKAUTH_DETAILS: 'Prework-Auth Details',
} as const;

export const CreateJobRoute = {
  CREATE_JOB_SCREEN: 'Create Job',
  BUILD_JOB_SCREEN: 'Job Builder',
} as const;

export const InventoryRoute = {
  INVENTORY: 'Inventory',
  INVENTORY_LIST: 'Inventory List',
  INVENTORY_DETAILS: 'Inventory Details',
  SELECT_WORK_ORDER: 'Select WorkOrder',
  SELECT_WORK_ORDER_TASK: 'Select WorkOrder Task',
  SELECT_JOB: 'Select Job',
  CHECK_OUT: 'Checkout',
  CHECK_IN: 'Checkin',
  PURCHASE_REQUESTS: 'My Requests',
} as const;

export const CertificationsRoute = {
  CERTIFICATIONS: 'Certifications',
  CERTIFICATION_DETAILS: 'Certification Details',
  CERTIFICATION: 'Certification',
  MY_CERTIFICATIONS: 'My Certifications',
  RENEW_CERTIFICATION: 'Renew Certification',
} as const;

export const PMSetupRoute = {
  PM_SETUP: translator('scenes.pmsetup.route.pmsetup'),
  PM_UNGROUPED_ASSETS: translator('scenes.pmsetup.route.pmungroupedassets'),
  PM_ASSET_GROUP: translator('global.entities.assetgroups'),
  PM_ASSET_GROUP_UNSCHEDULED: translator('scenes.pmsetup.route.pmassetgroupunscheduled'),
  PM_NEW_ROUTE: translator('scenes.pmsetup.route.newroute'),
  PM_ROUTE: translator('global.entities.routes'),
  PM_ASSET_SUBGROUP: translator('scenes.pmsetup.route.pmassetsubgroup'),
} as const;

/** Also hosts the features whose tabs are not in the bottom bar. */
export const ToolsRoute = {
  TOOLS: 'tools',
  SETTINGS: 'settings',
  ADVANCED: translator('scenes.tools.settings.advanced'),
  JOBS: 'jobs',
  EQUIP_ASSOC: 'Equipment Association',
  ASSETS: 'Assets',
  ASSET_MAPS_LIST: 'Asset Map Asset Group List',
  INVENTORY_NAVIGATOR: 'Inventory Navigator',
  EMPLOYEES: 'Employees',
  EMPLOYEE_DETAILS: 'Employee Details',
  HOME_NAVIGATOR: 'Home Navigator',
  TIME_NAVIGATOR: 'Time Navigator',
  MAINTENANCE_NAVIGATOR: 'Maintenance Navigator',
  DOCUMENTS_NAVIGATOR: 'Documents Navigator',
  DISPATCH_NAVIGATOR: 'Dispatch Navigator',
  JOBS_NAVIGATOR: 'Jobs Navigator',
  FILE_MANAGER_NAVIGATOR: 'File Manager Navigator',
  REPORT_NAVIGATOR: 'Report Navigator',
  PROFILE: translator('scenes.tools.toolsscreen.viewprofile'),
  ASSET_DETAILS: translator('scenes.reliability.assetdetails.title'),
  PM_CHARTS: translator('navigation.appnavigator.pmcharting'),
  NOTIFICATIONS: translator('scenes.tools.notifications.title'),
} as const;

export const CommunicationHubRoute = {
  COMMUNICATIONS_HUB: translator('navigation.appnavigator.communicationshub'),
  POSTS: 'Comms Hub New Posts',
  COMMUNICATION_HUB_MESSAGES: 'Comms Hub Messages',
  COMMUNICATION_HUB_EDIT_REPLY: 'Edit Reply',
} as const;

export const HomeRoute = {
  HOME: 'Home2',
} as const;

export const DocumentsRoute = {
  DOCUMENTS: 'Documents',
} as const;

export const FileManagerRoute = {
  FILE_MANAGER: translator('navigation.appnavigator.filemanagertab'),
  FILE_MANAGER_LIST_VIEW: 'File Manager List View',
} as const;

export const ReportsRoute = {
  ALL_REPORTS: translator('navigation.appnavigator.reportstab'),
  REPORT: 'Report',
} as const;

export const ScannerRoute = {
  SCANNER: 'Scanner',
} as const;

export const PMChartRoute = {
  PM_CHARTS: 'PM Charts',
  ASSET_PM_CHART: 'Preventative Maintenance',
  EQUIPMENT: 'Equipment',
  EQUIP_ASSOC: 'Equipment Association',
} as const;
