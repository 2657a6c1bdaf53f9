/*
 * Builds the sample's work orders, their tasks, and the notes, tags and parts around those tasks.
 * Planned component tasks are first grouped by asset; then a work order is made for each index,
 * and its tasks take over the planned ones of their machine where there are any. Most variety
 * comes from remainders of the index, so a given index keeps its traits, while due dates and meter
 * readings are drawn from the seed. Assets, components, component tasks and employee roles are
 * read as rows and have to be added first.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { assetKinds, unitID } from './assets';
import { boardColumnID, boardID, boards, Column, fieldRanks, maintenanceMethods, taskTypes } from './boards';
import { addPicture } from './files';
import { productID, reserve, stockroomPartID } from './inventory';
import { regionNames, yards } from './reference';
import type { Sample, SampleRow } from './Sample';

/**
 * Eight names match the cycle of eight that picks the board, so "Change engine oil" falls on board
 * 1 and "Test emergency stop" on board 2. Another length would mix them.
 */
const names = [
  'Annual service',
  'Grease bearings & seals',
  'Replace "A" belt',
  'Check hydraulic hoses',
  "Operator's complaint: noise at start",
  'Change engine oil',
  'Révision générale',
  'Test emergency stop',
] as const;

const steps = [
  'Lubricate swing bearing',
  'Drain oil and measure it',
  'Check belt tension (12 mm)',
  'Replace air filter',
  "Tighten driver's seat bolts",
  'Take oil sample',
  'Wipe down & photograph',
] as const;

type PlannedTask = SampleRow<'componentTasks'>;

/** Work orders from three weeks ago to five weeks ahead: open, half done, done and closed. */
export function addWorkOrders(sample: Sample): void {
  const components = new Map(sample.rows('components').map((row) => [row.componentID, row]));
  const planned = new Map<unknown, PlannedTask[]>();
  for (const task of sample.rows('componentTasks')) {
    // A task whose component is not found lands under the key undefined, which no work order looks
    // up.
    const assetID = components.get(task.componentID!)?.assetID;
    // Keeps the order of the rows, because a task later picks its planned task by position.
    planned.set(assetID, [...(planned.get(assetID) ?? []), task]);
  }
  for (let index = 0; index < sample.size.workOrders; index += 1)
    addWorkOrder(sample, index, planned, components);
}

/** Near what the machine's meter shows: overdue, due soon or due later. */
function dueAt(sample: Sample, asset: number, board: number): number | null {
  if (board === 0) return null;
  // Takes the asset's number as its position among the rows, so assets must be added in the order
  // of their numbers.
  const { hours, mileage } = sample.rows('assets')[asset]!;
  const ahead = sample.seed.between(-200, 400);
  // A meter at 1000 hours with a draw of -150 is due at 850, so overdue; the same draw on board 2
  // puts it 450 behind the mileage.
  return board === 1 ? Number(hours) + ahead : Number(mileage) + 3 * ahead;
}

