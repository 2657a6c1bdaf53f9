import type { Company, Row } from '@/devserver/Company';
import { Office } from '@/week/office/Office';
import type { Week } from '@/week/Week';

const sum = (row: Row, ...columns: string[]) =>
  columns.reduce((total, column) => total + (Number(row[column]) || 0), 0);

/** What each place had in the beginning, and what of it is promised to nobody who holds it. */
function stockOf(company: Company): Map<unknown, { had: number; unheld: number }> {
  const rows = company.rows('associatedProducts').filter(({ deleted }) => !deleted);
  return new Map(
    company.rows('stockroomParts').map((place) => {
      const own = rows.filter(({ stockroomPartID }) => stockroomPartID === place.stockroomPartID);
      const used = own.reduce((total, row) => total + sum(row, 'consumed', 'billed'), 0);
      const held = own.reduce(
        (total, row) => total + Math.max(sum(row, 'taken') - sum(row, 'checkedIn', 'consumed', 'billed'), 0),
        0,
      );
      return [
        place.stockroomPartID,
        { had: sum(place, 'quantity') + used, unheld: sum(place, 'reserved') - held },
      ];
    }),
  );
}

/** What lies at a place, is out and was used is what there was. */
export async function noPartIsLost({ office }: Week): Promise<string[]> {
  const before = stockOf(new Office().company);
  return [...stockOf(office.company)].flatMap(([place, now]) => {
    const then = before.get(place);
    return JSON.stringify(then) === JSON.stringify(now)
      ? []
      : [`${String(place)}: ${JSON.stringify(then)} is now ${JSON.stringify(now)}`];
  });
}

/** What everybody has taken and brought back is there, each time once. */
export async function allIsCounted({ office, entries }: Week): Promise<string[]> {
  const { company } = new Office();
  const added = entries.filter(({ isAdded }) => isAdded);
  return [...new Set(added.map(({ id }) => id))].flatMap((id) => {
    const [before, now] = [company, office.company].map((one) => one.find('associatedProducts', id) ?? {});
    const own = added.filter((entry) => entry.id === id);
    return [...new Set(own.flatMap(({ values }) => Object.keys(values)))].flatMap((column) => {
      const total = (some: typeof own) =>
        sum(before!, column) + some.reduce((all, { values }) => all + Number(values[column] ?? 0), 0);
      // Two may bring back the same part, each without a signal: when some is taken again, it counts as taken before.
      const spare = column === 'taken' ? sum(now!, 'checkedIn') : 0;
      const least = total(own.filter(({ isStored }) => isStored));
      const [most, is] = [total(own) + spare, sum(now!, column)];
      if (is >= least && is <= most) return [];
      return [`${column} of ${id} is ${is}, not ${least === most ? '' : `${least} to `}${most}`];
    });
  });
}

/**
 * Where parts must be checked out, all that a customer has signed for has left the stock, once. Where two have signed for
 * different quantities of one line item, neither knowing of the other, the later booking counts.
 */
export async function billedIsTaken({ office }: Week): Promise<string[]> {
  const [before, now] = [new Office().company, office.company].map((company) =>
    company.rows('associatedProducts').reduce((all, row) => all + (row.deleted ? 0 : sum(row, 'billed')), 0),
  );
  const billed = now! - before!;
  const signed = office.transfers.received
    .filter(({ type }) => type === 'create-serviceticket')
    .flatMap(({ body }) => (body as { assignments: Row[] }).assignments)
    .filter(({ includeInProductionSchedule }) => !includeInProductionSchedule);
  const standing = signed.filter(
    ({ assignmentID, serviceTicketID }) =>
      office.company.find('assignments', assignmentID)?.serviceTicketID === serviceTicketID,
  );
  const quantitiesOf = ({ assignmentID }: Row) =>
    signed.filter((item) => item.assignmentID === assignmentID).map((item) => sum(item, 'quantity'));
  const least = standing.reduce((all, item) => all + Math.min(...quantitiesOf(item)), 0);
  const most = standing.reduce((all, item) => all + sum(item, 'quantity'), 0);
  return billed < least || billed > most
    ? [`${least === most ? '' : `${least} to `}${most} were signed for, and ${billed} have left the stock`]
    : [];
}

/**
 * Of the tasks that were completed this week: what was taken is used up to the plan, or all of it where nobody has planned it,
 * and what came back isn't. What two have taken for the same finished task, neither knowing of the other, may both count.
 */
export async function usedIsPlannedAndTaken({ office: { company }, entries }: Week): Promise<string[]> {
  const before = new Office().company;
  const isSame = (one: unknown, other: unknown) => String(one).toLowerCase() === String(other).toLowerCase();
  const done = company
    .rows('tasks')
    .filter(
      ({ taskID, completedOn, deleted }) =>
        completedOn && !deleted && !before.find('tasks', taskID)?.completedOn,
    );
  return done.flatMap(({ taskID }) => {
    const plans = company.rows('productUsage').filter((plan) => isSame(plan.taskID, taskID) && !plan.deleted);
    const taken = company
      .rows('associatedProducts')
      .filter((row) => isSame(row.associationID, taskID) && !row.deleted);
    return [...new Set(taken.map(({ productID }) => String(productID).toLowerCase()))].flatMap(
      (productID) => {
        const total = (rows: readonly Row[], column: string) =>
          rows.reduce((all, row) => all + (isSame(row.productID, productID) ? sum(row, column) : 0), 0);
        const ids = taken
          .filter((row) => isSame(row.productID, productID))
          .map((row) => row.associatedProductID);
        const takers = new Set(
          entries
            .filter(({ id, values }) => values.taken && ids.some((one) => isSame(one, id)))
            .map(({ who }) => who),
        );
        const [out, back, used] = ['taken', 'checkedIn', 'consumed'].map((column) =>
          total(taken, column),
        ) as [number, number, number];
        const kept = Math.max(out - back, 0);
        const isPlanned = plans.some((plan) => isSame(plan.productID, productID));
        const planned = isPlanned ? total(plans, 'totalVolumeUsed') : out;
        return used < Math.min(planned, kept) || used > Math.min(planned * Math.max(takers.size, 1), kept)
          ? [
              `${String(taskID)} plans ${planned}, ${out} were taken, ${back} came back, and ${used} were used`,
            ]
          : [];
      },
    );
  });
}
