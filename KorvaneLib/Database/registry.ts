/*
 * Creates one object per local table when the module is loaded, and connects them: first the whole
 * collection is built, then it is handed to each table, then the database service gets the schema
 * derived from them. Importing the module is therefore enough to set all this up. Code that knows
 * its table takes it from `tables`; code that only has a name or number from data goes through the
 * lookups, which search the same objects and give undefined if nothing matches. Work that must be
 * stored as a whole goes through `inTransaction`, which supplies table objects for it.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { databaseService } from '@/platform/database';
import type { Table } from './Table';
import { AssetClassesTable } from './tables/assets/AssetClassesTable';
import { AssetHealthEventColorTable } from './tables/assets/AssetHealthEventColorTable';
import { AssetLocationTable } from './tables/assets/AssetLocationTable';
import { AssetMakeTable } from './tables/assets/AssetMakeTable';
import { AssetModelTable } from './tables/assets/AssetModelTable';
import { AssetSectionsTable } from './tables/assets/AssetSectionsTable';
import { AssetStatusTable } from './tables/assets/AssetStatusTable';
import { AssetTable } from './tables/assets/AssetTable';
import { AssetTypeTable } from './tables/assets/AssetTypeTable';
import { ComponentsTable } from './tables/assets/ComponentsTable';
import { BillAsTypeRatesTable } from './tables/billing/BillAsTypeRatesTable';
import { BillAsTypesTable } from './tables/billing/BillAsTypesTable';
import { BillingUnitsOfMeasureTable } from './tables/billing/BillingUnitsOfMeasureTable';
import { ClientBillAsTypeRatesTable } from './tables/billing/ClientBillAsTypeRatesTable';
import { CertificationFormsTable } from './tables/certifications/CertificationFormsTable';
import { CertificationInstancesTable } from './tables/certifications/CertificationInstancesTable';
import { CertificationsTable } from './tables/certifications/CertificationsTable';
import { CompanyDocumentsTable } from './tables/files/CompanyDocumentsTable';
import { FileCategoriesTable } from './tables/files/FileCategoriesTable';
import { FileManagerColumnFileTagsTable } from './tables/files/FileManagerColumnFileTagsTable';
import { FileManagerColumnsTable } from './tables/files/FileManagerColumnsTable';
import { FileTable } from './tables/files/FileTable';
import { FileTagInstancesTable } from './tables/files/FileTagInstancesTable';
import { FileTagsTable } from './tables/files/FileTagsTable';
import { CustomFieldConditionsTable } from './tables/forms/CustomFieldConditionsTable';
import { CustomFieldsTable } from './tables/forms/CustomFieldsTable';
import { CustomFieldValuesTable } from './tables/forms/CustomFieldValuesTable';
import { CustomLookupsTable } from './tables/forms/CustomLookupsTable';
import { CustomLookupValuesTable } from './tables/forms/CustomLookupValuesTable';
import { FieldValuesTable } from './tables/forms/FieldValuesTable';
import { FormItemTable } from './tables/forms/FormItemTable';
import { FormSubmissionTable } from './tables/forms/FormSubmissionTable';
import { FormTasksTable } from './tables/forms/FormTasksTable';
import { FormTemplateCategoryTable } from './tables/forms/FormTemplateCategoryTable';
import { FormTemplateTable } from './tables/forms/FormTemplateTable';
import { HubNotificationTable } from './tables/hub/HubNotificationTable';
import { MessageTable } from './tables/hub/MessageTable';
import { MessageTagTable } from './tables/hub/MessageTagTable';
import { ReactionsTable } from './tables/hub/ReactionsTable';
import { UserEntityMessageSettingsTable } from './tables/hub/UserEntityMessageSettingsTable';
import { AssociatedProductsTable } from './tables/inventory/AssociatedProductsTable';
import { PackageStylesTable } from './tables/inventory/PackageStylesTable';
import { ProductFamiliesTable } from './tables/inventory/ProductFamiliesTable';
import { ProductsTable } from './tables/inventory/ProductsTable';
import { ProductTypesTable } from './tables/inventory/ProductTypesTable';
import { ProductUsageTable } from './tables/inventory/ProductUsageTable';
import { PurchaseOrderRequestComments } from './tables/inventory/PurchaseOrderRequestComments';
import { PurchaseOrderRequests } from './tables/inventory/PurchaseOrderRequests';
import { PurchaseOrdersTable } from './tables/inventory/PurchaseOrdersTable';
import { StockroomOrganizationAreaTable } from './tables/inventory/StockroomOrganizationAreaTable';
import { StockroomOrganizationTable } from './tables/inventory/StockroomOrganizationTable';
import { StockroomPartTable } from './tables/inventory/StockroomPartTable';
import { StockroomTable } from './tables/inventory/StockroomTable';
import { VendorTable } from './tables/inventory/VendorTable';
import { AssignmentCollectionsTable } from './tables/jobs/AssignmentCollectionsTable';
import { AssignmentCommentsTable } from './tables/jobs/AssignmentCommentsTable';
import { AssignmentsTable } from './tables/jobs/AssignmentsTable';
import { AssignmentTypesTable } from './tables/jobs/AssignmentTypesTable';
import { ClientTable } from './tables/jobs/ClientTable';
import { ContactsTable } from './tables/jobs/ContactsTable';
import { ForcedObjectsTable } from './tables/jobs/ForcedObjectsTable';
import { JobLocationsTable } from './tables/jobs/JobLocationsTable';
import { JobPhasesTable } from './tables/jobs/JobPhasesTable';
import { JobsDispatchTable } from './tables/jobs/JobsDispatchTable';
import { JobsTable } from './tables/jobs/JobsTable';
import { JobStatusesTable } from './tables/jobs/JobStatusesTable';
import { JobTemplateBillAsTypesTable } from './tables/jobs/JobTemplateBillAsTypesTable';
import { JobTemplatesTable } from './tables/jobs/JobTemplatesTable';
import { PreworkAuthorizationsTable } from './tables/jobs/PreworkAuthorizationsTable';
import { ServiceTicketsTable } from './tables/jobs/ServiceTicketsTable';
import { SpecialConditionsTable } from './tables/jobs/SpecialConditionsTable';
import { ApplicationTypesTable } from './tables/maintenance/ApplicationTypesTable';
import { BoardColumnsTable } from './tables/maintenance/BoardColumnsTable';
import { BoardsTable } from './tables/maintenance/BoardsTable';
import { BoardStatusesTable } from './tables/maintenance/BoardStatusesTable';
import { FieldRanksTable } from './tables/maintenance/FieldRanksTable';
import { IntegrationTypesTable } from './tables/maintenance/IntegrationTypesTable';
import { MaintenanceMethodsTable } from './tables/maintenance/MaintenanceMethodsTable';
import { TaskCommentsTable } from './tables/maintenance/TaskCommentsTable';
import { TaskCompletionSettingsTable } from './tables/maintenance/TaskCompletionSettingsTable';
import { TaskLayoutElementsTable } from './tables/maintenance/TaskLayoutElementsTable';
import { TaskLayoutsTable } from './tables/maintenance/TaskLayoutsTable';
import { TasksTable } from './tables/maintenance/TasksTable';
import { TaskTagsTable } from './tables/maintenance/TaskTagsTable';
import { TaskTemplatesTable } from './tables/maintenance/TaskTemplatesTable';
import { TaskTypesTable } from './tables/maintenance/TaskTypesTable';
import { WorkOrdersTable } from './tables/maintenance/WorkOrdersTable';
import { EmployeeRoleTable } from './tables/people/EmployeeRoleTable';
import { EmployeeTable } from './tables/people/EmployeeTable';
import { RoleResourcesTable } from './tables/people/RoleResourcesTable';
import { UserResourceGroupsTable } from './tables/people/UserResourceGroupsTable';
import { UserTable } from './tables/people/UserTable';
import { AssetGroupAssetTable } from './tables/pm/AssetGroupAssetTable';
import { AssetGroupsTable } from './tables/pm/AssetGroupsTable';
import { ComponentTaskRoutesTable } from './tables/pm/ComponentTaskRoutesTable';
import { ComponentTasksTable } from './tables/pm/ComponentTasksTable';
import { ProgramAssetsTable } from './tables/pm/ProgramAssetsTable';
import { ProgramComponentsTable } from './tables/pm/ProgramComponentsTable';
import { ProgramComponentTasksTable } from './tables/pm/ProgramComponentTasksTable';
import { ProgramDebtsTable } from './tables/pm/ProgramDebtsTable';
import { ProgramSectionTable } from './tables/pm/ProgramSectionTable';
import { ProgramsTable } from './tables/pm/ProgramsTable';
import { RoutesTable } from './tables/pm/RoutesTable';
import { PATCHTable } from './tables/queue/PATCHTable';
import { POSTTable } from './tables/queue/POSTTable';
import { AddressesTable } from './tables/reference/AddressesTable';
import { CostCategoriesTable } from './tables/reference/CostCategoriesTable';
import { CountriesTable } from './tables/reference/CountriesTable';
import { LocationTable } from './tables/reference/LocationTable';
import { RegionTable } from './tables/reference/RegionTable';
import { StatesTable } from './tables/reference/StatesTable';
import { UnitsOfMeasureTable } from './tables/reference/UnitsOfMeasureTable';
import { EmbedCategoriesTable } from './tables/reports/EmbedCategoriesTable';
import { EmbedReportTable } from './tables/reports/EmbedReportTable';
import { IdentifiersTable } from './tables/scanning/IdentifiersTable';
import { PresenceActionTable } from './tables/scanning/PresenceActionTable';
import { AppMenuOptionsTable } from './tables/settings/AppMenuOptionsTable';
import { FeatureSettingsTable } from './tables/settings/FeatureSettingsTable';
import { GlobalSettingsTable } from './tables/settings/GlobalSettingsTable';
import { MobileAppVersionsTable } from './tables/settings/MobileAppVersionsTable';
import { UserSettingTable } from './tables/settings/UserSettingTable';
import { WebAppNotificationsTable } from './tables/settings/WebAppNotificationsTable';
import { CostCodesTable } from './tables/time/CostCodesTable';
import { TimeEntryTimerTagsTable } from './tables/time/TimeEntryTimerTagsTable';
import { TimerAssociationsTable } from './tables/time/TimerAssociationsTable';
import { TimersTable } from './tables/time/TimersTable';
import { TimerTagsTable } from './tables/time/TimerTagsTable';
import { runInTransaction } from './transaction';

/** Every local table, by the name under which code reaches it. */
export const tables = {
  POST: new POSTTable(),
  PATCH: new PATCHTable(),
  Asset: new AssetTable(),
  AssetSections: new AssetSectionsTable(),
  AssetType: new AssetTypeTable(),
  Boards: new BoardsTable(),
  BoardColumns: new BoardColumnsTable(),
  BoardStatuses: new BoardStatusesTable(),
  Tasks: new TasksTable(),
  TaskComments: new TaskCommentsTable(),
  TaskCompletionSettings: new TaskCompletionSettingsTable(),
  TaskLayouts: new TaskLayoutsTable(),
  TaskLayoutElements: new TaskLayoutElementsTable(),
  TaskTags: new TaskTagsTable(),
  TaskTypes: new TaskTypesTable(),
  WorkOrders: new WorkOrdersTable(),
  ApplicationTypes: new ApplicationTypesTable(),
  Components: new ComponentsTable(),
  FieldRanks: new FieldRanksTable(),
  MaintenanceMethods: new MaintenanceMethodsTable(),
  Identifiers: new IdentifiersTable(),
  ComponentTasks: new ComponentTasksTable(),
  AssetClasses: new AssetClassesTable(),
  AssetMake: new AssetMakeTable(),
  AssetModel: new AssetModelTable(),
  IntegrationTypes: new IntegrationTypesTable(),
  AssetGroups: new AssetGroupsTable(),
  Routes: new RoutesTable(),
  ComponentTaskRoutes: new ComponentTaskRoutesTable(),
  Programs: new ProgramsTable(),
  ProgramComponents: new ProgramComponentsTable(),
  ProgramComponentTasks: new ProgramComponentTasksTable(),
  ProgramAssets: new ProgramAssetsTable(),
  ProgramSections: new ProgramSectionTable(),
  ProgramDebts: new ProgramDebtsTable(),
  AssetGroupAssetTable: new AssetGroupAssetTable(),
  AssetHealthEventColorTable: new AssetHealthEventColorTable(),
  CertificationsTable: new CertificationsTable(),
  TaskTemplates: new TaskTemplatesTable(),
  AssetStatus: new AssetStatusTable(),
  PresenceAction: new PresenceActionTable(),
  Assignments: new AssignmentsTable(),
  AssignmentComments: new AssignmentCommentsTable(),
  BillAsTypes: new BillAsTypesTable(),
  BillingUnitsOfMeasure: new BillingUnitsOfMeasureTable(),
  BillAsTypeRates: new BillAsTypeRatesTable(),
  Contacts: new ContactsTable(),
  Jobs: new JobsTable(),
  JobLocations: new JobLocationsTable(),
  Products: new ProductsTable(),
  ProductTypes: new ProductTypesTable(),
  ProductUsage: new ProductUsageTable(),
  ProductFamilies: new ProductFamiliesTable(),
  PackageStyles: new PackageStylesTable(),
  Timers: new TimersTable(),
  Client: new ClientTable(),
  TimerTags: new TimerTagsTable(),
  ServiceTickets: new ServiceTicketsTable(),
  PreworkAuthorizations: new PreworkAuthorizationsTable(),
  AssociatedProducts: new AssociatedProductsTable(),
  PurchaseOrdersTable: new PurchaseOrdersTable(),
  PurchaseOrderRequests: new PurchaseOrderRequests(),
  PurchaseOrderRequestComments: new PurchaseOrderRequestComments(),
  JobPhases: new JobPhasesTable(),
  JobStatuses: new JobStatusesTable(),
  JobTemplates: new JobTemplatesTable(),
  JobTemplateBillAsTypes: new JobTemplateBillAsTypesTable(),
  ForcedObjects: new ForcedObjectsTable(),
  SpecialConditions: new SpecialConditionsTable(),
  AssignmentTypes: new AssignmentTypesTable(),
  AssignmentCollections: new AssignmentCollectionsTable(),
  ClientBillAsTypeRates: new ClientBillAsTypeRatesTable(),
  JobsDispatch: new JobsDispatchTable(),
  VenderTable: new VendorTable(),
  StockroomTable: new StockroomTable(),
  StockroomOrganizationTable: new StockroomOrganizationTable(),
  StockroomOrganizationAreaTable: new StockroomOrganizationAreaTable(),
  StockroomPartTable: new StockroomPartTable(),
  TimeEntryTimerTags: new TimeEntryTimerTagsTable(),
  TimerAssociations: new TimerAssociationsTable(),
  CostCodes: new CostCodesTable(),
  Employee: new EmployeeTable(),
  EmployeeRole: new EmployeeRoleTable(),
  FormItem: new FormItemTable(),
  FormSubmission: new FormSubmissionTable(),
  FormTemplate: new FormTemplateTable(),
  FormTemplateCategories: new FormTemplateCategoryTable(),
  Location: new LocationTable(),
  UnitsOfMeasure: new UnitsOfMeasureTable(),
  CustomFields: new CustomFieldsTable(),
  CustomFieldValues: new CustomFieldValuesTable(),
  Addresses: new AddressesTable(),
  States: new StatesTable(),
  Countries: new CountriesTable(),
  Region: new RegionTable(),
  File: new FileTable(),
  User: new UserTable(),
  CompanyDocuments: new CompanyDocumentsTable(),
  CustomLookups: new CustomLookupsTable(),
  CustomLookupValues: new CustomLookupValuesTable(),
  FeatureSettings: new FeatureSettingsTable(),
  GlobalSettings: new GlobalSettingsTable(),
  RoleResources: new RoleResourcesTable(),
  UserResourceGroupsTable: new UserResourceGroupsTable(),
  WebAppNotifications: new WebAppNotificationsTable(),
  AppMenuOptions: new AppMenuOptionsTable(),
  FileTags: new FileTagsTable(),
  FileTagInstances: new FileTagInstancesTable(),
  FileManagerColumns: new FileManagerColumnsTable(),
  FileManagerColumnFileTags: new FileManagerColumnFileTagsTable(),
  EmbedReportTable: new EmbedReportTable(),
  EmbedCategoriesTable: new EmbedCategoriesTable(),
  MobileAppVersionsTable: new MobileAppVersionsTable(),
  CertificationInstancesTable: new CertificationInstancesTable(),
  UserSetting: new UserSettingTable(),
  Message: new MessageTable(),
  MessageTag: new MessageTagTable(),
  HubNotification: new HubNotificationTable(),
  CertificationForms: new CertificationFormsTable(),
  CostCategories: new CostCategoriesTable(),
  CustomFieldConditions: new CustomFieldConditionsTable(),
  FieldValues: new FieldValuesTable(),
  FormTasks: new FormTasksTable(),
  AssetLocation: new AssetLocationTable(),
  ReactionsTable: new ReactionsTable(),
  UserEntityMessageSettingsTable: new UserEntityMessageSettingsTable(),
  FileCategoriesTable: new FileCategoriesTable(),
};

