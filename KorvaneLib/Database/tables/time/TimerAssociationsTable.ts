import { showAutoDismissAlert } from '@/app/constants/alerts';
import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  getEntityTypeIDByAssociation,
  SUBMISSION_INFORMATION,
  SUPPORTING_ASSET_CUSTOM_FIELD_ID,
  WORK_TYPES,
} from '@/app/constants/timerAssociations';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isSameID } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inList } from '@/KorvaneLib/Database/fragments';
import { isNonEmptyArray, listEditFor } from '@/KorvaneLib/Database/lists';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { State } from '@/KorvaneLib/Database/states';
import type { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import { empty, sql } from '@/platform/database/sql';
import { derivedUUID } from '@/platform/derivedUUID';
import {
  ownerKindOf,
  selectionKeyOf,
  type SelectableEntities,
  type SelectedLineItem,
  type SelectionKey,
  type TimerSelections,
} from './timerSelections';
import type { EditedTimer, TimerChoices } from './editedTimer';
import type { TimerRow } from './TimersTable';

export const timerAssociationColumns = [
  new ColumnDefinition('timerAssociationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('timerID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, true),
  /** Set for supporting assets only. */
  new ColumnDefinition('customFieldID', ColumnType.UNIQUEIDENTIFIER, false),
] as const;

export type TimerAssociationRow = UpdatableRowOf<typeof timerAssociationColumns>;
/** A stored link or one that is still to be saved. */
export type TimerLink = Entity<TimerAssociationRow>;

/** What the screen that opened an editor has settled already. */
export interface AutopopulateIDs {
  workOrderID?: string | null;
  taskID?: string | null;
  jobID?: string | null;
  assignmentID?: string | null;
}

type Readers = {
  [Key in SelectionKey]: (tables: Tables, id: string) => Promise<SelectableEntities[Key] | null>;
};

/**
 * How editors read what a link points to. Links of other kinds, between planned timers, their employees and the time
 * worked, are none of their business.
 */
const readers: Readers = {
  [WORK_TYPES.WORK_ORDERS]: ({ WorkOrders }, id) => WorkOrders.getWorkOrderListView(id),
  [WORK_TYPES.TASKS]: ({ Tasks }, id) => Tasks.getKnownTaskView(id),
  [WORK_TYPES.JOBS]: ({ Jobs }, id) => Jobs.getJobView(id),
  [WORK_TYPES.ASSIGNMENTS]: ({ Assignments }, id) => Assignments.getAssignmentListView(id),
  [WORK_TYPES.ASSETS]: ({ Asset }, id) => Asset.getKnownAssetView(id),
  costCodes: ({ CostCodes }, id) => CostCodes.getCostCodeView(id),
};

const readerOf = (row: TimerLink) =>
  readers[selectionKeyOf(row) as SelectionKey] as Readers[SelectionKey] | undefined;

/** Two rows with the same answer are one link. An asset can be linked twice: as work, and in support of it. */
const linkOf = ({ entityID, customFieldID }: TimerLink): string =>
  `${entityID} ${customFieldID || ''}`.toLowerCase();

/** Kinds of which a timer can have several; of the others a new one takes the old one's place. */
const severalAtOnce: readonly string[] = [WORK_TYPES.ASSETS, SUBMISSION_INFORMATION.COST_CODES];

const areSeveral = (link: TimerLink): boolean =>
  !readerOf(link) || severalAtOnce.includes(selectionKeyOf(link));

/** Whether a timer has room for only one of the two. */
const takesPlaceOf = (link: TimerLink, other: TimerLink): boolean =>
  !areSeveral(link) && selectionKeyOf(link) === selectionKeyOf(other);

const isReplaced = (row: TimerLink, added: readonly TimerLink[]): boolean =>
  added.some((link) => takesPlaceOf(link, row));

/** A line item hangs on its job, and brings it; a task does so with its work order. */
const hangsOn = (row: TimerLink, owner: TimerLink): boolean => ownerKindOf(row) === selectionKeyOf(owner);

const goesWith = (row: TimerLink, gone: readonly TimerLink[]): boolean =>
  gone.some((other) => hangsOn(row, other));

/** Whether nobody has picked a link, but what was there before and stays has brought it. */
function comesAlong(
  link: TimerLink,
  before: readonly TimerLink[] | null | undefined,
  after: readonly TimerLink[] | null | undefined,
): boolean {
  const stays = (row: TimerLink) => after?.some((other) => linkOf(other) === linkOf(row));
  return (
    Boolean(before?.some((row) => hangsOn(row, link) && stays(row))) &&
    !before?.some((row) => takesPlaceOf(link, row))
  );
}

/**
 * The id of a link follows from its timer and its kind, and from what it points to where there can be several. So two
 * phones that link a timer make the same row, and one that was taken away comes back as it was.
 */
function idFor(link: TimerLink, live: readonly TimerLink[]): string {
  const { timerID, entityTypeID, entityID, customFieldID } = link;
  const kind = [timerID!, String(entityTypeID)];
  let id = derivedUUID(...kind, ...(areSeveral(link) ? [String(entityID), customFieldID ?? ''] : []));
  // Hours may count for several line items, though a person picks one.
  while (live.some(({ timerAssociationID }) => isSameID(timerAssociationID, id)))
    id = derivedUUID(id, String(entityID));
  return id;
}

/** Whether a person has linked a timer otherwise. */
export function isLinkedOtherwise(
  before: readonly TimerLink[] | null | undefined,
  after: readonly TimerLink[] | null | undefined,
): boolean {
  const [old, now] = [before, after].map((links) => (links ?? []).filter(readerOf));
  const { added, removed } = listEditFor(old, now, old!, linkOf);
  return removed.length > 0 || !added.every((link) => comesAlong(link, old, now));
}

/** Editors can't show entities that aren't on this device, so nobody has taken those links away. */
const wasShown = async (tables: Tables, row: TimerLink): Promise<boolean> =>
  Boolean(await readerOf(row)?.(tables, row.entityID!));

/** What timers are linked to. */
export class TimerAssociationsTable extends UpdatablePatchableTable<TimerAssociationRow> {
  override readonly indexes = [['timerID'], ['entityID']];
  /** A timer that is given another job has it, also where somebody else has taken the former one away meanwhile. */
  override readonly groups = [['entityID', 'deleted']] as const;
  override readonly comesAlong = true;
  protected override readonly partOf = { timerID: 'Timers' } as const;

  constructor() {
    super(
      'TimerAssociations',
      types.TimerAssociations,
      timerAssociationColumns,
      'timerAssociations',
      'create-timerassociation',
      'update-timerassociation',
    );
  }

  /** Whoever corrects an entry moves it as a whole, or not at all. */
  override statesOf(): readonly State[] {
    return [{ column: 'status', closes: ['entityID', 'deleted'], yields: true }];
  }

  protected override async withStates(link: TimerLink): Promise<TimerLink> {
    const timer = await this.tables.Timers.getEntity(link.timerID);
    return Object.assign({ ...link }, { status: timer?.status });
  }

  override async describe({ timerID, entityTypeID, entityID }: TimerAssociationRow): Promise<string> {
    const { Timers } = this.tables;
    const timer = await Timers.getEntity(timerID);
    const table = this.getTimerConfigurationTableByEntityTypeID(entityTypeID!);
    const linked = await table?.getEntity(entityID);
    const names = [timer && Timers.describe(timer), linked && table!.describe(linked)];
    return (await Promise.all(names)).filter(Boolean).join('\n');
  }

  getTimerAssociationsByTimerID(
    timerID: string,
    entityTypeIDs?: number | readonly number[],
  ): Promise<TimerAssociationRow[]> {
    const ofTypes =
      entityTypeIDs === undefined ? empty : sql`AND entityTypeID IN (${inList([entityTypeIDs].flat())})`;
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM TimerAssociations WHERE timerID = ${timerID} AND deleted = 0 ${ofTypes}`,
    );
  }

  // --- Saving

  /**
   * Makes and deletes the links that a person has added and taken away in an editor that had read the `original` ones.
   * Another job, or whatever else a timer has one of, is a change of the link that is there.
   */
  async saveAllTimerAssociations(
    timer: Pick<Entity<TimerRow>, 'timerID' | 'employeeID'>,
    original: readonly TimerLink[] | null | undefined,
    current: readonly TimerLink[] | null | undefined,
  ): Promise<void> {
    await this.inTransaction(async (tables) => {
      const { Assignments, TimerAssociations, Timers } = tables;
      const stored = await TimerAssociations.getTimerAssociationsByTimerID(timer.timerID!);
      const edit = listEditFor(original, current, stored, linkOf);
      const { removed } = edit;
      if (removed.length + edit.added.length === 0) return;
      const isPicked = (link: TimerLink) => !comesAlong(link, original, current);
      if (removed.length > 0 || edit.added.some(isPicked)) await Timers.refuseIfClosed(timer.timerID);
      else if (await Timers.whyClosed(timer.timerID)) return;
      // What comes along does so only where nobody has taken away what brings it, or picked another one.
      const added = edit.added.filter(
        (link) => isPicked(link) || (stored.some((row) => hangsOn(row, link)) && !isReplaced(link, stored)),
      );
      const kept = new Set((current ?? []).map(linkOf));
      const others = stored.filter((row) => !kept.has(linkOf(row)));
      const gone: TimerAssociationRow[] = [];
      for (const row of others) {
        const isTakenAway = async () => goesWith(row, added.filter(isPicked)) || wasShown(tables, row);
        // A new job replaces also the one that the office has given the timer meanwhile.
        if (isReplaced(row, added) || (removed.includes(row) && (await isTakenAway()))) gone.push(row);
      }
      const free = others.filter((row) => gone.includes(row) || goesWith(row, gone));
      const live = stored.filter((row) => !free.includes(row));
      for (const link of added) {
        const { entityTypeID, entityID } = link;
        const worksOnLineItem = entityTypeID === EntityTypeID.ASSIGNMENTS && timer.employeeID;
        // The line item of a copied link needn't be on this device.
        if (worksOnLineItem && (await Assignments.getEntity(entityID))) {
          await Assignments.setEmployeeIfNoneExists(entityID!, timer.employeeID!);
        }
        const at = free.findIndex((row) => takesPlaceOf(link, row));
        const [former] = at === -1 ? [] : free.splice(at, 1);
        const timerAssociationID = former?.timerAssociationID ?? idFor(link, live);
        const row = { ...link, timerAssociationID } as WholeRow<TimerAssociationRow>;
        live.push(row);
        await TimerAssociations.saveLink(row, isPicked(link));
      }
      for (const row of free) await TimerAssociations.deleteTimerAssociation(row);
    });
  }

  private async saveLink(link: WholeRow<TimerAssociationRow>, isPicked: boolean): Promise<void> {
    const { timerAssociationID, entityID, updatedByID } = link;
    if (await this.getEntity(timerAssociationID))
      await this.changeEntity(timerAssociationID!, { entityID, updatedByID, deleted: 0 });
    else if (isPicked) await this.saveEntity(link);
    // The server keeps what somebody has picked on another phone.
    else await this.saveNewEntities([link]);
  }

  async deleteTimerAssociation({ timerAssociationID }: TimerLink): Promise<void> {
    await this.deleteEntity(timerAssociationID!);
  }

  // --- New links; the caller saves them

  private async makeLink(
    timerID: string,
    entityTypeID: number,
    entityID: string,
    userID: string,
    customFieldID: string | null = null,
  ): Promise<WholeRow<TimerAssociationRow>> {
    return { ...(await this.getNewRecord(userID)), timerID, entityTypeID, entityID, customFieldID };
  }

  /** Links the time worked to the planned timer that it fulfils. */
  createEventTimerAssociation(
    timer: Entity<TimerRow>,
    eventTimerID: string,
    userID: string,
  ): Promise<WholeRow<TimerAssociationRow>> {
    return this.makeLink(timer.timerID!, EntityTypeID.TIMER, eventTimerID, userID);
  }

  /** The links of a new timer to what its screen has settled, whether that is on this device or not. */
  getSettledLinks(
    timerID: string,
    { workOrderID, taskID, jobID, assignmentID }: AutopopulateIDs,
    userID: string,
  ): Promise<TimerLink[]> {
    const settled = [
      [EntityTypeID.WORK_ORDER, workOrderID],
      [EntityTypeID.TASKS, taskID],
      [EntityTypeID.JOBS, jobID],
      [EntityTypeID.ASSIGNMENTS, assignmentID],
    ] as const;
    return Promise.all(
      settled.flatMap(([type, id]) => (id ? [this.makeLink(timerID, type, id, userID)] : [])),
    );
  }

  /** The links of one kind after a pick: the current one of each item that has one, new ones for the others. */
  async getEditedAssociationsByType(
    timerID: string,
    kind: number | string,
    current: readonly TimerLink[],
    items: readonly object[] | null | undefined,
    userID: string,
    customFieldID: string | null = null,
  ): Promise<TimerLink[]> {
    const table = this.getTimerConfigurationTableByEntityTypeID(kind);
    if (!table) {
      showAutoDismissAlert('Missing table', `Missing table for entityTypeID: ${kind}`);
      return [];
    }
    const entityTypeID = table.entityTypeID!;
    const links = (items ?? []).map((item) => {
      const entityID = table.getEntityID(item as AnyRow);
      const link = linkOf({ entityID, customFieldID });
      return (
        current.find((row) => row.entityTypeID === entityTypeID && linkOf(row) === link) ??
        this.makeLink(timerID, entityTypeID, entityID, userID, customFieldID)
      );
    });
    return Promise.all(links);
  }

  async getTimerAssociationsByAssociationTypesObject(
    timerID: string,
    selections: TimerSelections | null | undefined,
    userID: string,
    customFieldID: string | null = null,
  ): Promise<TimerLink[]> {
    const links = Object.entries(selections ?? {}).map(([kind, items]) =>
      this.getEditedAssociationsByType(timerID, kind, [], items, userID, customFieldID),
    );
    return (await Promise.all(links)).flat();
  }

  /** What an editor leaves a timer linked to: all that was selected, and what it couldn't show when it was opened. */
  async getLinksAfterEdit(
    { timerID, newTimerAssociations }: EditedTimer,
    { associationTypes, customFieldTimerAssociationTypes, unseenLinks }: TimerChoices,
    userID: string,
  ): Promise<TimerLink[]> {
    const selected = [
      ...(await this.getTimerAssociationsByAssociationTypesObject(timerID!, associationTypes, userID)),
      ...(await this.getTimerAssociationsByAssociationTypesObject(
        timerID!,
        customFieldTimerAssociationTypes,
        userID,
        SUPPORTING_ASSET_CUSTOM_FIELD_ID,
      )),
    ];
    const isAmong = (links: readonly TimerLink[] | null | undefined, link: TimerLink) =>
      links?.some((other) => linkOf(other) === linkOf(link));
    const before = newTimerAssociations ?? [];
    const added = selected.filter((link) => !isAmong(before, link));
    const unselected = before.filter((link) => !isAmong(selected, link));
    const unseen = unselected.filter((link) => isAmong(unseenLinks, link) && !isReplaced(link, added));
    const gone = unselected.filter((link) => !unseen.includes(link));
    return [...selected, ...unseen.filter((link) => !goesWith(link, gone))];
  }

  /** The table behind a key of selections, or behind an entity type. */
  getTimerConfigurationTableByEntityTypeID(kind: string | number): Table | undefined {
    const entityTypeID = getEntityTypeIDByAssociation(kind);
    return (Object.values(this.tables) as Table[]).find((table) => table.entityTypeID === entityTypeID);
  }

  // --- Selections

  /** What the links point to, for editors, and the links to entities that aren't on this device. */
  async getTimerAssociationValues(rows: readonly TimerLink[] | null | undefined): Promise<{
    workTypeAssociations?: TimerSelections;
    customFieldTimerAssociations?: TimerSelections;
    unseenLinks?: TimerLink[];
  }> {
    if (!rows || rows.length === 0) return {};
    const found = await Promise.all(
      rows.map(async (row) => {
        const entity = await readerOf(row)?.(this.tables, row.entityID!);
        return { row, key: selectionKeyOf(row), isSupporting: Boolean(row.customFieldID), entity };
      }),
    );
    const gather = (supporting: boolean): TimerSelections => {
      const selections: Record<string, unknown[]> = {};
      for (const { key, isSupporting, entity } of found) {
        if (entity && isSupporting === supporting) (selections[key] ??= []).push(entity);
      }
      return selections;
    };
    return {
      workTypeAssociations: gather(false),
      customFieldTimerAssociations: gather(true),
      unseenLinks: found.filter(({ row, entity }) => !entity && readerOf(row)).map(({ row }) => row),
    };
  }

  /** Selects what the ids name, and what follows from a selection: a task brings its work order, a line item its job. */
  async prepopulateTimerAssociations(
    selections?: TimerSelections | null,
    ids?: AutopopulateIDs | null,
    objects?: { assignment?: SelectedLineItem | null } | null,
  ): Promise<TimerSelections> {
    const completed = { ...selections };
    await Promise.all([
      this.selectTaskAndWorkOrder(completed, ids ?? {}),
      this.selectLineItemAndJob(completed, ids ?? {}, objects?.assignment),
    ]);
    return completed;
  }

  private async selectTaskAndWorkOrder(
    selections: TimerSelections,
    { taskID, workOrderID }: AutopopulateIDs,
  ): Promise<void> {
    const { Tasks, WorkOrders } = this.tables;
    const { TASKS, WORK_ORDERS } = WORK_TYPES;
    const selectsTask = taskID && !isNonEmptyArray(selections[TASKS]);
    if (selectsTask) {
      const task = await Tasks.getKnownTaskView(taskID);
      if (task) selections[TASKS] = [task];
    }
    const wanted = (!selectsTask && workOrderID) || selections[TASKS]?.[0]?.workOrderID;
    if (!wanted || isNonEmptyArray(selections[WORK_ORDERS])) return;
    const workOrder = await WorkOrders.getWorkOrderListView(wanted);
    if (workOrder) selections[WORK_ORDERS] = [workOrder];
  }

  private async selectLineItemAndJob(
    selections: TimerSelections,
    { assignmentID, jobID }: AutopopulateIDs,
    assignment?: SelectedLineItem | null,
  ): Promise<void> {
    const { Assignments, Jobs } = this.tables;
    const { ASSIGNMENTS, JOBS } = WORK_TYPES;
    const selectsLineItem = assignmentID && !isNonEmptyArray(selections[ASSIGNMENTS]);
    if (selectsLineItem) {
      const lineItem = assignment ?? (await Assignments.getAssignmentListView(assignmentID));
      if (lineItem) selections[ASSIGNMENTS] = [lineItem];
    }
    const wanted = (!selectsLineItem && jobID) || selections[ASSIGNMENTS]?.[0]?.jobID;
    if (!wanted || isNonEmptyArray(selections[JOBS])) return;
    const job = await (selectsLineItem ? Jobs.getJobView(wanted) : Jobs.getEntity(wanted));
    if (job) selections[JOBS] = [job];
  }
}
