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

/** Where parts must be checked out, all that a ticket bills has left the stock. */
export async function billedIsTaken({ office }: Week): Promise<string[]> {
  const totalsOf = (company: Company) => {
    const items = company.rows('assignments').filter((item) => !item.includeInProductionSchedule);
    const checkOuts = company.rows('associatedProducts').filter(({ deleted }) => !deleted);
    return {
      onTickets: items.reduce((all, item) => all + (item.serviceTicketID ? sum(item, 'quantity') : 0), 0),
      billed: checkOuts.reduce((all, row) => all + sum(row, 'billed'), 0),
    };
  };
  const [before, now] = [new Office().company, office.company].map(totalsOf);
  const [onTickets, billed] = [now!.onTickets - before!.onTickets, now!.billed - before!.billed];
  return billed < onTickets ? [`${onTickets} stand on tickets, and ${billed} have left the stock`] : [];
}
