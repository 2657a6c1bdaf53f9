import type { Company, Row } from '@/devserver/Company';
import { applyEffects } from '@/devserver/effects';
import type { Hand } from '@/week/deeds/Deed';
import { changeRow, type OfficeDeeds } from './OfficeDeed';

/** Of the job at which all meet. */
function partLineItems(company: Company): Row[] {
  const items = company.rows('assignments').filter((item) => !item.includeInProductionSchedule);
  const [first] = items.map(({ jobID }) => String(jobID)).sort();
  return items.filter(({ jobID, serviceTicketID }) => jobID === first && !serviceTicketID);
}

/** Something that is out for that job. */
function pickCheckOut({ dice }: Hand, company: Company): Row | undefined {
  const jobID = partLineItems(company)[0]?.jobID;
  const out = company
    .rows('associatedProducts')
    .filter((row) => row.associationID === jobID && !row.deleted)
    .filter(({ taken, checkedIn, billed }) => Number(taken) > Number(checkedIn) + Number(billed));
  return dice.pick(out.slice(0, 2));
}

function changeCheckOut(company: Company, before: Row, values: Row): void {
  const id = before.associatedProductID;
  company.change('associatedProducts', id, { ...values, updatedOn: new Date().toISOString() });
  const after = company.find('associatedProducts', id) as Row;
  applyEffects(company, [{ list: 'associatedProducts', before, after, userID: '' }]);
}

export const parts: OfficeDeeds = {
  'finds out where parts were taken from': (hand, company) => {
    const row = pickCheckOut(hand, company);
    const places = company.rows('stockroomParts').filter(({ partID }) => partID === row?.productID);
    const stockroomPartID = hand.dice.pick(places)?.stockroomPartID;
    if (!row || !stockroomPartID) return;
    hand.enter('AssociatedProducts', String(row.associatedProductID), { stockroomPartID });
    changeCheckOut(company, row, { stockroomPartID });
  },

  'finds a part that came back': (hand, company) => {
    const row = pickCheckOut(hand, company);
    if (!row) return;
    hand.add('AssociatedProducts', String(row.associatedProductID), { checkedIn: 1 });
    changeCheckOut(company, row, { checkedIn: Number(row.checkedIn) + 1 });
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
