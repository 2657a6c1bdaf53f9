import type { Company, Row } from '@/devserver/Company';
import { applyEffects } from '@/devserver/effects';
import { changeRow, type OfficeDeeds } from './OfficeDeed';

const liveCheckOuts = (company: Company) =>
  company.rows('associatedProducts').filter(({ deleted, taken }) => !deleted && taken);

/** Of the job at which all meet. */
function partLineItems(company: Company): Row[] {
  const items = company.rows('assignments').filter((item) => !item.includeInProductionSchedule);
  const [first] = items.map(({ jobID }) => String(jobID)).sort();
  return items.filter(({ jobID, serviceTicketID }) => jobID === first && !serviceTicketID);
}

export const parts: OfficeDeeds = {
  'finds out where parts were taken from': (hand, company) => {
    const row = hand.dice.pick(liveCheckOuts(company).slice(-5));
    const places = company.rows('stockroomParts').filter(({ partID }) => partID === row?.productID);
    const place = hand.dice.pick(places);
    if (!row || !place) return;
    changeRow(hand, company, 'associatedProducts', row, { stockroomPartID: place.stockroomPartID });
    const after = company.find('associatedProducts', row.associatedProductID) as Row;
    applyEffects(company, [{ list: 'associatedProducts', before: row, after, userID: '' }]);
  },

  'plans another quantity': (hand, company) => {
    const item = hand.dice.pick(partLineItems(company).filter(({ cancelled }) => !cancelled));
    if (item) changeRow(hand, company, 'assignments', item, { quantity: 1 + hand.dice.below(5) });
  },

  'cancels a line item for parts': (hand, company) => {
    const open = partLineItems(company).filter(({ cancelled }) => !cancelled);
    const item = open.length > 1 && hand.dice.pick(open);
    if (item) changeRow(hand, company, 'assignments', item, { cancelled: true });
  },
};
