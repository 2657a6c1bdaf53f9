/*
 * Defines the asset row and the table through which assets are read, named, changed and copied.
 * Reads mostly hand a query from a neighbouring module to the database, while edits go through
 * changeEntity, often with a function that works out the change from the stored row. The
 * overridden hooks shape what is stored and what is sent; two of them look after the meters, one
 * noting the earlier reading in the patch and the other correcting readings still waiting to be
 * sent.
 */
import type { ListPage } from '@/KorvaneLib/Database/containsText';
import { joined } from '@/KorvaneLib/Database/fragments';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ASSET_LIMIT } from '@/app/constants/limits';
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, holdsID, idsOf, withIDReplaced } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { SelectionListRequest } from '@/KorvaneLib/Database/SelectableTable';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import { inWholeCharts } from '@/KorvaneLib/Database/tables/pm/inWholeCharts';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { lastSentTime } from '@/platform/uploadAgent/sentTime';
import {
  type AssetCertificationFilter,
  type AssetCertificationSummary,
  getAssetCertificationSummariesQuery,
} from './assetCertificationQuery';
import { type AssetDetails, getAssetDetailsQuery, readAssetDetails } from './assetDetailsQuery';
import {
  type AssetJobFilters,
  type AssetJobTimerView,
  type AssetOrJob,
  getAssetJobTimersQuery,
  getJobAssetAssignmentCollectionViewsQuery,
  type JobAssetAssignmentCollectionView,
} from './assetJobQueries';
import {
  type AssetListOptions,
  type AssetView,
  getAssetListAdvanced,
  getKnownAssetQuery,
} from './assetListQuery';
import {
  type AssetOnRoute,
  type AssetPoint,
  type ChartCounts,
  getAssetByAssignmentQuery,
  getAssetByTaskQuery,
  getAssetByWorkOrderQuery,
  getAssetPointsQuery,
  getAssetsByTaskWorkOrderQuery,
  getAssetsWithUnscheduledTasksQuery,
  getChartCountsQuery,
} from './assetLookupQueries';
import { type AssetSectionNode, getAssetAssetSectionQuery } from './assetSectionTreeQuery';
import { readChart } from './chart';
import { copyChart } from './copyChart';
import { withProfileImage } from './pictures';

/**
 * The meters are TEXT, so they must be turned into numbers before they are compared: as text, 900
 * is greater than 1000. The ARRAY columns hold JSON text, which is why ids are read through
 * helpers such as idsOf.
 */
