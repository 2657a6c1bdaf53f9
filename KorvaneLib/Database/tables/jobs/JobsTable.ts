/*
 * Keeps the jobs of the device and answers the questions that screens have about them. On the way
 * in, rows get their job number and, where nobody has chosen one, a name made of client and
 * description. On the way out, the lists take their SQL from query builders, add order, limit or
 * further conditions, and run it through the shared database object. Several methods append text
 * to a built query, so they depend on its alias J and on its ending inside a WHERE clause.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { numberText } from '@/app/constants/numberText';
import type { DispatchJobFilter } from '@/app/store/dispatchJobFilter';
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isSameID } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import type { AnyFilter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { SelectionListRequest } from '@/KorvaneLib/Database/SelectableTable';
import { types } from '@/KorvaneLib/Database/types';
import { empty, join, sql, type Sql } from '@/platform/database/sql';
import { getActiveJobsQuery, type ActiveJob } from './getActiveJobsQuery';
import { getJobsForInventoryCheckInQuery, type JobWithParts } from './getJobsForInventoryCheckInQuery';
import { JOB_NAMES, jobNumber, ownJobNumber } from './jobNumber';
import {
  getCompleteJobsQuery,
  getJobsToWorkOnQuery,
  getJobViewQuery,
  getJobViewsByIDsQuery,
  getJobViewsQuery,
  getOpenJobsQuery,
  getOpenJobsToPickQuery,
  getTodaysJobsQuery,
  isDone,
  jobOrder,
  type JobListRequest,
  type JobView,
} from './jobViewQueries';
import { inList } from '@/KorvaneLib/Database/fragments';

/**
 * The JobsDispatch table maps over this list too, so a column added here appears in both tables.
 * `cancelled` may be null, which is why queries test `IS NOT 1` instead of `= 0`.
 */