/**
 * Derived from the object itself, so each key keeps its own class: `Tables['WorkOrders']` is
 * `WorkOrdersTable`, with its own methods, and not just a `Table`. A new entry in `tables` shows
 * up here by itself, and a misspelt key fails to compile. Annotating `tables` with a general
 * record type would lose both.
 */
export type Tables = typeof tables;

/**
 * The same objects as in `tables`, seen through their common type. Their order is that in which
 * the keys are written above, and the lookups go through them in this order, so the first of two
 * equal matches would win. The list is taken once: a table that is put into `tables` later would
 * neither be found nor be part of the schema.
 */
const allTables: readonly Table[] = Object.values(tables);
// Can't be done in the constructors: while the object literal is being evaluated, `tables` isn't
// initialised yet, and reading it would throw. Only after the last table is constructed can each
// be given the collection, with itself in it. Until this loop has run, a table has not been given
// the others, so nothing that needs them belongs in a table's constructor.
for (const table of allTables) table.setTables(tables);

// Runs on import, before code that imports this module can call any of its functions. Everything
// the schema says comes from the table objects, so a table is declared in one place and is known
// to the database by being listed in `tables`. A table with `expirable` set gets `sparseIndexes`
// of `['expirationDate']` in addition to its own `indexes`; the others get an empty list.
// `removeOutdated` goes by this schema too: it takes the table names and primary keys for its
// deletes from there.
databaseService.setSchema(
  allTables.map(({ tableName, type, modelObject, columnDefinitions, indexes, expirable }) => ({
    tableName,
    primaryKey: type.primaryKey,
    modelObject,
    columns: columnDefinitions,
    indexes,
    sparseIndexes: expirable ? ['expirationDate'] : [],
  })),
);

