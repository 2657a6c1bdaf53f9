/*
 * Builds the maintenance part of the sample: boards with their statuses and columns, the lookup
 * lists for tasks, then work orders with at least one task each. addMaintenance runs these steps
 * and gives each order number to addWorkOrder, which settles board, asset and due day and passes
 * them to addTask. Rows refer to each other by asking sample.id for the list and key under which
 * the target is added, so both sides must build that key alike. Roles and employees are read back
 * as rows and have to be in the sample beforehand.
 */
import { BoardStatuses, FrequencyIDs, SEEDED_BOARD_ID_MAINTENANCE } from '../../app/constants/seededIDs';
import { assetKinds, unitID } from './assets';
import { regionNames, yards } from './reference';
import type { Sample } from './Sample';

/** Every kind of board: due by date, by running hours and by distance. */
export const boards = [
  {
    name: 'Maintenance',
    id: SEEDED_BOARD_ID_MAINTENANCE,
    frequencyID: FrequencyIDs.FrequencyDays,
    frequency: 'Days',
  },
  { name: 'Engine hours', id: null, frequencyID: FrequencyIDs.FrequencyHours, frequency: 'Hours' },
  { name: 'Truck mileage', id: null, frequencyID: FrequencyIDs.FrequencyMilesKm, frequency: 'Miles/Km' },
] as const;

/**
 * Each status belongs to the entry at the same position in columns, so both lists must keep the
 * same length and order. A null id is replaced by one derived from the name.
 */
const statuses = [
  { name: 'Pending', id: BoardStatuses.PENDING },
  { name: 'To do', id: null },
  { name: 'In progress', id: BoardStatuses.IN_PROGRESS },
  { name: 'Complete', id: BoardStatuses.COMPLETE },
] as const;

const columns = ['Waiting for approval', 'Scheduled', "Somebody's on it", 'Done'] as const;

const taskTypes = ['Lubricate', 'Inspect', 'Replace', 'Repair', "Operator's check"] as const;
const fieldRanks = ['Routine', 'Important', 'Critical'] as const;
export const maintenanceMethods = ['Grease gun', 'Visual', 'Vibration reading', 'Oil sample'] as const;

const jobs = [
  'Annual service',
  'Grease bearings & seals',
  'Replace "A" belt',
  'Check hydraulic hoses',
  "Operator's complaint: noise at start",
  'Change engine oil',
  'Révision générale',
  'Test emergency stop',
] as const;

/**
 * Picked by order number plus task number, wrapping round: order 6, task 2 gives 8 % 7 = 1, the
 * step that contains HTML.
 */
const steps = [
  'Lubricate swing bearing',
  '<p>Drain oil and <b>measure</b> it</p>',
  'Check belt tension (12 mm)',
  'Replace air filter',
  "Tighten driver's seat bolts",
  'Take oil sample',
  'Wipe down & photograph',
] as const;

/**
 * A fixed identifier wins; otherwise one is derived from the board's name. Either can be had
 * before the board's row is added, which addMaintenance relies on for the columns.
 */
export const boardID = (sample: Sample, index: number): string =>
  boards[index]!.id ?? sample.id('boards', boards[index]!.name);

export function addMaintenance(sample: Sample): void {
  const { seed } = sample;
  const createdOn = seed.at(-360);
  const stamps = { createdOn, updatedOn: createdOn, deleted: false };

  statuses.forEach(({ name, id }, order) =>
    sample.addWithID('boardStatuses', id ?? sample.id('boardStatuses', name), {
      name,
      order,
      updatedOn: createdOn,
    }),
  );
  // Columns are added before their board because the board's row lists their identifiers, in
  // column order.
  boards.forEach((board, index) => {
    const columnIDs = columns.map((name, order) =>
      sample.add('boardColumns', `${board.name} ${name}`, {
        boardID: boardID(sample, index),
        boardStatusID: statuses[order]!.id ?? sample.id('boardStatuses', statuses[order]!.name),
        boardStatus: statuses[order]!.name,
        name,
        description: null,
        order,
        ...stamps,
      }),
    );
    sample.addWithID('boards', boardID(sample, index), {
      name: board.name,
      description: `Work that falls due by ${board.frequency.toLowerCase()}`,
      editable: true,
      boardColumns: columnIDs,
      moveCompletedWorkOrders: true,
      frequency: board.frequency,
      frequencyID: board.frequencyID,
      isWorkedDurationMinutes: index !== 1,
      ...stamps,
    });
  });
  taskTypes.forEach((description) =>
    sample.add('taskTypes', description, { description, updatedOn: createdOn, deleted: false }),
  );
  fieldRanks.forEach((name) =>
    sample.add('fieldRanks', name, { name, updatedOn: createdOn, deleted: false }),
  );
  maintenanceMethods.forEach((description) =>
    sample.add('maintenanceMethods', description, { description, updatedOn: createdOn }),
  );
  for (let index = 0; index < sample.size.workOrders; index += 1) addWorkOrder(sample, index);
}