function addWorkOrder(
  sample: Sample,
  index: number,
  planned: ReadonlyMap<unknown, readonly PlannedTask[]>,
  components: ReadonlyMap<unknown, SampleRow<'components'>>,
): void {
  const { seed, size } = sample;
  // Of eight work orders in a row, the sixth goes to board 1, the eighth to board 2 and the rest
  // to board 0.
  const board = index % 8 === 5 ? 1 : index % 8 === 7 ? 2 : 0;
  // Trucks alone have a distance to fall due by.
  const trucks = Math.ceil((size.assets - 1) / assetKinds.length);
  // Trucks stand at 1 and then one full round of kinds apart. With 5 kinds and 22 assets there are
  // 5 trucks, the last at 1 + 4 * 5 = 21, still within range. Fewer than two assets would make the
  // remainder NaN.
  const asset = board === 2 ? 1 + (index % trucks) * assetKinds.length : index % size.assets;
  const assetID = sample.id('assets', asset);
  // No draw is meant to lie before -21, which leaves -23 as the earliest date of all.
  const random = seed.between(-21, 35);
  // #5003 is the one to try first, so it stands on top of the list.
  const due = index === 3 ? -23 : random;
  const closed = index % 16 === 15;
  // Closed implies done, so a closed work order also has a completion date and finished tasks.
  const done = closed || index % 9 === 4;
  // Work beyond the first stretches over a year.
  const doneOn = index < 48 ? -3 : -3 - (index % 365);
  // Region and place follow from the asset, so work orders on the same machine agree on both.
  const regionName = regionNames[asset % regionNames.length]!;
  const place = yards[asset % yards.length]!.name;
  const stamps = sample.stamps(due - 30);
  const workOrderID = sample.add('workOrders', index, {
    boardID: boardID(sample, board),
    board: boards[board]!.name,
    displayID: 5000 + index,
    name: names[index % names.length]!,
    nextDue: seed.at(due),
    dueOn: seed.at(due),
    dueAt: dueAt(sample, asset, board),
    assetID: index % 10 === 9 ? null : assetID,
    asset: index % 10 === 9 ? null : unitID(asset),
    closed,
    closedDate: closed ? seed.at(-2) : null,
    completedOn: done ? seed.at(doneOn) : null,
    regionID: sample.id('regions', regionName),
    region: regionName,
    locationID: sample.id('locations', place),
    location: place,
    recommendedRoleID: sample.rows('employeeRoles')[index % 3]?.employeeRoleID ?? null,
    jobID: index % 12 === 6 ? sample.id('jobs', index % 8) : null,
    priority: index % 4 === 0 ? null : 1 + (index % 5),
    sequenceNumber: index % 20,
    loggedTime: 0,
    notes: index % 5 === 0 ? "Ask for the site key at the porter's lodge." : null,
    ...stamps,
  });

  // With tasksPerWorkOrder at 3 the counts run 1, 3, 5, 2, 4 and start again: from 1 to 5, with 3
  // as the average.
  const tasks = 1 + ((index * 2) % (2 * size.tasksPerWorkOrder - 1));
  // A work order without an asset of its own is a round: each task stands on another machine.
  const isRound = index % 10 === 9 && board === 0;
  for (let number = 0; number < tasks; number += 1) {
    const name = `${index} ${number}`;
    // On an open work order with index 1, 4, 7 and so on, the first task is finished already,
    // which makes it half done if more tasks follow.
    const taskDone = done || (index % 3 === 1 && number === 0);
    const employee = sample.employee(index + number);
    // Done is tested first, so that the column agrees with the completion date and employee below.
    const column = taskDone ? Column.complete : (index + number) % 5 === 0 ? Column.inProgress : Column.toDo;
    // Index 9 is a round. Indexes 29 and 39 have no asset either, but lie on the metered boards,
    // so their tasks stay on one machine.
    const taskAssetID = isRound ? sample.id('assets', (asset + number) % size.assets) : assetID;
    const recurringTask = planned.get(taskAssetID)?.[number];
    // The order of the spreads matters: a planned task replaces the task type and maintenance
    // method chosen above, and without one nothing is spread. The messaging id is 20032 for work
    // order 3, task 2; it stays unique while a work order has at most ten tasks, which holds for
    // tasksPerWorkOrder up to 5.
    const taskID = sample.add('tasks', name, {
      description: steps[(index + number) % steps.length]!,
      dueOn: seed.at(due),
      completedOn: taskDone ? seed.at(doneOn, 15) : null,
      completedByEmployeeID: taskDone ? employee : null,
      createdByID: sample.user(1).userID,
      createdByEmployeeID: sample.employee(1),
      estimatedTaskDurationMinutes: 15 * (1 + (number % 6)),
      actualTaskDurationMinutes: taskDone ? 20 + 5 * number : null,
      signatureFileID: null,
      assetID: taskAssetID,
      fieldRankID: sample.id('fieldRanks', fieldRanks[number % fieldRanks.length]!),
      affectProduction: index % 7 === 0,
      closed: false,
      workOrderID,
      boardID: boardID(sample, board),
      boardColumnID: boardColumnID(sample, board, column),
      taskTypeID: sample.id('taskTypes', taskTypes[(index + number) % taskTypes.length]!),
      maintenanceMethodTypeID: sample.id(
        'maintenanceMethods',
        maintenanceMethods[number % maintenanceMethods.length]!,
      ),
      instructions: number === 0 ? '<p><b>Lock out</b> &amp; tag out first.</p>' : null,
      taskExternalMessagingID: 20_000 + index * 10 + number,
      workOrderSequence: number + 1,
      regionID: sample.id('regions', regionName),
      taskSource: recurringTask ? 'PM Manager' : index % 3 || index >= 48 ? 'User' : 'Form',
      integrationTypeID: index % 11 === 10 ? sample.id('integrationTypes', 'Telematics') : null,
      fileIDs: index === 0 ? [addPicture(sample, 'greased bearing')] : [],
      directlyResponsibleIndividualIDs: [employee],
      taskFormIDs: [],
      noteIDs: [],
      productIDs: [],
      taskTagIDs: [],
      requiredFormTemplateIDs:
        index % 6 === 2 && number === 0 ? [sample.id('formTemplates', 'Daily inspection')] : [],
      optionalFormTemplateIDs: index % 6 === 3 ? [sample.id('formTemplates', 'Every kind of question')] : [],
      ...(recurringTask && recurringColumns(recurringTask, components)),
      ...stamps,
    });
    addAround(sample, taskID, index, number);
  }
}