/**
 * Goes by the name in the database, which is not always the key in `tables`: "Vendor" finds
 * `tables.VenderTable`, while "VenderTable" finds nothing. The result is a plain `Table`, without
 * the methods of the particular class, so this is for names that come from data; where the table
 * is known beforehand, `tables` gives the exact type.
 */
export function getTableByName(tableName: string): Table | undefined {
  // Upper and lower case count here. At most one table can match, as the registry's test compares
  // all table names with the keys of `types`, which can't repeat.
  return allTables.find((table) => table.tableName === tableName);
}

/**
 * For the name in `modelObject`, which differs from the table's name: "assets" finds
 * `tables.Asset`, and "timerTags" finds `tables.TimerTags`. Not every table needs to have one;
 * those without it can't be found this way.
 */
export function getTableByModelObject(modelObject: string): Table | undefined {
  // The argument has to be a real string. With strict equality, a null that slipped past the type
  // check would match the first table whose `modelObject` is null, instead of finding nothing.
  return allTables.find((table) => table.modelObject === modelObject);
}

/** Form templates name the sources of their pick lists this way: "Assets", "WorkOrders". */
export function getTableBySourceName(sourceName: string): Table | undefined {
  // The name is asked of each table in turn until one matches, and case counts: "Assets" finds
  // `tables.Asset`, but "assets", which is its `modelObject`, finds nothing. The registry's test
  // doesn't compare source names with each other, as it does with the other identifiers, so if two
  // tables gave the same one, the table listed first would be taken.
  return allTables.find((table) => table.getSourceName() === sourceName);
}

