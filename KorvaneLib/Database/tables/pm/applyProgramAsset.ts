/*
 * Carries a program's sections, components, tasks and field values over into the chart of one
 * asset. The chart is read once, then an Application works from the top down, as each level needs
 * the IDs of the copies above it. Existing copies are saved as soon as they change, while new rows
 * are gathered and saved together at the end. The flag updateFromProgram decides whether the
 * program's values still reach a section, component or task.
 */
import { isSameID, toNumber } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inList } from '@/KorvaneLib/Database/fragments';
import { newCopyID } from '@/KorvaneLib/Database/newCopyID';
import type { Table } from '@/KorvaneLib/Database/Table';
import { sql } from '@/platform/database/sql';
import type { Tables } from '@/KorvaneLib/Database/registry';
import { groupByID, NewChart, readChart, type Chart } from '@/KorvaneLib/Database/tables/assets/chart';
import type { ComponentRow } from '@/KorvaneLib/Database/tables/assets/ComponentsTable';
import { derivedUUID } from '@/platform/derivedUUID';
import { changeCopy, deleteTasks, leaveDeletedSections } from './chartCopies';
import type { ComponentTaskRow } from './ComponentTasksTable';
import type { ProgramComponentPart, ProgramParts, ProgramSectionPart, ProgramTaskPart } from './programParts';

/** A copy follows its original until that is deleted: then it goes too, and follows no longer. */
const stateFrom = ({ deleted }: { deleted: ProgramSectionPart['deleted'] }) =>
  deleted ? { deleted: 1, updateFromProgram: 0 } : { deleted: 0, updateFromProgram: 1 };

/**
 * A flag of null counts as detached, just like 0.
 */
const isFollowing = (copy: { updateFromProgram: ComponentRow['updateFromProgram'] }) =>
  copy.updateFromProgram === 1;

/**
 * Brings an asset's copies of a program's parts in line with it, and makes those that are missing. A copy that was
 * detached stays as it is, and nothing is made beside it. Runs in the transaction that `tables` belongs to. True if it has
 * made a copy. Unless the program is applied anew, it makes none, and changes only those that nobody has touched since
 * they were made.
 */
export async function applyProgramAsset(
  tables: Tables,
  { programSections, programComponents }: ProgramParts,
  assetID: string,
  userID: string | null,
  isAnew = true,
): Promise<boolean> {
  const whole = await readChart(tables, assetID);
  const chart = isAnew ? whole : asMade(whole);
  const parts = [...programSections.flatMap(({ components }) => components), ...programComponents];
  // The IDs that first copies of the sections and components would get. A pair of part and asset
  // leads to the same ID again, so an ID already in use betrays an earlier copy.
  const firstIDs = [
    ...programSections.map(({ programSectionID }) => derivedUUID(programSectionID!, assetID)),
    ...parts.map(({ programComponentID }) => derivedUUID(programComponentID!, assetID)),
  ];
  // An empty chart alone isn't taken as proof. The query runs only if the chart has neither
  // sections nor components.
  const isFirst = chart.sections.length + chart.components.length === 0 && !(await areUsed(tables, firstIDs));
  const application = new Application(tables, assetID, userID, chart, isFirst, isAnew);
  for (const section of programSections) await application.applySection(section);
  // A component outside all sections has one place, which is null. An empty list would mean that
  // there is no place for it, and it would never be made.
  for (const component of programComponents) await application.applyComponent(component, [null]);
  return application.finish();
}

/**
 * A row is untouched while both stamps are equal. The null check keeps a row without stamps from
 * passing, since null equals null.
 */
const isAsMade = ({ createdOn, updatedOn }: { createdOn: string | null; updatedOn: string | null }) =>
  createdOn !== null && createdOn === updatedOn;

/**
 * Dropping the sections leaves `places` empty in applySection, so components are updated where
 * they stand. Field values pass unsifted, but applyTask doesn't touch them in such a run.
 */
const asMade = ({ components, tasks, fieldValues }: Chart): Chart => ({
  sections: [],
  components: components.filter(isAsMade),
  tasks: tasks.filter(isAsMade),
  fieldValues,
});

const areUsed = async ({ Components }: Tables, ids: readonly string[]): Promise<boolean> =>
  (await Components.db.getItemByQuery2(
    'Components',
    sql`SELECT 1 FROM Components WHERE componentID IN (${inList(ids)})
      UNION ALL SELECT 1 FROM AssetSections WHERE assetSectionID IN (${inList(ids)}) LIMIT 1`,
  )) !== null;

