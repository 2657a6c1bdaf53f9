/** One list of rows: the device's table that holds it, and the column that identifies a row. */
export interface ListInfo {
  /**
   * Look it up rather than derive it from the list's name: `taskNotes` is held in TaskComments,
   * `files` in File and `assetGroupAssets` in AssetGroupAsset. Messages name their entity by this
   * table, which `listByTable` turns back into a list, so no two lists may share one. With a
   * shared table, just one of them could be found.
   */
  table: string;
  /**
   * Often the singular of the list's name with "ID", but not reliably: `productUsage` has
   * taskProductID, `taskTags` has tagID and `componentTaskRoutes` has mobileID. Two lists may use
   * the same column name, as `jobs` and `jobsDispatch` do with jobID, so a key alone doesn't tell
   * the list. Applying a message depends on it twice: a new row without a non-empty string in this
   * column is refused, and a patched row gets its old value back.
   */
  key: string;
}

/** The lists that a full download asks for by name. */
const downloadable = {
  addresses: { table: 'Addresses', key: 'addressID' },
  appMenuOptions: { table: 'AppMenuOptions', key: 'appMenuOptionID' },
  applicationTypes: { table: 'ApplicationTypes', key: 'applicationTypeID' },
  assetClasses: { table: 'AssetClasses', key: 'assetClassID' },
  assetGroupAssets: { table: 'AssetGroupAsset', key: 'assetGroupAssetID' },
  assetGroups: { table: 'AssetGroups', key: 'assetGroupID' },
  assetHealthEventColors: { table: 'AssetHealthEventColor', key: 'assetHealthEventColorID' },
  assetLocations: { table: 'AssetLocation', key: 'assetLocationID' },
  assetMakes: { table: 'AssetMake', key: 'assetMakeID' },
  assetModels: { table: 'AssetModel', key: 'assetModelID' },
  assetSections: { table: 'AssetSections', key: 'assetSectionID' },
  assetStatuses: { table: 'AssetStatus', key: 'assetStatusID' },
  assetTypes: { table: 'AssetType', key: 'assetTypeID' },
  assets: { table: 'Asset', key: 'assetID' },
  assignmentCollections: { table: 'AssignmentCollections', key: 'assignmentCollectionID' },
  assignmentComments: { table: 'AssignmentComments', key: 'assignmentCommentID' },
  assignmentTypes: { table: 'AssignmentTypes', key: 'assignmentTypeID' },
  assignments: { table: 'Assignments', key: 'assignmentID' },
  associatedProducts: { table: 'AssociatedProducts', key: 'associatedProductID' },
  billAsTypeRates: { table: 'BillAsTypeRates', key: 'billAsTypeRateID' },
  billAsTypes: { table: 'BillAsTypes', key: 'billAsTypeID' },
  billingUnitsOfMeasure: { table: 'BillingUnitsOfMeasure', key: 'billingUnitOfMeasureID' },
  boardColumns: { table: 'BoardColumns', key: 'boardColumnID' },
  boardStatuses: { table: 'BoardStatuses', key: 'boardStatusID' },
  boards: { table: 'Boards', key: 'boardID' },
  certificationForms: { table: 'CertificationForms', key: 'certificationFormID' },
  certificationInstances: { table: 'CertificationInstances', key: 'certificationInstanceID' },
  certifications: { table: 'Certifications', key: 'certificationID' },
  clientBillAsTypeRates: { table: 'ClientBillAsTypeRates', key: 'clientBillAsTypeRateID' },
  clients: { table: 'Client', key: 'clientID' },
  companyDocuments: { table: 'CompanyDocuments', key: 'companyDocumentID' },
  componentTaskRoutes: { table: 'ComponentTaskRoutes', key: 'mobileID' },
  componentTasks: { table: 'ComponentTasks', key: 'componentTaskID' },
  components: { table: 'Components', key: 'componentID' },
  contacts: { table: 'Contacts', key: 'contactID' },
  costCategories: { table: 'CostCategories', key: 'costCategoryID' },
  costCodes: { table: 'CostCodes', key: 'costCodeID' },
  countries: { table: 'Countries', key: 'countryID' },
  customFieldConditions: { table: 'CustomFieldConditions', key: 'customFieldConditionID' },
  customFields: { table: 'CustomFields', key: 'customFieldID' },
  customLookupValues: { table: 'CustomLookupValues', key: 'customLookupValueID' },
  customLookups: { table: 'CustomLookups', key: 'customLookupID' },
  embedCategories: { table: 'EmbedCategories', key: 'embedCategoryID' },
  embedReports: { table: 'EmbedReport', key: 'embedReportID' },
  employeeRoles: { table: 'EmployeeRole', key: 'employeeRoleID' },
  employees: { table: 'Employee', key: 'employeeID' },
  featureSettings: { table: 'FeatureSettings', key: 'featureID' },
  fieldRanks: { table: 'FieldRanks', key: 'fieldRankID' },
  fileCategories: { table: 'FileCategories', key: 'fileCategoryID' },
  fileManagerColumnFileTags: { table: 'FileManagerColumnFileTags', key: 'fileManagerColumnFileTagID' },
  fileManagerColumns: { table: 'FileManagerColumns', key: 'fileManagerColumnID' },
  fileTagInstances: { table: 'FileTagInstances', key: 'fileTagInstanceID' },
  fileTags: { table: 'FileTags', key: 'fileTagID' },
  files: { table: 'File', key: 'fileID' },
  forcedObjects: { table: 'ForcedObjects', key: 'forcedObjectID' },
  formSubmissions: { table: 'FormSubmission', key: 'formSubmissionID' },
  formTemplateCategories: { table: 'FormTemplateCategory', key: 'formTemplateCategoryID' },
  formTemplates: { table: 'FormTemplate', key: 'formTemplateID' },
  globalSettings: { table: 'GlobalSettings', key: 'globalSettingID' },
  hubNotifications: { table: 'HubNotification', key: 'hubNotificationID' },
  identifiers: { table: 'Identifiers', key: 'identifierID' },
  integrationTypes: { table: 'IntegrationTypes', key: 'integrationTypeID' },
  jobLocations: { table: 'JobLocations', key: 'jobLocationID' },
  jobPhases: { table: 'JobPhases', key: 'jobPhaseID' },
  jobStatuses: { table: 'JobStatuses', key: 'jobStatusID' },
  jobTemplateBillAsTypes: { table: 'JobTemplateBillAsTypes', key: 'jobTemplateBillAsTypeID' },
  jobTemplates: { table: 'JobTemplates', key: 'jobTemplateID' },
  jobs: { table: 'Jobs', key: 'jobID' },
  locations: { table: 'Location', key: 'locationID' },
  maintenanceMethods: { table: 'MaintenanceMethods', key: 'maintenanceMethodTypeID' },
  messageTags: { table: 'MessageTag', key: 'messageTagID' },
  messages: { table: 'Message', key: 'messageID' },
  mobileAppVersions: { table: 'MobileAppVersions', key: 'mobileAppVersionID' },
  packageStyles: { table: 'PackageStyles', key: 'packageStyleID' },
  presenceActions: { table: 'PresenceAction', key: 'presenceActionID' },
  preworkAuthorizations: { table: 'PreworkAuthorizations', key: 'preworkAuthorizationID' },
  productFamilies: { table: 'ProductFamilies', key: 'productFamilyID' },
  productTypes: { table: 'ProductTypes', key: 'productTypeID' },
  productUsage: { table: 'ProductUsage', key: 'taskProductID' },
  products: { table: 'Products', key: 'productID' },
  programAssets: { table: 'ProgramAssets', key: 'programAssetID' },
  programComponentTasks: { table: 'ProgramComponentTasks', key: 'programComponentTaskID' },
  programComponents: { table: 'ProgramComponents', key: 'programComponentID' },
  programSections: { table: 'ProgramSections', key: 'programSectionID' },
  programs: { table: 'Programs', key: 'programID' },
  purchaseOrderRequestComments: {
    table: 'PurchaseOrderRequestComments',
    key: 'purchaseOrderRequestCommentID',
  },
  purchaseOrderRequests: { table: 'PurchaseOrderRequests', key: 'purchaseOrderRequestID' },
  purchaseOrders: { table: 'PurchaseOrders', key: 'purchaseOrderID' },
  regions: { table: 'Region', key: 'regionID' },
  roleResources: { table: 'RoleResources', key: 'roleResourceMobileID' },
  routes: { table: 'Routes', key: 'routeID' },
  serviceTickets: { table: 'ServiceTickets', key: 'serviceTicketID' },
  specialConditions: { table: 'SpecialConditions', key: 'specialConditionID' },
  states: { table: 'States', key: 'stateID' },
  stockroomOrganizationAreas: { table: 'StockroomOrganizationArea', key: 'stockroomOrganizationAreaID' },
  stockroomOrganizations: { table: 'StockroomOrganization', key: 'stockroomOrganizationID' },
  stockroomParts: { table: 'StockroomPart', key: 'stockroomPartID' },
  stockrooms: { table: 'Stockroom', key: 'stockroomID' },
  taskCompletionSettings: { table: 'TaskCompletionSettings', key: 'taskCompletionSettingsID' },
  taskLayoutElements: { table: 'TaskLayoutElements', key: 'taskLayoutElementID' },
  taskLayouts: { table: 'TaskLayouts', key: 'taskLayoutID' },
  taskNotes: { table: 'TaskComments', key: 'taskNoteID' },
  taskTags: { table: 'TaskTags', key: 'tagID' },
  taskTemplates: { table: 'TaskTemplates', key: 'taskTemplateID' },
  taskTypes: { table: 'TaskTypes', key: 'taskTypeID' },
  tasks: { table: 'Tasks', key: 'taskID' },
  timeEntryTimerTags: { table: 'TimeEntryTimerTags', key: 'timeEntryTimerTagID' },
  timerAssociations: { table: 'TimerAssociations', key: 'timerAssociationID' },
  timerTags: { table: 'TimerTags', key: 'timerTagID' },
  timers: { table: 'Timers', key: 'timerID' },
  unitsOfMeasure: { table: 'UnitsOfMeasure', key: 'unitOfMeasureID' },
  userEntityMessageSettings: { table: 'UserEntityMessageSettings', key: 'userEntityMessageSettingID' },
  userResourceGroups: { table: 'UserResourceGroups', key: 'resourceGroupID' },
  userSettings: { table: 'UserSetting', key: 'userSettingID' },
  users: { table: 'User', key: 'userID' },
  vendors: { table: 'Vendor', key: 'vendorID' },
  webAppNotifications: { table: 'WebAppNotifications', key: 'webAppNotificationID' },
  workOrders: { table: 'WorkOrders', key: 'workOrderID' },
} as const satisfies Record<string, ListInfo>;