/**
 * Says nothing to the user when there is no such table, so it suits code that can do without one.
 * 150 gives `tables.Asset` and 2720 gives `tables.WorkOrders`, while 810 gives undefined.
 */
export function getTableByEntityTypeID(entityTypeID: number): Table | undefined {
  // Compares without conversion: an ID that arrives as the text "150" has to be made a number
  // first, or it matches no numeric ID.
  return allTables.find((table) => table.entityTypeID === entityTypeID);
}

/** The same, and the person learns of it when there is none. */
export function getTableByEntityTypeIDWithError(entityTypeID: number): Table | undefined {
  // Searches through the silent lookup, so that both always agree on which table an ID belongs to.
  const table = getTableByEntityTypeID(entityTypeID);
  // Tests the table and not the ID, so an ID of 0 is treated like any other number. For 810 the
  // alert reads "Unable to find table by entity type: 810". It appears again with each failed
  // call, so a loop over many records of an unknown type would raise one for each of them.
  if (!table) showAutoDismissAlert(`Unable to find table by entity type: ${entityTypeID}`);
  // The alert doesn't end the caller's work: undefined still comes back and has to be handled
  // there.
  return table;
}

/** Tables that one pull-to-refresh downloads together. */
export const PullToRefreshEntities = {
  timerRelatedEntities: [
    tables.Timers,
    tables.TimerTags,
    tables.TimeEntryTimerTags,
    tables.TimerAssociations,
  ],
};

/**
 * Runs `work` with table objects that read and write in one transaction: all of it is stored, or nothing. No file,
 * server call or question to the user belongs inside.
 */
export function inTransaction<T>(work: (tables: Tables) => Promise<T>): Promise<T> {
  // What is promised above holds for the tables that `work` receives as its argument. They have
  // the same type as the shared `tables`, so the compiler doesn't notice when code inside reaches
  // for the shared ones by mistake; naming the parameter `tables` hides those. `work` also has to
  // await everything it starts, since its promise is the only sign of when it is done: a write
  // that is left running may come after the end of the transaction.
  return runInTransaction(tables, work);
}