/**
 * One run for one asset: apply the parts, then call finish once. The lookups are built from the
 * chart as it was read and don't know the rows in `added`, so a part must not be applied twice in
 * a run.
 */
class Application {
  private readonly added = new NewChart();
  private readonly sectionCopiesOf;
  private readonly componentCopiesOf;
  private readonly tasksOf;
  private readonly valuesOf;
  private blankTask?: WholeRow<ComponentTaskRow>;

  constructor(
    private readonly tables: Tables,
    private readonly assetID: string,
    private readonly userID: string | null,
    private readonly chart: Chart,
    /** The asset never had a copy, and none needs to be looked for. */
    private readonly isFirst: boolean,
    private readonly isAnew: boolean,
  ) {
    this.sectionCopiesOf = groupByID(chart.sections, (section) => section.programSectionID);
    this.componentCopiesOf = groupByID(chart.components, (component) => component.programComponentID);
    // Duplicates of a component each have their own copy of a program's task, so the key needs
    // both IDs. applyTask has to build it in the same order.
    this.tasksOf = groupByID(chart.tasks, (task) => `${task.componentID} ${task.programComponentTaskID}`);
    this.valuesOf = groupByID(chart.fieldValues, (value) => value.itemID);
  }

  /**
   * Skipping newCopyID is sound only because areUsed found none of the section and component IDs
   * taken. The ID of a task builds on that of its component, which is new then too.
   */
  private async newID(table: Table, partID: string | null, ownerID: string | null): Promise<string> {
    return this.isFirst ? derivedUUID(partID!, ownerID!) : newCopyID(table, partID!, ownerID!);
  }

  async applySection(part: ProgramSectionPart): Promise<void> {
    const copies = this.sectionCopiesOf(part.programSectionID);
    const following = copies.filter(isFollowing);
    // One place for each following copy. If the program's section is deleted, the place is null,
    // and applyComponent moves components out of the section instead of leaving them in it.
    const places: (string | null)[] = following.map((copy) => (part.deleted ? null : copy.assetSectionID));
    for (const copy of following) {
      await changeCopy(this.tables.AssetSections, copy, { name: part.name, ...stateFrom(part) });
    }
    // A detached copy also counts as a copy and so prevents a new section. In a run that isn't
    // anew the chart lists no sections, and only the flag keeps them from being made again.
    if (this.isAnew && copies.length === 0 && !part.deleted) {
      const section = await this.tables.AssetSections.getNewRecord();
      const { programSectionID, name, number } = part;
      Object.assign(section, {
        assetSectionID: await this.newID(this.tables.AssetSections, programSectionID, this.assetID),
        assetID: this.assetID,
        programSectionID,
        name,
        // A program's sections are numbered with any text, an asset's with whole numbers only.
        number: Number.isInteger(toNumber(number)) ? toNumber(number) : null,
        updateFromProgram: 1,
      });
      this.added.sections.push(section);
      // The list was empty until now, so the new section becomes the one place for its components.
      places.push(section.assetSectionID!);
    }
    // What stands in a section that was detached is left alone with it.
    const detached = places.length === 0 ? copies.map((copy) => copy.assetSectionID) : [];
    for (const component of part.components) await this.applyComponent(component, places, detached);
  }

  /**
   * `places` are the asset's copies of the component's section: more than one if somebody duplicated it. Without any,
   * copies of the component that stand elsewhere follow where they are, and none is made.
   */
  async applyComponent(
    part: ProgramComponentPart,
    places: readonly (string | null)[],
    detached: readonly (string | null)[] = [],
  ): Promise<void> {
    const { programComponentID, applicationTypeID, applicationQuantity, description } = part;
    const values = { applicationTypeID, applicationQuantity, description };
    const copies = this.componentCopiesOf(programComponentID);
    for (const copy of copies.filter(isFollowing)) {
      const isIn = (sectionIDs: readonly (string | null)[]) =>
        sectionIDs.some((sectionID) => isSameID(sectionID, copy.assetSectionID));
      if (isIn(detached)) continue;
      // With places S1 and S2, a copy in S2 stays and one in S3 moves to S1. The first place may
      // be null, which means no section.
      const staysThere = places.length === 0 || isIn(places);
      const assetSectionID = staysThere ? copy.assetSectionID : places[0]!;
      // changeCopy also writes the values into the copy itself. applyTask reads applicationTypeID
      // from there, so the component has to come before its tasks.
      await changeCopy(this.tables.Components, copy, { ...values, assetSectionID, ...stateFrom(part) });
      if (part.deleted) await deleteTasks(this.tables, this.chart, copy);
      else for (const task of part.tasks) await this.applyTask(task, copy);
    }
    // Without a place there is nowhere to put a new component, for instance when the asset's
    // copies of the section are all detached.
    if (!this.isAnew || copies.length > 0 || part.deleted || places.length === 0) return;
    const component = await this.tables.Components.getNewRecord(this.userID);
    Object.assign(component, {
      ...values,
      componentID: await this.newID(this.tables.Components, programComponentID, this.assetID),
      assetID: this.assetID,
      assetSectionID: places[0],
      programComponentID,
      updateFromProgram: 1,
    });
    this.added.components.push(component);
    // The component isn't saved yet, but its ID is set, and that is what its tasks need.
    for (const task of part.tasks) await this.applyTask(task, component);
  }

