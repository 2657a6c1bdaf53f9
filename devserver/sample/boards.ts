/*
 * Adds the boards on which maintenance work is shown, the words that describe the work, what must
 * be given when a task is completed, and the layout of a task's cell. Statuses and columns are
 * parallel lists: the column at a position has the status at the same position, on each board. The
 * exported functions compute identifiers from positions, so other areas can refer to a board or
 * column without reading its row. Just the completion settings differ between companies, by
 * whether the sample is strict.
 */
import { BoardStatuses, FrequencyIDs, SEEDED_BOARD_ID_MAINTENANCE } from '@/app/constants/seededIDs';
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
 * In the order of the columns below, and of the same length. "To do" has no seeded identifier, so
 * its own is made from its name.
 */
const statuses = [
  { name: 'Pending', id: BoardStatuses.PENDING },
  { name: 'To do', id: null },
  { name: 'In progress', id: BoardStatuses.IN_PROGRESS },
  { name: 'Complete', id: BoardStatuses.COMPLETE },
] as const;

/** The columns of each board, one for each status. */
const columns = ['Waiting for approval', 'Scheduled', "Somebody's on it", 'Done'] as const;
/**
 * Positions in the column list, to be passed to boardColumnID; they must change along with that
 * list.
 */
export const Column = { pending: 0, toDo: 1, inProgress: 2, complete: 3 } as const;

/**
 * These words are also the names that identifiers are made from, so rewording one gives its row a
 * new identifier.
 */
export const taskTypes = ['Lubricate', 'Inspect', 'Replace', 'Repair', "Operator's check"] as const;
export const fieldRanks = ['Routine', 'Important', 'Critical'] as const;
export const maintenanceMethods = ['Grease gun', 'Visual', 'Vibration reading', 'Oil sample'] as const;

/** What a task's cell shows: for each line its fields, by table and column or as a separator. */
const layout = [
  [['Assets', 'UnitID'], '-', ['Components', 'Description']],
  [['TaskTypes', 'Description'], ':', ['ApplicationTypes', 'Name']],
  [
    ['Products', 'Name'],
    ['Tasks', 'TotalVolumeUsed'],
    ['UnitsOfMeasure', 'Abbreviation'],
  ],
  [['Locations', 'Name']],
] as const;

/**
 * The maintenance board has the seeded identifier, the others one made from their names.
 */
export const boardID = (sample: Sample, board: number): string =>
  boards[board]!.id ?? sample.id('boards', boards[board]!.name);

/**
 * The board's name is part of the key because the boards share their column names: board 1 and
 * column 3 give "Engine hours Done". Without it, three columns would have one identifier.
 */
export const boardColumnID = (sample: Sample, board: number, column: number): string =>
  sample.id('boardColumns', `${boards[board]!.name} ${columns[column]!}`);

/** Boards, and the words in which maintenance work is described. */
export function addBoards(sample: Sample): void {
  const stamps = sample.stamps(-360);
  const { updatedOn } = stamps;
  // Used for the status rows and for the columns that refer to them, so both sides get the same
  // identifier.
  const statusID = (status: number) =>
    statuses[status]!.id ?? sample.id('boardStatuses', statuses[status]!.name);
  statuses.forEach(({ name }, order) =>
    sample.addWithID('boardStatuses', statusID(order), { name, order, updatedOn }),
  );
  boards.forEach((board, index) => {
    // Each board gets four columns of its own. They name their board before its row is added,
    // which works because the identifier is computed.
    columns.forEach((name, order) =>
      sample.addWithID('boardColumns', boardColumnID(sample, index, order), {
        boardID: boardID(sample, index),
        boardStatusID: statusID(order),
        boardStatus: statuses[order]!.name,
        name,
        description: null,
        order,
        ...stamps,
      }),
    );
    // The column identifiers are listed in the order of the columns. Only the board for engine
    // hours, at position 1, doesn't count worked duration in minutes.
    sample.addWithID('boards', boardID(sample, index), {
      name: board.name,
      description: `Work that falls due by ${board.frequency.toLowerCase()}`,
      editable: true,
      boardColumns: columns.map((_, order) => boardColumnID(sample, index, order)),
      moveCompletedWorkOrders: true,
      frequency: board.frequency,
      frequencyID: board.frequencyID,
      isWorkedDurationMinutes: index !== 1,
      ...stamps,
    });
  });

  taskTypes.forEach((description) =>
    sample.add('taskTypes', description, { description, updatedOn, deleted: false }),
  );
  fieldRanks.forEach((name) => sample.add('fieldRanks', name, { name, updatedOn, deleted: false }));
  maintenanceMethods.forEach((description) =>
    sample.add('maintenanceMethods', description, { description, updatedOn }),
  );
  ['Telematics', "Driver's app"].forEach((name) =>
    sample.add('integrationTypes', name, {
      name,
      active: true,
      generic: false,
      taskSource: true,
      dateInitiated: updatedOn,
      initiatedBy: 'Office',
      deleted: false,
    }),
  );
  // One row for the whole company. Date, hours and duration are asked for everywhere; mileage,
  // signature, asset, form and proof of presence only where the sample is strict.
  sample.add('taskCompletionSettings', 1, {
    completedDate: true,
    assetHours: true,
    assetMileage: sample.isStrict,
    taskDuration: true,
    confirmationSignature: sample.isStrict,
    workOrderRequiresAsset: sample.isStrict,
    requireFormSubmission: sample.isStrict,
    allowTaskStatusBulkEditing: true,
    requireProofOfPresence: sample.isStrict,
  });

  // A cell is either a pair of table and column or a plain text, the separator. The pair for the
  // unit number becomes an element named "Assets UnitID" with both columns set; "-" becomes one
  // with a key name and neither of them.
  layout.forEach((cells, row) =>
    cells.forEach((cell, rowOrder) => {
      const [tableName, columnName] = typeof cell === 'string' ? [null, null] : cell;
      const name = typeof cell === 'string' ? cell : cell.join(' ');
      const taskLayoutElementID = sample.id('taskLayoutElements', name);
      // An element is added once, however often the layout uses it, while each use gets its own
      // row below. No element is repeated at present, but a second "-" would be.
      if (!sample.has('taskLayoutElements', name)) {
        sample.add('taskLayoutElements', name, {
          name,
          keyName: typeof cell === 'string' ? cell : null,
          tableName,
          columnName,
          updatedOn,
          deleted: false,
        });
      }
      // Lines count from 1 and places within a line from 0, so the ":" stands in row 2 at place 1.
      // The key is made from the two loop positions, which keeps each use distinct.
      sample.add('taskLayouts', `${row} ${rowOrder}`, {
        taskLayoutElementID,
        row: row + 1,
        rowOrder,
        updatedOn,
        deleted: false,
      });
    }),
  );
}