/** Work orders from three weeks ago to five weeks ahead: open, half done, done and closed. */
function addWorkOrder(sample: Sample, index: number): void {
  const { seed } = sample;
  // Of each eight orders, number 5 goes by hours, number 7 by distance and the other six by days.
  const board = index % 8 === 5 ? 1 : index % 8 === 7 ? 2 : 0;
  // Trucks alone have a distance to fall due by.
  const { assets } = sample.size;
  // Counts the asset numbers 1, 1 + kinds, 1 + 2 * kinds and so on that lie below assets. With 12
  // assets and 5 kinds, for example, ceil(11 / 5) = 3: numbers 1, 6 and 11. It takes at least two
  // assets, since zero trucks would turn the remainder in the next step into NaN.
  const trucks = Math.ceil((assets - 1) / assetKinds.length);
  const asset = board === 2 ? 1 + (index % trucks) * assetKinds.length : index % assets;
  const assetID = sample.id('assets', asset);
  const due = seed.between(-21, 35);
  // Order 15 and each sixteenth after it. As 15 % 8 is 7, closed orders all land on the mileage
  // board, and they count as done too.
  const closed = index % 16 === 15;
  const done = closed || index % 9 === 4;
  const regionName = regionNames[asset % regionNames.length]!;
  const createdOn = seed.at(due - 30);
  // Each tenth order has no asset link but keeps the unit's name as text. Priority is null or 1 to
  // 5: order 7 gets 1 + 7 % 5 = 3, order 8 gets none.
  const workOrderID = sample.add('workOrders', index, {
    boardID: boardID(sample, board),
    board: boards[board]!.name,
    displayID: 5000 + index,
    name: jobs[index % jobs.length]!,
    nextDue: seed.at(due),
    dueOn: seed.at(due),
    dueAt: board === 0 ? null : seed.between(500, 60_000),
    assetID: index % 10 === 9 ? null : assetID,
    asset: unitID(asset),
    closed,
    closedDate: closed ? seed.at(-2) : null,
    completedOn: done ? seed.at(-3) : null,
    regionID: sample.id('regions', regionName),
    region: regionName,
    locationID: sample.id('locations', yards[asset % yards.length]!.name),
    location: yards[asset % yards.length]!.name,
    recommendedRoleID: sample.rows('employeeRoles')[index % 3]?.employeeRoleID ?? null,
    priority: index % 4 === 0 ? null : 1 + (index % 5),
    sequenceNumber: index % 20,
    loggedTime: 0,
    notes: index % 5 === 0 ? "Ask for the site key at the porter's lodge." : null,
    createdOn,
    updatedOn: createdOn,
    deleted: false,
  });
  // Spreads the task counts evenly from 1 to twice the setting minus one, so that they average out
  // at the setting. With 3 tasks per order the divisor is 5, and orders 0 to 4 get 1, 3, 5, 2 and
  // 4 tasks.
  const tasks = 1 + ((index * 2) % (2 * sample.size.tasksPerWorkOrder - 1));
  for (let number = 0; number < tasks; number += 1) {
    // The first task is also done in open orders 1, 4, 7 and so on, which leaves those with
    // several tasks partly finished.
    addTask(sample, {
      workOrderID,
      board,
      assetID,
      due,
      index,
      number,
      done: done || (index % 3 === 1 && number === 0),
    });
  }
}

interface TaskPlan {
  workOrderID: string;
  board: number;
  assetID: string;
  due: number;
  index: number;
  number: number;
  done: boolean;
}

function addTask(sample: Sample, { workOrderID, board, assetID, due, index, number, done }: TaskPlan): void {
  const { seed } = sample;
  const employees = sample.rows('employees');
  // Without employees the remainder is NaN and the lookup undefined, so the task gets null here
  // and an empty list of responsible people.
  const employee = employees[(index + number) % employees.length]?.employeeID ?? null;
  const createdOn = seed.at(due - 30);
  // Positions in columns. Open tasks are in progress when order plus task number divides by five,
  // and scheduled otherwise; none waits for approval.
  const column = done ? 3 : (index + number) % 5 === 0 ? 2 : 1;
  // The messaging number is unique as long as no order has more than ten tasks: order 3, task 2
  // gives 20000 + 30 + 2 = 20032.
  sample.add('tasks', `${index} ${number}`, {
    description: steps[(index + number) % steps.length]!,
    dueOn: seed.at(due),
    completedOn: done ? seed.at(-3, 15) : null,
    completedByEmployeeID: done ? employee : null,
    createdByEmployeeID: employees[0]?.employeeID ?? null,
    estimatedTaskDurationMinutes: 15 * (1 + (number % 6)),
    actualTaskDurationMinutes: done ? 20 + 5 * number : null,
    assetID,
    fieldRankID: sample.id('fieldRanks', fieldRanks[number % fieldRanks.length]!),
    affectProduction: index % 7 === 0,
    closed: false,
    workOrderID,
    boardID: boardID(sample, board),
    boardColumnID: sample.id('boardColumns', `${boards[board]!.name} ${columns[column]!}`),
    taskTypeID: sample.id('taskTypes', taskTypes[(index + number) % taskTypes.length]!),
    maintenanceMethodTypeID: sample.id(
      'maintenanceMethods',
      maintenanceMethods[number % maintenanceMethods.length]!,
    ),
    instructions: number === 0 ? 'Lock out & tag out first.' : null,
    taskExternalMessagingID: 20_000 + index * 10 + number,
    workOrderSequence: number + 1,
    regionID: sample.id('regions', regionNames[index % regionNames.length]!),
    taskSource: ['PM Manager', 'User', 'Form'][index % 3]!,
    fileIDs: [],
    directlyResponsibleIndividualIDs: employee ? [employee] : [],
    taskFormIDs: [],
    noteIDs: [],
    productIDs: [],
    taskTagIDs: [],
    requiredFormTemplateIDs: [],
    optionalFormTemplateIDs: [],
    createdOn,
    updatedOn: createdOn,
    deleted: false,
  });
}