export const assetColumns = [
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('clientID', ColumnType.UNIQUEIDENTIFIER, true),
  /** The unit number as people type it. */
  new ColumnDefinition('unitID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('make', ColumnType.TEXT, true),
  new ColumnDefinition('model', ColumnType.TEXT, true),
  new ColumnDefinition('mileage', ColumnType.TEXT, true),
  new ColumnDefinition('hours', ColumnType.TEXT, true),
  new ColumnDefinition('serialNumber', ColumnType.TEXT, true),
  new ColumnDefinition('vin', ColumnType.TEXT, true),
  new ColumnDefinition('locationID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetClassID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('nodeImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('assetGroupIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetMakeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetModelID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('healthScore', ColumnType.INTEGER, true),
  new ColumnDefinition('criticality', ColumnType.INTEGER, true),
  new ColumnDefinition('externalReferenceID', ColumnType.TEXT, false),
  new ColumnDefinition('license', ColumnType.TEXT, false),
  new ColumnDefinition('registrationMonth', ColumnType.INTEGER, false),
  new ColumnDefinition('yearManufactured', ColumnType.INTEGER, false),
  new ColumnDefinition('responsibleEmployeeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('supervisorEmployeeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('cost', ColumnType.REAL, false),
  new ColumnDefinition('dependentProductionValue', ColumnType.REAL, false),
  new ColumnDefinition('fuelConsumption', ColumnType.INTEGER, false),
  new ColumnDefinition('assetStatusID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('createdByUserID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('updatedByUserID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('operationalHoursPerDay', ColumnType.REAL, false),
  new ColumnDefinition('operationalDaysPerYear', ColumnType.REAL, false),
  new ColumnDefinition('hourDate', ColumnType.DATETIME, false),
  new ColumnDefinition('mileageDate', ColumnType.DATETIME, false),
  new ColumnDefinition('purchaseDate', ColumnType.DATETIME, false),
  new ColumnDefinition('listID', ColumnType.TEXT, false),
  new ColumnDefinition('quickbooksStatusCode', ColumnType.TEXT, false),
  new ColumnDefinition('quickbooksMessage', ColumnType.TEXT, false),
  new ColumnDefinition('assetCode', ColumnType.TEXT, false),
] as const;

export type AssetRow = PatchableRowOf<typeof assetColumns>;

/**
 * These names serve as column names and as keys inside patches, so an entry must match a column of
 * the asset exactly.
 */
export const METERS = ['mileage', 'hours'] as const;

/** Properties by the names that questions of forms use. */
const ownProperties = [
  'Mileage',
  'Hours',
  'Serial Number',
  'Description',
  'Make',
  'Model',
  'Client',
  'Location',
  'Asset Class',
  'Vin',
];

/** Asset pickers narrow by the options of the list, where others take a condition. */
export interface AssetSelectionRequest extends Omit<SelectionListRequest, 'filters'> {
  /**
   * Both shapes are allowed to fit the base class, but getSelectionListItems reads whatever comes
   * as list options.
   */
  filters?: SelectionListRequest['filters'] | AssetListOptions;
}

export class AssetTable extends PatchableTable<AssetRow> {
  /**
   * The first index follows the order by unit number and description without regard to case;
   * SQLite can use it for sorting only under the same collation. The second serves look-ups of the
   * assets at a location.
   */
  override readonly indexes = [['unitID COLLATE NOCASE', 'description COLLATE NOCASE'], ['locationID']];
  // Not `make` and `model`: editors show the names of these rows in place of the stored texts.
  override readonly groups = [['assetMakeID', 'assetModelID']] as const;
  protected override readonly pictures = ['assetImageID'];

  constructor() {
    super('Asset', types.Asset, assetColumns, 'assets', 'create-asset', 'update-asset', EntityTypeID.assets);
  }

  /** Whoever writes an asset, its time of change is now. */
  override augmenterFunction(row: Entity<AssetRow>, batchTime: number): AnyRow {
    // Placed after the spread so that it replaces any updatedOn that the row brings along.
    return { ...super.augmenterFunction(row, batchTime), updatedOn: serverTime(batchTime) };
  }

  /** The server learns of make and model by their ids. */
  override modifyPatchContent(changes: AnyRow): AnyRow {
    // The ids of make and model stay in the content. A change of make, model and notes thus leaves
    // as notes alone, while the device keeps all three.
    const content = super.modifyPatchContent(changes);
    delete content.make;
    delete content.model;
    return content;
  }

  /**
   * A meter rises by itself: of two readings the higher is the later one, whichever arrives first. It falls only by hand, from
   * the reading that somebody corrects.
   */
  override getPrePatchBody(assetID: string, stored: AnyRow, entity: Entity<AssetRow>): AnyRow {
    // Adds the readings from before the edit. With 120 hours stored and 130 entered, the body
    // gains meters with hours 120; a meter never read before is given as null. The test is whether
    // the key is present, so clearing a meter counts too, and a patch that touches no meter stays
    // as the base built it.
    const body = super.getPrePatchBody(assetID, stored, entity);
    const { changes } = body.patch as { changes: AnyRow };
    const read = METERS.filter((meter) => meter in changes);
    if (read.length === 0) return body;
    return { ...body, meters: Object.fromEntries(read.map((meter) => [meter, stored[meter] ?? null])) };
  }

  /**
   * A reading that was too high, and is corrected before it has left the phone, was never made: the office would take it for
   * the latest one, and its correction for that of whatever a colleague has read meanwhile.
   */
  protected override async afterEdit([asset]: readonly AnyRow[], before?: AnyRow): Promise<void> {
    // Handles each meter by itself, since one edit may correct the mileage and raise the hours.
    for (const meter of METERS) {
      const reading = asset![meter];
      // Goes on only when the reading fell. Without the earlier row there is nothing to compare,
      // and an equal or higher reading needs no correction.
      if (!before || Number(reading) >= Number(before[meter])) continue;
      const path = `$.patch.changes.${meter}`;
      // If 9000 was typed for 900, waiting patches that say 9000 are rewritten to 900. The
      // correction's own patch already says 900 and is not greater, so it stays. Patches without
      // this meter yield NULL and are not touched either. The casts matter because SQLite ranks
      // any text above any number, and patches up to the last sent time are left as they went out.
      await this.tables.PATCH.db.updateEntities(
        'PATCH',
        sql`UPDATE PATCH SET changes = json_set(changes, ${path}, ${reading})
          WHERE entityID = ${asset!.assetID} AND CAST(patchID AS INTEGER) > ${lastSentTime()}
            AND CAST(json_extract(changes, ${path}) AS REAL) > ${Number(reading)}`,
      );
    }
  }

  // --- How assets are named and picked

  override getDisplayName({ unitID, description }: Entity<AssetRow>): string {
    // Without a unitID field the row has no name at all. Otherwise empty parts are dropped with
    // their dash: p-2 and Pump 100% give p-2 - Pump 100%, and p-2 with a null description gives
    // just p-2.
    return unitID === undefined ? '' : [unitID, description].filter(Boolean).join(' - ');
  }

  override displayNameQuery(columns: ReadonlySet<string>): string {
    // The counterpart of getDisplayName in SQL, and the two should change together. It names only
    // columns that the query at hand has; without unitID the result is an empty SQL text.
    return columns.has('unitID') ? joined('unitID', columns.has('description') && 'description') : "''";
  }

  override getEntityName(isMultiSelect?: boolean): string {
    // The count merely chooses between the singular and plural wording; it is not a number of
    // assets.
    return translator('global.entities.assets', { count: isMultiSelect ? 2 : 1 });
  }

  getCommunicationHubTag({ unitID }: Entity<AssetRow>): string {
    return `A ${unitID}`;
  }

  /** Whether a question of a form that names this property means the asset's own, not a custom field. */
  hasProperty(label: string): boolean {
    // The label must match exactly, capitals included: Serial Number is found, serial number is
    // not.
    return ownProperties.includes(label);
  }

  override getSelectionListTitle(isMultiSelect?: boolean): string {
    return translator(`scenes.tools.inventory.${isMultiSelect ? 'selectassets' : 'selectasset'}`);
  }

  override getSelectionListItemSubTitle(row: Entity<AssetRow>): string | null | undefined {
    // The location's name is no column of the asset. It is there when the row comes from the list
    // query and undefined on a plain stored row.
    return row.locationName as AssetView['locationName'] | undefined;
  }

  override getSelectionListItemProfileFileID(row: Entity<AssetRow>): string | null | undefined {
    return row.assetImageID;
  }

  override getSelectionListItems(request: AssetSelectionRequest = {}): Promise<AnyRow[]> {
    const { filters, searchString, selectedIDs } = request;
    // The cast converts nothing, so callers must pass list options here and not a condition; null
    // is treated like no filters.
    const options = (filters ?? undefined) as AssetListOptions | undefined;
    return this.db.getData2(this.tableName, getAssetListAdvanced(options, searchString, selectedIDs));
  }

  override getSelectionListItemsByIDs(assetIDs: readonly string[]): Promise<AnyRow[]> {
    // Uses the same query as the picker, so the rows carry the joined names that the subtitle
    // needs.
    return this.db.getData2(this.tableName, getAssetListAdvanced({ assetIDs }));
  }

  // --- Lists of assets with the names of what they point to

  getAssetView(assetID: string | null | undefined): Promise<AssetView | null> {
    // A missing id is passed on as null, which finds no asset. It must not simply be left out, as
    // the list without any conditions returns all live assets.
    return this.db.getItemByQuery2(this.tableName, getAssetListAdvanced({ assetID: assetID ?? null }));
  }

  /** An asset that something names, also if the office has deleted it since. */
  getKnownAssetView(assetID: string): Promise<AssetView | null> {
    return this.db.getItemByQuery2(this.tableName, getKnownAssetQuery(assetID));
  }

  getAssetViews(assetIDs: readonly string[]): Promise<AssetView[]> {
    return this.getAssetViewsByFilter({ assetIDs });
  }

  async getAssetViewsByLocation(locationID: string | null | undefined): Promise<AssetView[]> {
    // An asset without a location gets an empty list, with no query run.
    if (!locationID) return [];
    // The location is put in the form of a list filter, so the result follows the rules of the
    // asset list: deleted assets are left out.
    const filterProperties = [{ entityTableName: 'Location', value: [{ id: locationID }] }];
    return this.getAssetViewsByFilter({ filterProperties });
  }

  getAssetViewsByFilter(options?: AssetListOptions, searchText?: string | null): Promise<AssetView[]> {
    return this.db.getData2(this.tableName, getAssetListAdvanced(options, searchText));
  }

  // --- Look-ups

  /** The first assets whose unit number or description holds a text. Blanks alone are no search. */
  searchFirstAssets(text: string): Promise<AssetRow[]> {
    // Blank text makes this an empty string, which is falsy, so the condition is dropped below and
    // the first live assets are returned.
    const found =
      text.trim() && new Filter('unitID', text, false).or([new Filter('description', text, false)]);
    // The two text conditions form one group inside the AND: deleted is 0, and the unit number or
    // the description matches. Joined flat, a match in the description could let a deleted asset
    // in. Sorting comes before the limit, so the first assets by unit number are the ones kept.
    return this.db.getFilteredData({
      table: this,
      filter: new Filter('deleted', 0).and(found ? [found] : []),
      orderBy: { terms: [{ property: 'unitID' }, { property: 'description' }] },
      limit: ASSET_LIMIT,
    });
  }

  async getAssetData(assetID: string): Promise<AssetDetails | null> {
    // The id is found in either case. For an unknown asset the null passes straight through;
    // otherwise the flat row is turned into a record for each thing the asset points to.
    const row = await this.db.getItemByQuery2<AnyRow>(this.tableName, getAssetDetailsQuery(assetID));
    return row && readAssetDetails(row);
  }

  getAssetCertificationSummaries(
    filter?: AssetCertificationFilter,
    page?: ListPage,
  ): Promise<AssetCertificationSummary[]> {
    return this.db.getData2(this.tableName, getAssetCertificationSummariesQuery(filter, page));
  }

  getAssetAssetSections(searchText?: string | null): Promise<AssetSectionNode[]> {
    // The children of a node are JSON objects without outer brackets, so readers must add these
    // before parsing.
    return this.db.getData2(this.tableName, getAssetAssetSectionQuery(searchText));
  }

  getAssetPoints(assetGroupID: string): Promise<AssetPoint[]> {
    return this.db.getData2(this.tableName, getAssetPointsQuery(assetGroupID));
  }

  getAssetJobTimers(
    side: AssetOrJob,
    searchText = '',
    filters: AssetJobFilters = {},
  ): Promise<AssetJobTimerView[]> {
    return this.db.getData2(this.tableName, getAssetJobTimersQuery(side, searchText, filters));
  }

  getJobAssetAssignmentCollectionViews(
    side: AssetOrJob,
    searchText = '',
  ): Promise<JobAssetAssignmentCollectionView[]> {
    return this.db.getData2('Jobs', getJobAssetAssignmentCollectionViewsQuery(side, searchText));
  }

  getAssetsByTaskWorkOrder(workOrderID: string): Promise<AssetOnRoute[]> {
    // Gives each asset once, in the order of the work order's tasks; deleted tasks do not count.
    return this.db.getData2(this.tableName, getAssetsByTaskWorkOrderQuery(workOrderID));
  }

  getAssetByTask(taskID: string): Promise<AssetRow | null> {
    return this.db.getItemByQuery2(this.tableName, getAssetByTaskQuery(taskID));
  }

  getAssetByWorkOrder(workOrderID: string): Promise<AssetRow | null> {
    return this.db.getItemByQuery2(this.tableName, getAssetByWorkOrderQuery(workOrderID));
  }

  getAssetByAssignment(assignmentID: string): Promise<AssetRow | null> {
    return this.db.getItemByQuery2(this.tableName, getAssetByAssignmentQuery(assignmentID));
  }

  getAssetsWithUnscheduledTasksByAssetGroup(assetGroupID: string): Promise<AssetRow[]> {
    return this.db.getData2(this.tableName, getAssetsWithUnscheduledTasksQuery(assetGroupID));
  }

  getAssetSectionComponentTaskCount(assetID: string): Promise<ChartCounts[]> {
    return this.db.getData2(this.tableName, getChartCountsQuery(assetID));
  }

  // --- Attachments and the profile image, which need not be one of them

  addAttachments(assetID: string, files: readonly Entity<FileRow>[]): Promise<AssetRow> {
    // Files and list change in one transaction, so the callback must use the tables it is given.
    // The files are saved first, so the asset does not name a file that has no row yet.
    return this.inTransaction(async ({ File, Asset }) => {
      await File.saveNewFiles(files);
      // The function gets the stored asset at the time of the change, so two additions at once
      // keep each other's files. New ids go to the end in the order given.
      return Asset.changeEntity(assetID, (asset) => ({
        fileIDs: [...idsOf(asset.fileIDs), ...files.map((file) => file.fileID)],
      }));
    });
  }

  deleteAttachment(assetID: string, fileID: string): Promise<AssetRow> {
    // Without a third argument the helper takes the id out. Just the list changes: the file's row
    // and the profile image stay as they are.
    return this.changeEntity(assetID, ({ fileIDs }) => ({ fileIDs: withIDReplaced(fileIDs, fileID) }));
  }

  editAttachment(assetID: string, oldFileID: string, newFileID: string): Promise<AssetRow> {
    // The new id takes the old one's place, so a and b become c and b. If the old id has been
    // removed meanwhile, the empty change keeps the new file from being attached.
    return this.changeEntity(assetID, ({ fileIDs }) =>
      holdsID(fileIDs, oldFileID) ? { fileIDs: withIDReplaced(fileIDs, oldFileID, newFileID) } : {},
    );
  }

  /** Whichever it is by now. @spare */
  deleteAssetImage(assetID: string): Promise<AssetRow> {
    return this.changeEntity(assetID, { assetImageID: null });
  }

  setAssetImage(assetID: string, fileID: string): Promise<AssetRow> {
    // The former image is not kept as an attachment; setProfileImage does that.
    return this.changeEntity(assetID, { assetImageID: fileID });
  }

  setProfileImage(assetID: string, { fileID }: Entity<FileRow>): Promise<AssetRow> {
    // Needs the stored asset, because the image being replaced is added to the attachments: with
    // old as image and c and b attached, choosing b leaves c, b and old in the list.
    return this.changeEntity(assetID, (asset) => withProfileImage(asset, 'assetImageID', fileID));
  }

  /** Gives each target a copy of the asset's sections, components and their tasks, independent of any program. */
  async copyAssetToOtherAssets(
    source: Pick<Entity<AssetRow>, 'assetID' | 'assetImageID'>,
    targets: readonly Pick<Entity<AssetRow>, 'assetID'>[],
    onCopied?: (assetID: string) => void,
  ): Promise<void> {
    // Targets are handled one after another. If one fails, the loop ends there: later targets are
    // not started, and onCopied has already been called for the earlier ones.
    for (const { assetID } of targets) {
      await inWholeCharts(async (tables) => {
        // Read anew for each target and with the tables of that run, so a change to the source
        // between two targets reaches the later copy.
        const chart = await readChart(tables, source.assetID!);
        // Stands before the first write, so a refused target has not been changed.
        await tables.Asset.refuseIfClosed(assetID);
        // The target keeps an image of its own and takes the source's only when it has none; an
        // empty id counts as none too.
        await tables.Asset.changeEntity(assetID!, ({ assetImageID }) => ({
          assetImageID: assetImageID || source.assetImageID,
        }));
        await copyChart(tables, chart, assetID!);
      });
      // Called after the whole run for this target has finished, so a caller can count it as done.
      onCopied?.(assetID!);
    }
  }
}