/** Lists that never come by their own name: with their parents, or as online data. */
const companions = {
  formItems: { table: 'FormItem', key: 'formItemID' },
  fieldValues: { table: 'FieldValues', key: 'fieldValueID' },
  reactions: { table: 'Reactions', key: 'reactionID' },
  formTasks: { table: 'FormTasks', key: 'formTaskID' },
  customFieldValues: { table: 'CustomFieldValues', key: 'fieldValueMobileID' },
  jobsDispatch: { table: 'JobsDispatch', key: 'jobID' },
} as const satisfies Record<string, ListInfo>;

/**
 * The names come from the two objects themselves, so a new entry there extends this type without
 * further work. That needs `as const satisfies`: it checks each entry against `ListInfo` but keeps
 * the literal keys. Annotating the objects as a record of strings would widen this to `string`,
 * and a misspelt name in `companionsOf` or `personalLists` would then compile.
 */
export type ListName = keyof typeof downloadable | keyof typeof companions;

/**
 * Both kinds together, for code that has a list's name and needs its table or key. The declared
 * type gives each entry as a plain `ListInfo`, so `lists[list].key` is a string whichever list it
 * is. If a name stood in both objects the companion's entry would win, so keep the names apart.
 */
export const lists: Readonly<Record<ListName, ListInfo>> = { ...downloadable, ...companions };
/**
 * The companions are left out on purpose: `formItems`, for one, is reached through `companionsOf`
 * under `formSubmissions`. The cast is needed because `Object.keys` promises mere strings, and it
 * holds because the keys come straight from the object above. They stand in the order of
 * declaration.
 */