/**
 * Copies the plan's columns onto the task. The total is rounded to a whole number: 2.5 per point
 * on 3 points gives 7.5, stored as 8.
 */
const recurringColumns = (
  task: PlannedTask,
  components: ReadonlyMap<unknown, SampleRow<'components'>>,
): SampleRow<'tasks'> => ({
  componentID: task.componentID!,
  componentTaskID: task.componentTaskID!,
  assetSectionID: components.get(task.componentID!)?.assetSectionID ?? null,
  applicationTypeID: task.applicationTypeID!,
  taskTypeID: task.taskTypeID!,
  maintenanceMethodTypeID: task.maintenanceMethodTypeID!,
  productID: task.productID!,
  unitOfMeasureID: task.unitOfMeasureID!,
  volumePerPoint: task.volumePerPoint!,
  pointsPerApplication: task.pointsPerApplication!,
  totalVolumeUsed: Math.round(Number(task.volumePerPoint) * Number(task.pointsPerApplication)),
});

/** Notes, tags, planned parts and parts already taken from the stockroom. */
function addAround(sample: Sample, taskID: string, index: number, number: number): void {
  // The space keeps work order 1, task 12 apart from work order 11, task 2.
  const name = `${index} ${number}`;
  const stamps = sample.stamps(-2);
  if (index % 4 === 0) {
    const author = sample.user(1);
    sample.add('taskNotes', name, {
      taskID,
      createdByEmployeeID: sample.employee(1),
      createdByID: author.userID,
      createdByUserName: author.userName,
      text: 'Bolt is 3/4", not M18.',
      ...stamps,
    });
  }
  if (index % 5 === 1)
    sample.add('taskTags', name, { taskID, tagName: number % 2 ? 'Shutdown' : "Winter's prep" });
  if (index % 3 !== 0) return;
  const part = (index + number) % 6;
  sample.add('productUsage', name, {
    taskID,
    productID: productID(sample, part),
    totalVolumeUsed: 2,
    unitOfMeasureID: null,
    updateProductPrice: false,
    updatedOn: stamps.updatedOn,
    deleted: false,
  });
  // Used products go with multiples of 3, planned parts with multiples of 6 alone, so the order of
  // these two returns matters.
  if (index % 6 !== 0) return;
  sample.add('associatedProducts', `task ${name}`, {
    associationID: taskID,
    productID: productID(sample, part),
    requested: 2,
    taken: 2,
    checkedIn: 0,
    consumed: index < 48 ? 0 : 2,
    billed: 0,
    type: EntityTypeID.TASKS,
    stockroomPartID: stockroomPartID(sample, part),
    updatedOn: stamps.updatedOn,
    deleted: false,
  });
  // Must keep the same limit as consumed above: below 48 the two parts are taken but not consumed,
  // so they are reserved; from 48 on they are used up and nothing is held.
  if (index < 48) reserve(sample, stockroomPartID(sample, part), 2);
}
