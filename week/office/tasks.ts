/*
 * Moves, reopens, describes and deletes work at the office. Each deed starts from pickWorkOrder,
 * which draws from the two lowest numbers that are on a board and not deleted, and tasksOf then
 * gives the tasks under it. Most changes go through changeRow, so that they are entered with the
 * hand as well.
 */
import type { Company } from '@/devserver/Company';
import type { Hand } from '@/week/deeds/Deed';
import { changeRow, type OfficeDeeds } from './OfficeDeed';

/** Those that the people on their phones work on, too. */
const pickWorkOrder = ({ dice }: Hand, company: Company) =>
  dice.pick(
    company
      .rows('workOrders')
      .filter(({ deleted, boardID }) => !deleted && boardID)
      .sort((one, other) => Number(one.displayID) - Number(other.displayID))
      .slice(0, 2),
  );

/**
 * Deleted tasks stay in the data with their flag, so they are left out here for all the deeds.
 */
const tasksOf = (company: Company, workOrderID: unknown) =>
  company.rows('tasks').filter((task) => task.workOrderID === workOrderID && !task.deleted);

export const tasks: OfficeDeeds = {
  'moves a work order to another board': (hand, company) => {
    const workOrder = pickWorkOrder(hand, company);
    const board = hand.dice.pick(company.rows('boards').filter(({ deleted }) => !deleted));
    if (!workOrder || !board) return;
    const columns = company
      .rows('boardColumns')
      .filter(({ boardID, deleted }) => boardID === board.boardID && !deleted);
    // The first column that the company lists for this board, or null where the board has none. A
    // column of the former board would not fit.
    const place = { boardID: board.boardID, boardColumnID: columns[0]?.boardColumnID ?? null };
    hand.say(`${String(workOrder.displayID)} to ${String(board.name)}`);
    changeRow(hand, company, 'workOrders', workOrder, place);
    // The tasks get the same board and column as their work order, so that they are not left
    // behind on the former one.
    for (const task of tasksOf(company, workOrder.workOrderID))
      changeRow(hand, company, 'tasks', task, place);
  },

  'has a task done again': (hand, company) => {
    const workOrder = pickWorkOrder(hand, company);
    // Only completed tasks can be done again; without one the deed ends before anything changes.
    const done = tasksOf(company, workOrder?.workOrderID).filter(({ completedOn }) => completedOn);
    const task = hand.dice.pick(done);
    if (!workOrder || !task) return;
    hand.say(String(task.description));
    // The day and the person go together, or an open task would still name who completed it.
    changeRow(hand, company, 'tasks', task, { completedOn: null, completedByEmployeeID: null });
    // Complete again as soon as its tasks are.
    company.change('workOrders', workOrder.workOrderID, { completedOn: null });
  },

  'describes a task': (hand, company) => {
    const task = hand.dice.pick(tasksOf(company, pickWorkOrder(hand, company)?.workOrderID).slice(0, 3));
    if (!task) return;
    // Whatever follows the first opening bracket is replaced, so notes do not pile up: Oil pump
    // (office 12) becomes Oil pump (office 40) on a throw of 40.
    const description = `${String(task.description).split(' (')[0]} (office ${hand.dice.below(100)})`;
    hand.say(description);
    changeRow(hand, company, 'tasks', task, { description });
  },

  'deletes a task': (hand, company) => {
    const task = hand.dice.pick(tasksOf(company, pickWorkOrder(hand, company)?.workOrderID).slice(0, 3));
    // The task is drawn first, and a second throw decides whether it is deleted at all, so this
    // deed often does nothing.
    if (!task || !hand.dice.oneIn(3)) return;
    hand.say(String(task.description));
    changeRow(hand, company, 'tasks', task, { deleted: true });
  },
};
