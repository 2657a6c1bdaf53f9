import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { WORK_TYPES } from '@/app/constants/timerAssociations';
import { Refusal } from '@/app/constants/refusal';
import { APPROVED, REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { store } from '@/app/store/store';
import { translator } from '@/app/strings/translator';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isSameID, isSet } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { containsAll, deepCopy, isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { FieldValueRow } from '@/KorvaneLib/Database/tables/forms/FieldValuesTable';
import { readRows } from '@/KorvaneLib/Database/readRows';
import type { State } from '@/KorvaneLib/Database/states';
import { isChange } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { showAlert } from '@/platform/alerts';
import { sql, type Sql } from '@/platform/database/sql';
import type { EditedTimer, TimerChoices } from './editedTimer';
import { isLinkedOtherwise } from './TimerAssociationsTable';
import { TimerChecks } from './TimerChecks';
import {
  getEventTimerQueryByEmployee,
  getRunningTimersQuery,
  getTimerEmployeeAssociationViewQueryByEmployeeDates,
  getTimerEmployeeAssociationViewQueryByEntityType,
  getTimerEmployeeAssociationViewQueryByServiceTicket,
  getTimerEmployeeViewQuery,
  getTodayTimerList,
  getWeeklyTimerListQuery,
  type TimerAssociationView,
  type TimerView,
} from './timerViewQueries';

export const timerColumns = [
  new ColumnDefinition('timerID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('id', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('start', ColumnType.DATETIME, true),
  new ColumnDefinition('end', ColumnType.DATETIME, true),
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('status', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('startTimeZone', ColumnType.TEXT, true),
  new ColumnDefinition('endTimeZone', ColumnType.TEXT, true),
  new ColumnDefinition('startTimeZoneIANA', ColumnType.TEXT, true),
  new ColumnDefinition('endTimeZoneIANA', ColumnType.TEXT, true),
  new ColumnDefinition('plannedStart', ColumnType.DATETIME, true),
  new ColumnDefinition('plannedEnd', ColumnType.DATETIME, true),
  new ColumnDefinition('locationIDIn', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('locationIDOut', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type TimerRow = PatchableRowOf<typeof timerColumns>;

/** 23 hours and 59 minutes: whoever forgets to clock out hasn't worked for days. */
export const MAX_TIMER_TIME_IN_SECONDS = 86340;

/** What comes with the end of a running timer. */
const PUNCH_OUT = ['end', 'endTimeZone', 'endTimeZoneIANA', 'locationIDOut'];

/** Editors write a time in their own way, or hold a date: the same moment is no change, and goes out like any other. */
function withServerTimes(row: AnyRow): AnyRow {
  for (const column of ['start', 'end']) {
    if (row[column]) row[column] = serverTime(dayjs(row[column] as dayjs.ConfigType).toDate());
  }
  return row;
}

/** What was handed in as planned has no start. */
const isEntered = ({ start, status }: Entity<TimerRow>): boolean => Boolean(start || status);

const isOwn = ({ employeeID }: EditedTimer): boolean =>
  isSameID(employeeID, store.getState().currentUser.employeeID);

const isPlannedTime = ({ start, end, plannedStart, plannedEnd }: EditedTimer): boolean =>
  dayjs(start ?? null).isSame(plannedStart ?? null) && dayjs(end ?? null).isSame(plannedEnd ?? null);

export class TimersTable extends TimerChecks {
  override readonly indexes = [
    ['employeeID', 'start', 'plannedStart'],
    ['employeeID', 'end'],
  ];
  override readonly groups = [['start', 'end']] as const;
  protected override readonly hangingRows = [
    ['TimerAssociations', 'timerID'],
    ['TimeEntryTimerTags', 'timeEntryID'],
    ['FieldValues', 'itemID'],
  ] as const;

  constructor() {
    super('Timers', types.Timers, timerColumns, 'timers', 'create-timer', 'update-timer');
  }

  override async getNewRecord(employeeID?: string | null): Promise<WholeRow<TimerRow> & EditedTimer> {
    const [record, timeZone] = await Promise.all([super.getNewRecord(), KorvaneNative.getTimezoneName()]);
    return {
      ...record,
      startTimeZoneIANA: timeZone,
      endTimeZoneIANA: timeZone,
      employeeID: employeeID ?? null,
    };
  }

  override async describe(timer: TimerRow): Promise<string> {
    const { Employee } = this.tables;
    const name = Employee.getDisplayName((await Employee.getEntity(timer.employeeID)) ?? {});
    const { start, end } = this.spanOf(timer);
    return `${name} ${this.getTimeFormattedBase(start, end, true)}`;
  }

  /** While a timer runs, others may stop it or correct its start: whoever does the one says nothing of the other. */
  protected override groupsOf(timer: Entity<TimerRow>) {
    return timer.end ? this.groups : [];
  }

  /**
   * Of two people who stop a running one, the first one does. What was handed in changes only for whoever knows that, and
   * planned hours that were worked are replaced or deleted only by him. Who corrects or submits hours that somebody has
   * deleted reads of it.
   */
  override statesOf(timer: Entity<TimerRow>): readonly State[] {
    const { start, end } = timer;
    const handedIn: State = { column: 'status', closes: ['start', 'end', 'deleted'], yields: true };
    const worked: State = { column: 'start', closes: ['start', 'end', 'deleted'], yields: true };
    // The first entry or submission of planned ones brings them back.
    const gone: State[] = isEntered(timer)
      ? [{ column: 'deleted', closes: ['start', 'end', 'status'], yields: true }]
      : [];
    return [handedIn, worked, ...gone, ...(start && !end ? [{ column: 'end', closes: PUNCH_OUT }] : [])];
  }

  override augmenterFunction(row: Entity<TimerRow>, batchTime: number): AnyRow {
    return withServerTimes(super.augmenterFunction(row, batchTime));
  }

  override _cleanEntity(timer: Entity<TimerRow>, columns?: readonly ColumnDefinition[]): AnyRow {
    return withServerTimes(super._cleanEntity(timer, columns));
  }

  /**
   * Who enters hours says that they are there: a plan may have dropped their day meanwhile. Later changes don't, or they
   * would bring back what the office has deleted on purpose. Who hands hours in says which times he saw.
   */
  override getPrePatchBody(timerID: string, stored: AnyRow, timer: Entity<TimerRow>): AnyRow {
    const body = super.getPrePatchBody(timerID, stored, timer);
    const { changes } = body.patch as { changes: AnyRow };
    if (!isEntered(stored) && isEntered(timer)) changes.deleted ??= false;
    const seen = changes.status === SUBMITTED && { start: stored.start ?? null, end: stored.end ?? null };
    return seen ? { ...body, replaces: { ...(body.replaces as AnyRow | undefined), ...seen } } : body;
  }

  protected override closedTo(stored: TimerRow, changes: AnyRow): Refusal | null {
    if (stored.status === APPROVED) {
      return Refusal.of(
        'scenes.jobs.jobassignment.timerdisabledapprovedmessage',
        'scenes.jobs.jobassignment.timerdisabledheader',
      );
    }
    // One of them may have been moved elsewhere, the other one here.
    const { start, end } = { ...stored, ...changes } as TimerRow;
    if (('start' in changes || 'end' in changes) && start && end && dayjs(end).isBefore(start)) {
      return Refusal.of('utils.alerts.messages.timesmeanwhile');
    }
    return super.closedTo(stored, changes);
  }

  /** The copy has links and custom values of its own. */
  override async cloneEntity(source: EditedTimer): Promise<WholeRow<TimerRow> & EditedTimer> {
    const { TimerAssociations, FieldValues } = this.tables;
    const clone: WholeRow<TimerRow> & EditedTimer = await super.cloneEntity(source);
    const timerID = clone.timerID!;
    clone.id = timerID;
    const { employeeName, employeeFirstName, employeeLastName } = source;
    if (employeeName) Object.assign(clone, { employeeName, employeeFirstName, employeeLastName });
    if (source.timeEntryTimerTags) clone.timeEntryTimerTags = source.timeEntryTimerTags;
    if (isNonEmptyArray(source.newTimerAssociations)) {
      const links = source.newTimerAssociations.map(async (link) => ({
        ...(await TimerAssociations.cloneEntity(link)),
        timerID,
      }));
      clone.newTimerAssociations = await Promise.all(links);
    }
    if (source.customFields) {
      const fields = source.customFields.map(async (field) => {
        const value = await FieldValues.cloneEntity(field.fieldValue as Entity<FieldValueRow>);
        const isAnswered = (value.value ?? '') !== '';
        const fieldValue = { ...field.fieldValue, ...value, itemID: timerID, edited: isAnswered };
        return { ...deepCopy(field), fieldValue };
      });
      clone.customFields = await Promise.all(fields);
    }
    return clone;
  }

  /** Cuts a timer with a start and an end in two at a whole minute; the first part is never the longer one. */
  async splitTimer(timer: EditedTimer): Promise<{ originalTimer: EditedTimer; newTimer: EditedTimer }> {
    const [start, end] = [dayjs(timer.start), dayjs(timer.end)];
    const half = Math.floor(this.getTotalDurationInMinutes([timer]) / 2);
    const cut = serverTime(start.add(half, 'minute').toDate());
    return {
      originalTimer: { ...deepCopy(timer), start: serverTime(start.toDate()), end: cut },
      newTimer: { ...(await this.cloneEntity(timer)), start: cut, end: serverTime(end.toDate()) },
    };
  }

  // --- Lists

  getTimersByTask(taskID: string): Promise<TimerView[]> {
    return this.readTimers(getTimerEmployeeViewQuery(EntityTypeID.TASKS, taskID));
  }

  getTimerViewsByAssignment(assignmentID: string): Promise<TimerView[]> {
    return this.readTimers(getTimerEmployeeViewQuery(EntityTypeID.ASSIGNMENTS, assignmentID));
  }

  getTimerEmployeeAssociationViewsByAssignment(assignmentID: string): Promise<TimerAssociationView[]> {
    return this.readTimersWithLinks(
      getTimerEmployeeAssociationViewQueryByEntityType(EntityTypeID.ASSIGNMENTS, assignmentID),
    );
  }

  getTimerEmployeeAssociationViewsByEmployeeDates(
    employeeID: string,
    from: string,
    to: string,
  ): Promise<TimerAssociationView[]> {
    return this.readTimersWithLinks(
      getTimerEmployeeAssociationViewQueryByEmployeeDates(employeeID, from, to),
    );
  }

  /** A row for each day of the range on which the employee is planned for an event that nobody has booked time on. */
  async getEventTimerViewsByEmployeeDates(
    employeeID: string,
    from: string,
    to: string,
  ): Promise<TimerAssociationView[]> {
    const views = await this.readTimersWithLinks(getEventTimerQueryByEmployee(employeeID, from, to));
    return views.map(({ day, ...view }: TimerAssociationView & { day?: string }) => ({
      ...view,
      start: day!,
    }));
  }

  getTimerViewsByServiceTicketID(serviceTicketID: string): Promise<TimerAssociationView[]> {
    return this.readTimersWithLinks(getTimerEmployeeAssociationViewQueryByServiceTicket(serviceTicketID));
  }

  getRunningTimers(employeeID: string): Promise<TimerRow[]> {
    return this.db.getData2(this.tableName, getRunningTimersQuery(employeeID));
  }

  /** How many pieces of work with line items a person has in a window, done or planned. */
  getTodaysTimerData(employeeID: string, from: string, to: string): Promise<{ count: number } | null> {
    return this.db.getItemByQuery2(this.tableName, getTodayTimerList(employeeID, from, to));
  }

  /** The timers that begin within a window. */
  getWeeklyTimersData(employeeID: string, from: string, to: string): Promise<TimerRow[]> {
    return this.db.getData2(this.tableName, getWeeklyTimerListQuery(employeeID, from, to));
  }

  private async readTimers(statement: Sql): Promise<TimerView[]> {
    return readRows(await this.db.getData2<AnyRow>(this.tableName, statement), (row) => {
      const timeEntryTimerTags = JSON.parse(String(row.timeEntryTimerTags));
      return { ...row, timeEntryTimerTags } as TimerView;
    });
  }

  private async readTimersWithLinks(statement: Sql): Promise<TimerAssociationView[]> {
    const rows = await this.db.getData2<AnyRow>(this.tableName, statement);
    return readRows(rows, (row) => {
      const links = () => JSON.parse(String(row.originalTimerAssociations));
      return {
        ...row,
        timeEntryTimerTags: JSON.parse(String(row.timeEntryTimerTags)),
        originalTimerAssociations: links(),
        newTimerAssociations: links(),
      } as TimerAssociationView;
    });
  }

  // --- Single changes; each gives the changed copy

  /** Of a stored timer only these fields are written: the one at hand may have been read long ago. */
  private async saveChange<T extends EditedTimer>(timer: T, changes: Partial<TimerRow>): Promise<T> {
    const changed = { ...deepCopy(timer), ...changes };
    await this.inTransaction(async ({ Timers }) => {
      const stored = await Timers.getEntity(timer.timerID);
      await (stored
        ? Timers.changeEntity(timer.timerID!, changes)
        : Timers.saveEntity({ ...changed } as WholeRow<TimerRow>));
    });
    return changed;
  }

  getStopTime(start: string, stopTime: dayjs.ConfigType): string {
    const elapsed = dayjs(stopTime).diff(start, 'second');
    // The office may have put the start into the future.
    const seconds = Math.max(0, Math.min(elapsed, MAX_TIMER_TIME_IN_SECONDS));
    return serverTime(dayjs(start).add(seconds, 'second').toDate());
  }

  stopTimer<T extends EditedTimer>(timer: T, stopTime: dayjs.ConfigType): Promise<T> {
    return this.saveChange(timer, { end: this.getStopTime(timer.start!, stopTime) });
  }

  /** Those that have ended meanwhile, or are closed, stay as they are. */
  stopRunningTimers(timerIDs: readonly string[], stopTime: dayjs.ConfigType): Promise<void> {
    return this.inTransaction(async ({ Timers }) => {
      for (const timerID of timerIDs) {
        const timer = await Timers.getEntity(timerID);
        if (timer && Timers.isRunning(timer) && !(await Timers.whyClosed(timerID)))
          await Timers.stopTimer(timer, stopTime);
      }
    });
  }

  /** One that was never stored just doesn't come. */
  async deleteTimer<T extends EditedTimer>(timer: T): Promise<T> {
    await this.inTransaction(async ({ Timers }) => {
      if (await Timers.getEntity(timer.timerID)) await Timers.deleteEntity(timer.timerID!);
    });
    return { ...deepCopy(timer), deleted: true };
  }

  /** Asks first; gives nothing when the person keeps the timer. */
  async deleteTimerWithAlert<T extends EditedTimer>(timer: T): Promise<T | undefined> {
    const remove = { text: translator('scenes.time.delete'), style: 'destructive' } as const;
    const pressed = await showAlert({
      title: translator('scenes.time.deletetimer'),
      message: translator('scenes.time.deletewarning'),
      buttons: [{ text: translator('scenes.time.cancel'), style: 'cancel' }, remove],
      dismissable: false,
    });
    return pressed === remove ? this.deleteTimer(timer) : undefined;
  }

  /** Goes with a collection that is being cancelled: the server does the same when it hears of that. */
  async deleteTimersLocallyByAssignmentCollectionID(assignmentCollectionID: string): Promise<void> {
    await this.db.updateEntities(
      this.tableName,
      sql`UPDATE Timers SET deleted = 1
        WHERE deleted = 0 AND timerID IN (
          SELECT TA.timerID FROM Assignments A
          JOIN TimerAssociations TA ON TA.entityID = A.assignmentID AND TA.deleted = 0
          WHERE A.assignmentCollectionID = ${assignmentCollectionID} AND A.cancelled = 0
        )`,
    );
    this.written();
  }

  // --- Submitting

  submitTimer<T extends EditedTimer>(timer: T): Promise<T> {
    return this.saveChange(timer, { status: SUBMITTED });
  }

  /** Whether a timer overlaps other hours of its person, wherever those were spent; or only those that count here. */
  async overlapsStored(
    timer: EditedTimer,
    counts: (other: TimerRow) => boolean = () => true,
  ): Promise<boolean> {
    const { start, end } = this.spanOf(timer);
    if (!timer.employeeID || !start || !end) return false;
    const from = serverTime(dayjs(start).subtract(1, 'week').toDate());
    const others = await this.getWeeklyTimersData(timer.employeeID, from, end);
    return this.isConflictingTimer(timer, others.filter(counts));
  }

  /** Submits those that can be, and that end by a moment, else by now. Gives all as they are then, with why others stay behind. */
  async submitUnsubmittedTimers<T extends EditedTimer>(
    timers: readonly T[],
    until?: number,
  ): Promise<(T & { reason: string | null })[]> {
    const reasons = await Promise.all(
      timers.map(async (timer) =>
        this.isToSubmit(timer) ? this.whyBehind(timer, await this.overlapsStored(timer), until) : null,
      ),
    );
    return this.inTransaction(async ({ Timers }) => {
      const now = [];
      for (const [index, timer] of timers.entries()) {
        const isReady = this.isToSubmit(timer) && reasons[index] === null;
        // One that was approved or deleted meanwhile must not hold up the others.
        const closed = isReady ? await Timers.whyClosed(timer.timerID) : null;
        const reason = closed?.message ?? reasons[index]!;
        now.push({ ...(isReady && !closed ? await Timers.submitTimer(timer) : timer), reason });
      }
      return now;
    });
  }

  // --- Saving a timer with all that belongs to it: everything or nothing

  /**
   * Whether a person has changed a timer in its editor. What comes by itself is no change: the job of its line item, or
   * planned times in place of missing ones. One without a `base` is new.
   */
  isChanged(view: EditedTimer): boolean {
    const { base, timeEntryTimerTags, newTimerAssociations, customFields } = view;
    if (!base) return true;
    const counted = (timer: EditedTimer) => ({ ...timer, ...this.spanOf(timer) });
    const tagsOf = ({ timeEntryTimerTags: tags }: EditedTimer) =>
      (tags ?? []).map(({ timerTagID }) => String(timerTagID).toLowerCase());
    return (
      isChange(this.changesOf(counted(base), counted(view))) ||
      Boolean(timeEntryTimerTags && !containsAll(tagsOf(base), tagsOf(view))) ||
      Boolean(
        newTimerAssociations && isLinkedOtherwise(view.originalTimerAssociations, newTimerAssociations),
      ) ||
      Boolean(customFields?.some(({ fieldValue }) => fieldValue.edited))
    );
  }

  /** The row as the person took it to be who saves it now; nothing for a new one. */
  private seenBy(view: EditedTimer, stored: TimerRow | null): EditedTimer | null | undefined {
    const { base, start, end } = view;
    if (!base || !stored) return base;
    // Who has opened a colleague's hours before they were moved and handed in has to see that first.
    const moved = isOwn(view) ? {} : this.changesOf(base, stored);
    const { status } = 'start' in moved || 'end' in moved ? base : stored;
    // Planned times that stand in are entered where nothing else would count, and nobody has entered others since.
    const countsAnyway = stored.start || !this.timerConfigurationModalHelper.isClockinClockOut();
    const standsIn = countsAnyway && !base.start && isPlannedTime(view);
    return { ...base, ...(standsIn && { start, end }), status };
  }

  /** Why the save would refuse what an editor holds; null while it wouldn't. */
  async whyRefused(view: EditedTimer): Promise<Refusal | null> {
    const stored = await this.getEntity(view.timerID);
    const seen = this.seenBy(view, stored);
    return stored && seen ? this.refusalOf(stored, seen, this.changesOf(seen, view)) : null;
  }

  /**
   * Hours that were handed in are to be handed in again once their person has changed them. Nobody else takes them back: he
   * couldn't hand them in, nor would their person hear of it.
   */
  private async statusAfterEdit(
    view: EditedTimer,
    seen: EditedTimer | null | undefined,
  ): Promise<number | null> {
    const { status } = seen ?? (await this.getEntity(view.splitFrom)) ?? view;
    const isHandedIn = status === SUBMITTED || status === REJECTED;
    return isHandedIn && isOwn(view) && this.isChanged(view) ? UNSUBMITTED : (status ?? null);
  }

  saveTimerEmployeeAssociationView(view: EditedTimer): Promise<void> {
    return this.inTransaction(async (within) => {
      const { Timers, TimerAssociations, TimeEntryTimerTags, CustomFields, PATCH } = within;
      const { base, newTimerAssociations, originalTimerAssociations, timeEntryTimerTags, customFields } =
        view;
      const timerID = view.timerID!;
      if (isSet(view.deleted)) {
        await Timers.deleteTimer(view);
        return;
      }
      if (view.stops) await Timers.stopRunningTimers(view.stops, view.start);
      const seen = Timers.seenBy(view, await Timers.getEntity(timerID));
      const status = await Timers.statusAfterEdit(view, seen);
      await Timers.saveEdited(seen, { ...(view as WholeRow<TimerRow>), status });
      if (!base && view.splitFrom) await PATCH.notePart(view.splitFrom, timerID);
      if (newTimerAssociations) {
        await TimerAssociations.saveAllTimerAssociations(
          view,
          originalTimerAssociations,
          newTimerAssociations,
        );
      }
      if (timeEntryTimerTags) {
        await TimeEntryTimerTags.saveTimeEntryTimerTagChanges(
          timerID,
          base?.timeEntryTimerTags,
          timeEntryTimerTags,
        );
      }
      await CustomFields.saveCustomFieldViewsWithValues(customFields, timerID, Timers);
    });
  }

  saveTimerEmployeeAssociationViews(views: readonly EditedTimer[]): Promise<void> {
    return this.inTransaction(async ({ Timers }) => {
      for (const view of views) await Timers.saveTimerEmployeeAssociationView(view);
    });
  }

  /** Saves a timer from its editor and gives the saved copy. */
  async saveTimerAndAssociations<T extends EditedTimer>(
    timer: T,
    choices: TimerChoices,
    userID: string,
  ): Promise<T> {
    const saved = deepCopy(timer);
    const { associationTypes, timerTags, originalTimerAssociations } = choices;
    await this.inTransaction(async ({ Assignments, TimerAssociations, Timers }) => {
      const lineItem = associationTypes?.[WORK_TYPES.ASSIGNMENTS]?.[0];
      // The parts of a split timer share a new line item: the first of them stores it.
      if (lineItem?.pendingSave && !(await Assignments.getEntity(lineItem.assignmentID))) {
        await Assignments.saveEntity({ ...(await Assignments.getNewRecord()), ...lineItem });
      }
      await Timers.saveTimerEmployeeAssociationView({
        ...saved,
        customFields: choices.customFields ?? saved.customFields,
        timeEntryTimerTags: timerTags,
        originalTimerAssociations,
        newTimerAssociations: await TimerAssociations.getLinksAfterEdit(saved, choices, userID),
      });
      saved.status = (await Timers.getEntity(saved.timerID))!.status;
    });
    return saved;
  }
}
