/*
 * Sorts the lists that can be downloaded into categories and derives the rest from that one table:
 * the groups to ask for, the set of known names and the categories of the progress display.
 * `listOf` leads from the name that a table or record uses to the list that brings its rows, and
 * `getCategories` from list names to the categories to show. A new list therefore belongs in
 * `entityLists`, from where the other values pick it up as the module loads.
 */
import { Images } from '@/app/constants/images';
import type { DownloadCategory } from '@/app/store/downloading';
import { type TextIn, translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { CHART_LISTS } from '@/KorvaneLib/Database/tables/pm/chartData';
import { bringerOf } from '@/platform/syncAgent';

/** The lists that a download brings, by the category under which its progress is shown. */
export const entityLists = {
  formsEntities: ['formTemplates', 'formTemplateCategories', 'formSubmissions'],
  documentEntities: ['files', 'fileCategories', 'companyDocuments'],
  commHubEntities: [
    'messages',
    'messageTags',
    'hubNotifications',
    'webAppNotifications',
    'userEntityMessageSettings',
  ],
  peopleEntities: [
    'users',
    'featureSettings',
    'clients',
    'addresses',
    'states',
    'countries',
    'employees',
    'employeeRoles',
    'roleResources',
    'contacts',
    'globalSettings',
    'userResourceGroups',
    'userSettings',
    'forcedObjects',
    'mobileAppVersions',
  ],
  certificationEntities: ['certifications', 'certificationInstances', 'certificationForms'],
  assetsEntities: [
    'assets',
    'assetTypes',
    'assetClasses',
    'assetSections',
    'assetMakes',
    'assetModels',
    'assetGroups',
    'assetHealthEventColors',
    'assetGroupAssets',
    'assetStatuses',
    'assetLocations',
    'regions',
    'locations',
    'identifiers',
    'customFieldConditions',
    'customFields',
    'customLookups',
    'customLookupValues',
    'presenceActions',
  ],
  fileManagerEntities: [
    'fileManagerColumnFileTags',
    'fileManagerColumns',
    'fileTagInstances',
    'fileTags',
    'appMenuOptions',
  ],
  maintenanceEntities: [
    'taskNotes',
    'taskTags',
    'boards',
    'boardStatuses',
    'boardColumns',
    'workOrders',
    'tasks',
    'taskTypes',
    'taskLayouts',
    'taskLayoutElements',
    'taskCompletionSettings',
    'applicationTypes',
    'components',
    'unitsOfMeasure',
    'maintenanceMethods',
    'taskTemplates',
    'costCodes',
    'costCategories',
    'integrationTypes',
    'fieldRanks',
  ],
  jobsEntities: [
    'billAsTypes',
    'billingUnitsOfMeasure',
    'billAsTypeRates',
    'jobs',
    'assignments',
    'assignmentComments',
    'jobLocations',
    'preworkAuthorizations',
    'jobStatuses',
    'jobPhases',
    'jobTemplates',
    'jobTemplateBillAsTypes',
    'assignmentCollections',
    'assignmentTypes',
    'clientBillAsTypeRates',
    'serviceTickets',
    'specialConditions',
  ],
  timeEntities: ['timers', 'timerTags', 'timeEntryTimerTags', 'timerAssociations'],
  inventoryEntities: [
    'products',
    'productTypes',
    'productUsage',
    'stockrooms',
    'stockroomOrganizations',
    'stockroomOrganizationAreas',
    'stockroomParts',
    'productFamilies',
    'associatedProducts',
    'packageStyles',
    'vendors',
    'purchaseOrders',
    'purchaseOrderRequests',
    'purchaseOrderRequestComments',
  ],
  reportsEntities: ['embedReports', 'embedCategories'],
  /** Only for users who plan maintenance. */
  chartEntities: CHART_LISTS,
} as const;

/** What can be asked for. The server has no other lists. */
export type ListName = (typeof entityLists)[keyof typeof entityLists][number];

/**
 * The chart lists stay out of the groups below, since not every user gets them. They remain in
 * `names` and in the categories, so `listOf` still finds them and their progress can be shown.
 */
const { chartEntities, ...others } = entityLists;

/**
 * One group for each category, in the order of `entityLists`; whoever needs the bare names has to
 * flatten it.
 */
export const globalModelObjects: (readonly ListName[])[] = Object.values(others);

/**
 * The lists are copied, so that a change to a category's `modelObject` never reaches
 * `entityLists`. The label is looked up once, while the module loads.
 */
const category = (
  name: TextIn<'global.sync_categories'>,
  icon: string,
  lists: readonly ListName[],
): DownloadCategory => ({
  icon,
  label: translator(`global.sync_categories.${name}`),
  modelObject: [...lists],
  isDownloaded: false,
});

/**
 * Typed as plain strings, so that `has` accepts a name not yet known to be a list.
 */
const names: ReadonlySet<string> = new Set(Object.values(entityLists).flat());

/** The list that brings the rows which a table or the body of a record calls so; none where nobody can ask for them. */
export function listOf(name: string | null): ListName | undefined {
  // Records may call their rows by another name than the list has, so the registry translates
  // first. A name without a table, or whose table has no list of its own, goes on unchanged.
  const table = Object.values(tables).find(({ postModelObjectName }) => postModelObjectName === name);
  const list = bringerOf(table?.modelObject ?? name ?? '');
  // Checked only after `bringerOf`, because its result is what would be asked for. The check is
  // also what justifies the cast.
  return names.has(list) ? (list as ListName) : undefined;
}

/** In the order in which they are shown. */
export const downloadingCategoriesList: DownloadCategory[] = [
  category('forms', Images.FILE_DOCUMENT, entityLists.formsEntities),
  category('documents', Images.FOLDER, entityLists.documentEntities),
  category('communicationhub', Images.MESSAGE, entityLists.commHubEntities),
  category('people', Images.ACCOUNT_SUPERVISOR_CIRCLE, entityLists.peopleEntities),
  category('certifications', Images.CERTIFICATE, entityLists.certificationEntities),
  category('assets', Images.ALPHA_A_BOX, entityLists.assetsEntities),
  category('filemanager', Images.FOLDER_COG, entityLists.fileManagerEntities),
  category('maintenance', Images.CHECKBOX_MARKED, entityLists.maintenanceEntities),
  category('jobs', Images.CLIPBOARD_LIST, entityLists.jobsEntities),
  category('time', Images.CLOCK_TIME_NINE, entityLists.timeEntities),
  category('inventory', Images.ALPHA_I_BOX, entityLists.inventoryEntities),
  category('reports', Images.CHART_PIE, entityLists.reportsEntities),
  category('pmcharts', Images.MENU, chartEntities),
];

/** What the progress lists: everything, or the categories of these lists, each with those of its own. */
export function getCategories(modelObjects: readonly string[], isFullSync: boolean): DownloadCategory[] {
  // This is the shared array itself, not a copy, and `modelObjects` plays no part: a caller that
  // changed an entry would change it for everybody.
  if (isFullSync) return downloadingCategoriesList;
  const found = new Map<DownloadCategory, string[]>();
  // Categories come in the order in which their first list is named, not in the order of display.
  // For "files", "users", "fileCategories" the result is documents with "files" and
  // "fileCategories", then people with "users". A name that is in no category is left out, and a
  // repeated one is listed twice.
  for (const name of modelObjects) {
    const owner = downloadingCategoriesList.find((one) => one.modelObject.includes(name));
    if (owner) found.set(owner, [...(found.get(owner) ?? []), name]);
  }
  // Each category is copied with its lists narrowed, which leaves the shared one whole for the
  // next full download. Both fields hold the same array, so a change to one shows in the other.
  return [...found].map(([owner, names]) => ({ ...owner, modelObject: names, modelObjectSubset: names }));
}