export const downloadableLists = Object.keys(downloadable) as ListName[];

/**
 * Tells whether a string from outside names a list, and narrows its type so that it can index
 * `lists`. `Object.hasOwn` looks at the object's own keys only, whereas `in` would also accept
 * inherited names such as "toString". Case counts: "timers" is a list, while "Timers" is its table
 * and gives false.
 */
export const isListName = (name: string): name is ListName => Object.hasOwn(lists, name);

/**
 * `lists` turned round once, when the module loads: the entry `timers` with the table Timers
 * becomes "Timers" leading to "timers". A later entry replaces an earlier one with the same table,
 * which is why tables have to be unique. The cast restores the type that `Object.entries` loses.
 */
const listOfTable = new Map(Object.entries(lists).map(([list, { table }]) => [table, list as ListName]));

/**
 * The match is exact, so "TaskComments" gives `taskNotes` but "taskNotes" gives undefined. Callers
 * have to allow for that: `changeOf` falls back on this when the body names no list and refuses
 * the message if it finds none here either, while in `creationsOf` an unknown table means that no
 * row counts as the message's own.
 */
export const listByTable = (table: string): ListName | undefined => listOfTable.get(table);

/** Rows that travel in the answers of another list, since the app never asks for them by name. */
export const companionsOf: Partial<Record<ListName, readonly ListName[]>> = {
  customFields: ['fieldValues', 'customFieldValues'],
  formSubmissions: ['formItems', 'formTasks'],
  messages: ['reactions'],
};

/** Lists in which each user has rows of their own. */
export const personalLists: ReadonlySet<ListName> = new Set<ListName>([
  'forcedObjects',
  'hubNotifications',
  'userEntityMessageSettings',
  'userResourceGroups',
  'userSettings',
]);