  private async applyTask(part: ProgramTaskPart, component: Entity<ComponentRow>): Promise<void> {
    // The application type comes from the component, not from the task. Points of 0 or null become
    // 1, while a volume of 0 stays and only a missing one is filled in. Hours of 250 replace the
    // asset's own; 0 or null adds no key, so the column isn't changed.
    const values = {
      productID: part.productID,
      applicationTypeID: component.applicationTypeID ?? null,
      taskTypeID: part.taskTypeID,
      maintenanceMethodTypeID: part.maintenanceMethodTypeID,
      unitOfMeasureID: part.unitOfMeasureID,
      pointsPerApplication: part.pointsPerApplication || 1,
      volumePerPoint: part.volumePerPoint ?? 0,
      taskDurationMinutes: part.taskDurationMinutes,
      frequencyDays: part.frequencyDays,
      // Without these the asset keeps its own.
      ...(part.frequencyHours && { frequencyHours: part.frequencyHours }),
      ...(part.frequencyMileage && { frequencyMileage: part.frequencyMileage }),
      boardID: part.boardID,
    };
    const copies = this.tasksOf(`${component.componentID} ${part.programComponentTaskID}`);
    for (const copy of copies.filter(isFollowing)) {
      await changeCopy(this.tables.ComponentTasks, copy, { ...values, ...stateFrom(part) });
      // Field values aren't checked for edits by hand, so they are overwritten only when the
      // program is applied anew.
      if (this.isAnew) await this.applyFieldValues(part, copy.componentTaskID!);
    }
    if (!this.isAnew || copies.length > 0 || part.deleted) return;
    // One blank record serves all new tasks of the run. It is copied into a fresh object for each,
    // so that they don't share values.
    this.blankTask ??= await this.tables.ComponentTasks.getNewRecord(this.userID);
    const task = Object.assign({}, this.blankTask, {
      ...values,
      componentTaskID: await this.newID(
        this.tables.ComponentTasks,
        part.programComponentTaskID,
        component.componentID!,
      ),
      componentID: component.componentID,
      programComponentTaskID: part.programComponentTaskID,
      updateFromProgram: 1,
    });
    this.added.tasks.push(task);
    await this.applyFieldValues(part, task.componentTaskID!);
  }

  /** Values for fields that the program leaves empty stay. */
  private async applyFieldValues({ fieldValues }: ProgramTaskPart, itemID: string): Promise<void> {
    const present = this.valuesOf(itemID);
    for (const { customFieldID, value } of fieldValues) {
      // The loop covers only fields that the program has a value for. A value that the task
      // already has is replaced, otherwise one is added.
      const own = present.find((other) => isSameID(other.customFieldID, customFieldID));
      if (own) await changeCopy(this.tables.FieldValues, own, { value });
      else {
        const record = await this.tables.FieldValues.getNewRecord();
        const fieldValueID = derivedUUID(customFieldID!, itemID);
        this.added.fieldValues.push({ ...record, fieldValueID, customFieldID, itemID, value });
      }
    }
  }

  /**
   * Has to come last: applySection has marked the deleted sections in the chart by then, and
   * components have moved to their places. New sections or field values alone don't make the
   * result true. The lists are counted after the save, which must therefore leave them filled.
   */
  async finish(): Promise<boolean> {
    await leaveDeletedSections(this.tables, this.chart);
    await this.added.save(this.tables);
    return this.added.components.length + this.added.tasks.length > 0;
  }
}