export const jobColumns = [
  new ColumnDefinition('jobID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('clientID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('displayID', ColumnType.INTEGER, false),
  new ColumnDefinition('startDate', ColumnType.TEXT, true),
  new ColumnDefinition('estimatedEndDate', ColumnType.TEXT, true),
  new ColumnDefinition('runOverEndDate', ColumnType.TEXT, true),
  new ColumnDefinition('jobStatusReferenceNumber', ColumnType.INTEGER, true),
  new ColumnDefinition('privateNotes', ColumnType.TEXT, true),
  new ColumnDefinition('cancelled', ColumnType.BOOLEAN, true),
  new ColumnDefinition('locationIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('assignedCrewIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignedEmployeeIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('jobNumber', ColumnType.TEXT, true),
  new ColumnDefinition('assignments', ColumnType.ARRAY, true),
  new ColumnDefinition('serviceTickets', ColumnType.ARRAY, true),
  new ColumnDefinition('locations', ColumnType.ARRAY, true),
  new ColumnDefinition('assignedCrew', ColumnType.ARRAY, true),
  new ColumnDefinition('formSubmissionIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('contactIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('lastViewedTime', ColumnType.TEXT, true),
  new ColumnDefinition('assignmentCollectionsIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('jobStatusID', ColumnType.TEXT, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
  new ColumnDefinition('ownerID', ColumnType.TEXT, true),
  new ColumnDefinition('timeZoneID', ColumnType.TEXT, true),
  new ColumnDefinition('travelTimeToJobSite', ColumnType.REAL, false, 0),
  new ColumnDefinition('specialConditionIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('expirationDate', ColumnType.TEXT, true),
] as const;

export type JobRow = PatchableRowOf<typeof jobColumns>;

/** The lists of jobs that a person has. */
export const JobType = {
  TODAYS_JOBS: 'todays_jobs',
  OPEN_JOBS: 'open_jobs',
  COMPLETED_JOBS: 'completed_jobs',
} as const;
/**
 * Shares its name with the constant above, so one import serves as the value `JobType.OPEN_JOBS`
 * and as the type 'todays_jobs' | 'open_jobs' | 'completed_jobs'.
 */
export type JobType = (typeof JobType)[keyof typeof JobType];

/** What these lists are asked with: whose, of which region, searched for what, only their number, at most so many. */
type JobListArguments<CountOnly> = [
  employeeID: string | null | undefined,
  regionID?: string | null,
  searchString?: string | null,
  countOnly?: CountOnly,
  limit?: number | null,
];
/**
 * A literal `true` promises a number, `false` or nothing promises rows. A plain boolean promises
 * either, and the caller has to tell them apart.
 */
type JobListAnswer<CountOnly> = Promise<CountOnly extends true ? number : JobView[]>;

/**
 * Counted in UTF-16 units, as `slice` does. If the cut falls inside an emoji, its first half would
 * be unit 128; nameOf drops it and the name has 127.
 */
const MAX_NAME_LENGTH = 128;

export class JobsTable extends PatchableTable<JobRow> {
  /** The lists of jobs pass over all history with it, and end at their limit. */
  override readonly indexes = [['datetime(runOverEndDate)']];
  override readonly groups = [
    ['startDate', 'estimatedEndDate', 'runOverEndDate'],
    ['clientID', 'contactIDs'],
  ] as const;

  constructor() {
    super('Jobs', types.Jobs, jobColumns, 'jobs', 'create-job', 'update-job', EntityTypeID.JOBS);
  }

  /**
   * These values are spread after those of the base class and so win over them. `displayID` can't
   * be null, so a new job carries 0. The array columns `serviceTickets` and
   * `assignmentCollectionsIDs` aren't set here and keep whatever the base class gives.
   */
  override async getNewRecord(): Promise<WholeRow<JobRow>> {
    return {
      ...(await super.getNewRecord()),
      displayID: 0,
      locationIDs: [],
      assignedCrewIDs: [],
      assignedEmployeeIDs: [],
      assignments: [],
      locations: [],
      assignedCrew: [],
      formSubmissionIDs: [],
      contactIDs: [],
      specialConditionIDs: [],
      fileIDs: [],
    };
  }

  /**
   * The number is computed from the row as it came in and is set last, so it replaces a
   * `jobNumber` that the row brought along.
   */
  override augmenterFunction(row: Entity<JobRow>, batchTime: number): AnyRow {
    return { ...super.augmenterFunction(row, batchTime), jobNumber: ownJobNumber(row) };
  }

  /**
   * Changes to `formSubmissionIDs` are taken out of the patch after the base class has shaped it,
   * so they don't go to the server this way.
   */
  override modifyPatchContent(changes: AnyRow): AnyRow {
    const content = super.modifyPatchContent(changes);
    delete content.formSubmissionIDs;
    return content;
  }

  /** A name that somebody gave the job goes only with its client: it may tell of it. */
  protected override async madeOf(
    job: Entity<JobRow>,
    before: Entity<JobRow> | null,
  ): Promise<Entity<JobRow>> {
    // A new job keeps the name it brings; a missing or empty one is made up. An empty object as
    // the answer means that the name stays as it is.
    if (!before) return job.name ? {} : { name: await this.nameOf(job) };
    const keepsClient = isSameID(job.clientID, before.clientID);
    if (keepsClient) {
      // Null and '' count as the same description, so a form that turns one into the other renames
      // nothing.
      if ((job.description ?? '') === (before.description ?? '')) return {};
      // If the old name isn't what the old client and description give, somebody typed it, and it
      // stays. With client 'Harbor', 'Harbor-Fix roof' becomes 'Harbor-Fix door' along with the
      // description, but 'Roof job' remains. The check uses the client's name as stored now, so a
      // name made before the client was renamed counts as typed.
      if (before.name !== (await this.nameOf(before))) return {};
    }
    // Reached when the client has changed, whatever the name was, or when a made-up name has to
    // follow its description.
    return { name: await this.nameOf(job) };
  }

  /** Jobs are called after their client and their description. */
  private async nameOf({ clientID, description }: Entity<JobRow>): Promise<string> {
    // A job without a client, or whose client isn't stored here, is called after its description
    // alone.
    const client = clientID ? await this.tables.Client.getEntity(clientID) : null;
    // 'Harbor' and 'Fix roof' give 'Harbor-Fix roof'. Without a client it is 'Fix roof', without a
    // description 'Harbor-', and without both the empty string.
    const name = `${client?.name ? `${client.name}-` : ''}${description ?? ''}`;
    // Half a character would not survive its way to the server.
    return name.slice(0, MAX_NAME_LENGTH).replace(/[\uD800-\uDBFF]$/, '');
  }

  // --- How jobs are named and picked

  override getEntityName(isMultiSelect?: boolean): string {
    // The count only picks the singular or plural form of the word; it isn't the number of jobs
    // selected.
    return translator('global.entities.jobs', { count: isMultiSelect ? 2 : 1 });
  }

  override getSelectionListTitle(isMultiSelect?: boolean): string {
    return translator(`scenes.tools.inventory.${isMultiSelect ? 'selectjobs' : 'selectjob'}`);
  }

  override getSelectionListItemTitle(job: Entity<JobRow>): string {
    // If the number has no text, `trimStart` removes the space that would otherwise lead the name.
    return `${numberText(jobNumber(job))} ${job.name ?? ''}`.trimStart();
  }

  override getSelectionListItemSubTitle(job: Entity<JobRow>): string {
    return numberText(ownJobNumber(job), '');
  }

  override getSelectionListItemSearchColumns(): string[] {
    // The alias J must exist in the query that these columns are put into, here the one from
    // getJobsToWorkOnQuery. The same holds for the order columns below.
    return [...JOB_NAMES, 'J.description'];
  }

  override getSelectionListItemOrderColumns(): string[] {
    return [isDone, 'J.runOverEndDate'];
  }

  /** The jobs on which a person may have spent time. */
  override getSelectionListItems(
    request: SelectionListRequest & Partial<Omit<JobListRequest, 'searchString'>> = {},
  ): Promise<JobView[]> {
    const { employeeID, regionID, searchString, filters, selectedIDs } = request;
    // The pieces are glued in the order SQL demands: conditions, order, limit. The search clause
    // starts with 'AND', not 'WHERE', because the first piece already has its own WHERE; a change
    // to that query must keep its conditions last.
    return this.db.getData2(
      this.tableName,
      join(
        [
          getJobsToWorkOnQuery({ employeeID, regionID }),
          this.getSelectionListItemsWhereClause(searchString, filters, 'AND'),
          this.getSelectionListItemsOrderByClause(selectedIDs),
          this.getSelectionListItemsLimitClause(),
        ],
        ' ',
      ),
    );
  }

  override getSelectionListItemsByIDs(jobIDs: readonly unknown[]): Promise<JobView[]> {
    return this.db.getData2(this.tableName, getJobViewsByIDsQuery(jobIDs));
  }

  getJobView(jobID: string): Promise<JobView | null> {
    return this.db.getItemByQuery2(this.tableName, getJobViewQuery(jobID));
  }

  getJobViews(searchString?: string | null): Promise<JobView[]> {
    return this.db.getData2(this.tableName, getJobViewsQuery(searchString));
  }

  // --- The lists of a person

  getJobsToday<CountOnly extends boolean = false>(...request: JobListArguments<CountOnly>) {
    return this.listJobs(getTodaysJobsQuery, request);
  }

  getJobsOpen<CountOnly extends boolean = false>(...request: JobListArguments<CountOnly>) {
    return this.listJobs(getOpenJobsQuery, request);
  }

  getJobsComplete<CountOnly extends boolean = false>(...request: JobListArguments<CountOnly>) {
    return this.listJobs(getCompleteJobsQuery, request);
  }

  async getJobsByType<CountOnly extends boolean = false>(
    type: JobType,
    ...request: JobListArguments<CountOnly>
  ) {
    switch (type) {
      case JobType.TODAYS_JOBS:
        return this.getJobsToday(...request);
      case JobType.OPEN_JOBS:
        return this.getJobsOpen(...request);
      case JobType.COMPLETED_JOBS:
        return this.getJobsComplete(...request);
      default:
        // The compiler rules this out, so only an unchecked value at run time gets here. As the
        // method is async, the caller sees a rejected promise, not a synchronous throw.
        throw new Error('Invalid job type');
    }
  }

  /**
   * Shared by the three lists above, which differ only in the query builder they pass in.
   */
  private async listJobs<CountOnly extends boolean>(
    getQuery: (request: JobListRequest) => Sql,
    [employeeID, regionID, searchString, countOnly, limit]: JobListArguments<CountOnly>,
  ): JobListAnswer<CountOnly> {
    const list = getQuery({ employeeID, regionID, searchString });
    // A count is asked for without order or limit: with 40 open jobs and a limit of 25, the count
    // covers all 40 while the rows stop at 25. A limit of 0 is falsy and means no limit, just like
    // null.
    const answer = countOnly
      ? await this.db.countRows(this.tableName, list)
      : await this.db.getData2<JobView>(
          this.tableName,
          sql`${list} ${jobOrder} ${limit ? sql`LIMIT ${limit}` : empty}`,
        );
    // The compiler can't connect the run-time test of `countOnly` with the type parameter, hence
    // the cast. It holds as long as both branches above keep their kinds of result.
    return answer as Awaited<JobListAnswer<CountOnly>>;
  }

  // --- Other lists

  getActiveJobs(date: string, filters?: Partial<DispatchJobFilter> | null): Promise<ActiveJob[]> {
    // The builder is told which table to read. JobsDispatchTable passes its own name to the same
    // one, so a change to that query affects both tables.
    return this.db.getData2(this.tableName, getActiveJobsQuery('Jobs', date, filters));
  }

  getJobsForInventoryCheckOut(request: JobListRequest, searchText: string): Promise<JobView[]> {
    return this.db.getData2(this.tableName, getOpenJobsToPickQuery(request, searchText));
  }

  /** Those of the ids that are among a person's open jobs. */
  async whichAreOpen(request: JobListRequest, jobIDs: readonly unknown[]): Promise<Set<unknown>> {
    // The extra condition is appended straight to the open-jobs query, which works only while that
    // query ends in its WHERE conditions, without ORDER BY or LIMIT. The outer SELECT reduces the
    // rows to their ids.
    const query = sql`SELECT jobID FROM (${getOpenJobsQuery(request)} AND J.jobID IN (${inList(jobIDs)}))`;
    const open = await this.db.getData2<{ jobID: string }>(this.tableName, query);
    // The set holds the ids as the database spells them, and `has` compares exactly, so an id in
    // another letter case isn't found.
    return new Set(open.map(({ jobID }) => jobID));
  }

  getJobsForInventoryCheckIn(productID?: string | null, searchText = ''): Promise<JobWithParts[]> {
    return this.db.getData2(this.tableName, getJobsForInventoryCheckInQuery(productID, 'Jobs', searchText));
  }

  getJobsAssociatedWithAsset(assetID: string): Promise<JobRow[]> {
    // `IN` returns a job once even if several of its assignments use the asset. The inner
    // `cancelled` is that of the assignment, and `IS NOT 1` keeps those where it is null;
    // cancelled jobs themselves aren't left out.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM Jobs WHERE jobID IN (
        SELECT jobID FROM Assignments WHERE assetID = ${assetID} AND cancelled IS NOT 1
      )`,
    );
  }

  /** `order` is an expression, such as the place of each job in a list. */
  getRecentJobs(
    filter: AnyFilter | null | undefined,
    order: Sql,
  ): Promise<(JobRow & { clientName: string | null })[]> {
    // Compared by identity with the shared `empty` below, so that no bare WHERE is written when
    // there is no filter. The left join keeps jobs without a client, with `clientName` null.
    // COLLATE binds to the end of `order`, so in a list of several expressions it would affect
    // only the last.
    const condition = filter?.queryString() ?? empty;
    return this.db.getData2(
      this.tableName,
      sql`SELECT J.*, C.name AS clientName FROM Jobs J
        LEFT JOIN Client C ON C.clientID = J.clientID
        ${condition === empty ? empty : sql`WHERE ${condition}`}
        ORDER BY ${order} COLLATE NOCASE`,
    );
  }
}
