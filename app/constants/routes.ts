/*
 * Holds the route names of the app's stacks and tabs, one constant object to a group. At runtime a
 * name is plain text, either written out here or translated at load; the types that the two
 * helpers give exist for the compiler alone. Two routes may therefore be equal as text and still
 * be different names to the compiler, while equal literals in two objects are one name with one
 * set of parameters. `TabRoute` has to come before the objects that read it as they are built, and
 * its texts don't follow a later change of language.
 */
import { type TextKey, translator } from '@/app/strings/translator';

// The compiler finds a route's parameters by the type of its name, so a name may serve in several stacks as long as it
// shows the same screen in all of them.

/** A name that people see, on a tab or a header. It is translated once, when this module loads. */
const translated = <Key extends TextKey>(key: Key) => translator(key) as `text of ${Key}`;

/** A name that another screen bears too: the same text, with a type of its own. */
const namesake = <Name extends string, Stack extends string>(name: Name, _stack: Stack) =>
  name as string as `${Name} in ${Stack}`;

/** Titles of the feature tabs, and their route names. */
export const TabRoute = {
  HOME: translated('navigation.appnavigator.hometab'),
  FORMS: translated('navigation.appnavigator.formstab'),
  RELIBILITY: translated('navigation.appnavigator.reliabilitytab'),
  TIME: translated('navigation.appnavigator.timetab'),
  JOBS: translated('navigation.appnavigator.jobstab'),
  DISPATCH: translated('navigation.appnavigator.dispatch'),
  DOCUMENTS: translated('navigation.appnavigator.documents'),
  SCANNER: translated('navigation.appnavigator.scanner'),
  FILE_MANAGER: translated('navigation.appnavigator.filemanagertab'),
  TOOLS: translated('navigation.appnavigator.toolstab'),
  REPORTS: translated('navigation.appnavigator.reportstab'),
  PM_CHARTING: translated('navigation.appnavigator.pmcharting'),
  CERTIFICATIONS: translated('navigation.appnavigator.certifications'),
  PM_SETUP: translated('navigation.appnavigator.pmsetup'),
  ASSETS: translated('navigation.appnavigator.assets'),
  ASSET_MAPS: translated('navigation.appnavigator.assetmaps'),
  PEOPLE: translated('navigation.appnavigator.people'),
  INVENTORY: translated('navigation.appnavigator.inventory'),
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

/**
 * `ASSET_DETAILS` has the same text as in `TaskRoute` and `ToolsRoute`, but a type of its own.
 * `CERTIFICATIONS` is "Certification Details" at runtime, just like the screen in
 * `CertificationsRoute`; only its type, "Certification Details in asset details", tells them
 * apart.
 */
export const AssetDetailsRoute = {
  ASSET_DETAILS: namesake(translated('scenes.reliability.assetdetails.title'), 'asset details'),
  /** Holds the stack of certifications. */
  CERTIFICATIONS: namesake('Certification Details', 'asset details'),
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

/**
 * Unlike "Reliability Inspections List", which has the same key in `ReliabilityRoute`, this list
 * is a route of its own.
 */
export const InspectionHistoryRoute = {
  INSPECTIONS_LIST: 'Inspection History List',
  HISTORY_DURATION_PICKER: 'History Duration Picker',
} as const;

/** An asset's jobs. */
export const AssetJobsRoute = {
  JOBS_LIST: namesake('Jobs List', 'asset jobs'),
  JOB_INFO: 'Job Info',
} as const;

/**
 * The task list, task details and equipment names are the same literals as in other stacks, so a
 * change to their parameters reaches those stacks too.
 */
export const TaskRoute = {
  TASK_LIST: 'Task List',
  TASK_DETAILS: 'Task Details',
  QR_SCANNER_MODAL: 'QR Scanner',
  EQUIPMENT: 'Equipment',
  EQUIP_ASSOC: 'Equipment Association',
  INVENTORY_ASSOCIATION_LIST: 'Associate Inventory',
  INVENTORY_ASSOCIATION_DETAILS: 'Associate Inventory Details',
  ASSET_DETAILS: translated('scenes.reliability.assetdetails.title'),
} as const;

/**
 * The prefix keeps "Reliability WorkOrder" or "Reliability Employee List" apart from their
 * counterparts in `AppRoute`. "Equipment" has no prefix and is the same name as there, and
 * "Reliability Signature" is shared with `WOTaskRoute`.
 */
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

/**
 * `LANDING` is "Landing" at runtime, as it is in `JobsRoute`, so comparing texts can't tell the
 * two apart. "Assignment Details" is one name for both stacks, while "time_jobs" differs from the
 * "jobs" of `ToolsRoute`.
 */
export const TimeRoute = {
  LANDING: namesake('Landing', 'time'),
  ASSIGNMENT_DETAILS: 'Assignment Details',
  ASSET_DETAILS: 'time_asset_details',
  JOBS: 'time_jobs',
  TASK: 'time_task',
  WORK_ORDER_TASK_LIST: 'time_work_order_task_list',
} as const;

/**
 * "Jobs List" is the plain name here and the namesake in `AssetJobsRoute`: equal text, two types.
 * "Job Info" is a single name in both.
 */
export const JobsRoute = {
  LANDING: namesake('Landing', 'jobs'),
  JOB_INFO: 'Job Info',
  LINE_ITEMS_AND_PARTS: 'Line Items',
  WORK_ORDERS: 'Job Work Orders',
  JOBS_LIST: 'Jobs List',
  ASSIGNMENT_DETAILS: 'Assignment Details',
  PREWORKAUTH_DETAILS: 'Prework-Auth Details',
} as const;

/**
 * No other object here uses these two texts, so neither needs a namesake.
 */
export const CreateJobRoute = {
  CREATE_JOB_SCREEN: 'Create Job',
  BUILD_JOB_SCREEN: 'Job Builder',
} as const;

/**
 * The screen bears its tab's text; the suffix " in dispatch" is in the type only and never reaches
 * a header.
 */
export const DispatchRoute = {
  LANDING: namesake(TabRoute.DISPATCH, 'dispatch'),
} as const;

/**
 * These names are fixed in every language, whereas the tab's name is translated. `INVENTORY` may
 * read like `TabRoute.INVENTORY`, but the two have different types.
 */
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

/**
 * `CERTIFICATIONS` and `LANDING` are both "Certifications" at runtime, so code that compares route
 * names can't tell the stack from its first screen.
 */
export const CertificationsRoute = {
  /** The whole stack, whose first screen is `LANDING`. */
  CERTIFICATIONS: 'Certifications',
  LANDING: namesake('Certifications', 'certifications'),
  CERTIFICATION_DETAILS: 'Certification Details',
  CERTIFICATION: 'Certification',
  MY_CERTIFICATIONS: 'My Certifications',
  RENEW_CERTIFICATION: 'Renew Certification',
} as const;

/**
 * All of these are translated, so two keys with equal translations would give two screens one
 * name. `PM_SETUP` has another key than the tab in `TabRoute`, and need not read the same.
 */
export const PMSetupRoute = {
  /** The whole stack, whose first screen is `LANDING`. */
  PM_SETUP: translated('scenes.pmsetup.route.pmsetup'),
  LANDING: namesake(translated('scenes.pmsetup.route.pmsetup'), 'PM setup'),
  PM_UNGROUPED_ASSETS: translated('scenes.pmsetup.route.pmungroupedassets'),
  PM_ASSET_GROUP: translated('global.entities.assetgroups'),
  PM_ASSET_GROUP_UNSCHEDULED: translated('scenes.pmsetup.route.pmassetgroupunscheduled'),
  PM_NEW_ROUTE: translated('scenes.pmsetup.route.newroute'),
  PM_ROUTE: translated('global.entities.routes'),
  PM_ASSET_SUBGROUP: translated('scenes.pmsetup.route.pmassetsubgroup'),
} as const;

/** Also hosts the features whose tabs are not in the bottom bar. */
export const ToolsRoute = {
  TOOLS: 'tools',
  SETTINGS: 'settings',
  ADVANCED: translated('scenes.tools.settings.advanced'),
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
  PROFILE: translated('scenes.tools.toolsscreen.viewprofile'),
  ASSET_DETAILS: translated('scenes.reliability.assetdetails.title'),
  PM_CHARTS: translated('navigation.appnavigator.pmcharting'),
  NOTIFICATIONS: translated('scenes.tools.notifications.title'),
} as const;

/**
 * `COMMUNICATIONS_HUB` is a tab's name too, though it isn't in `TabRoute`; `TabName` adds it.
 * `LANDING` has the same text, but its type keeps it out of `TabName`.
 */
export const CommunicationHubRoute = {
  /** The whole stack, whose first screen is `LANDING`. */
  COMMUNICATIONS_HUB: translated('navigation.appnavigator.communicationshub'),
  LANDING: namesake(translated('navigation.appnavigator.communicationshub'), 'hub'),
  POSTS: 'Comms Hub New Posts',
  COMMUNICATION_HUB_MESSAGES: 'Comms Hub Messages',
  COMMUNICATION_HUB_EDIT_REPLY: 'Edit Reply',
} as const;

/**
 * Differs even as text from a tab that reads "Home".
 */
export const HomeRoute = {
  HOME: 'Home2',
} as const;

/**
 * Needs no namesake: the literal type differs from that of the translated tab name, even where
 * both read "Documents".
 */
export const DocumentsRoute = {
  DOCUMENTS: 'Documents',
} as const;

/**
 * Reads `TabRoute` while the module loads, so it must stay below it.
 */
export const FileManagerRoute = {
  FILE_MANAGER: namesake(TabRoute.FILE_MANAGER, 'file manager'),
  FILE_MANAGER_LIST_VIEW: 'File Manager List View',
} as const;

/**
 * `ALL_REPORTS` equals the tab's name as text, but can't stand in for it where a `TabName` is
 * asked for.
 */
export const ReportsRoute = {
  ALL_REPORTS: namesake(TabRoute.REPORTS, 'reports'),
  REPORT: 'Report',
} as const;

/**
 * Not the "QR Scanner" of `TaskRoute`, which is a separate name.
 */
export const ScannerRoute = {
  SCANNER: 'Scanner',
} as const;

/**
 * `PM_CHARTS` is fixed text here but translated in `ToolsRoute`, so the two keys don't lead to one
 * name. The equipment names are shared with `AppRoute` and `TaskRoute`.
 */
export const PMChartRoute = {
  PM_CHARTS: 'PM Charts',
  ASSET_PM_CHART: 'Preventative Maintenance',
  EQUIPMENT: 'Equipment',
  EQUIP_ASSOC: 'Equipment Association',
} as const;

/** The route of a bottom tab. */
export type TabName =
  (typeof TabRoute)[keyof typeof TabRoute] | typeof CommunicationHubRoute.COMMUNICATIONS_HUB;
