/*
 * Plays the office's part in the stock: it corrects parts that were checked out, and changes or
 * cancels the line items they are planned on. Check-outs go through changeCheckOut, which also
 * applies the effects of the change, while their deeds enter the values with the hand themselves.
 * Line items go through changeRow, which does both the entering and the writing.
 */
import type { Company, Row } from '@/devserver/Company';
import { applyEffects } from '@/devserver/effects';
import type { Hand } from '@/week/deeds/Deed';
import { changeRow, type OfficeDeeds } from './OfficeDeed';

/** Of the job at which all meet. */
function partLineItems(company: Company): Row[] {
  // Cancelled line items are still among these; the deeds leave them out themselves.
  const items = company.rows('assignments').filter((item) => !item.includeInProductionSchedule);
  // The IDs are sorted as text, and the first one names the job. It is chosen before line items on
  // tickets are left out, so the result can be empty.
  const [first] = items.map(({ jobID }) => String(jobID)).sort();
  return items.filter(({ jobID, serviceTicketID }) => jobID === first && !serviceTicketID);
}

/** Something that was taken lately, and is still out. */
function pickCheckOut({ dice }: Hand, company: Company): Row | undefined {
  const changed = ({ updatedOn }: Row) => Date.parse(String(updatedOn));
  // Of 5 taken, with 2 checked in, 1 billed and 1 consumed, one is still out, as 5 is more than 4.
  // The latest change comes first.
  const out = company
    .rows('associatedProducts')
    .filter(
      ({ deleted, taken, checkedIn, billed, consumed }) =>
        !deleted && Number(taken) > Number(checkedIn) + Number(billed) + Number(consumed),
    )
    .sort((one, other) => changed(other) - changed(one));
  return dice.pick(out.slice(0, 3));
}

/**
 * Enters nothing with the hand, since one deed enters a new value and the other a difference.
 */
function changeCheckOut(company: Company, before: Row, values: Row): void {
  const id = before.associatedProductID;
  company.change('associatedProducts', id, { ...values, updatedOn: new Date().toISOString() });
  const after = company.find('associatedProducts', id) as Row;
  // The effects get the row as it was picked and as it is read back after the change.
  applyEffects(company, [{ list: 'associatedProducts', before, after, userID: '' }]);
}

export const parts: OfficeDeeds = {
  'finds out where parts were taken from': (hand, company) => {
    const row = pickCheckOut(hand, company);
    // Other places of the same part; the present one would be no correction.
    const places = company
      .rows('stockroomParts')
      .filter((place) => place.partID === row?.productID && place.stockroomPartID !== row?.stockroomPartID);
    const stockroomPartID = hand.dice.pick(places)?.stockroomPartID;
    if (!row || !stockroomPartID) return;
    hand.enter('AssociatedProducts', String(row.associatedProductID), { stockroomPartID });
    changeCheckOut(company, row, { stockroomPartID });
  },

  'finds a part that came back': (hand, company) => {
    const row = pickCheckOut(hand, company);
    if (!row) return;
    // The hand notes the one that was added, while the company gets the new total: 2 checked in
    // become 3. As pickCheckOut gives only rows with something out, whole numbers do not rise
    // above what was taken.
    hand.add('AssociatedProducts', String(row.associatedProductID), { checkedIn: 1 });
    changeCheckOut(company, row, { checkedIn: Number(row.checkedIn) + 1 });
  },

  'plans another quantity': (hand, company) => {
    const item = hand.dice.pick(partLineItems(company).filter(({ cancelled }) => !cancelled));
    if (item) changeRow(hand, company, 'assignments', item, { quantity: 1 + hand.dice.below(5) });
  },

  'cancels a line item for parts': (hand, company) => {
    const open = partLineItems(company).filter(({ cancelled }) => !cancelled);
    // What was taken for it would serve others, and be billed for both where somebody signs for it all the same.
    const taken = company.rows('associatedProducts').filter((row) => Number(row.taken) > 0);
    // Check-outs and line items are matched by their collection, so one part taken for it keeps
    // the line item from being cancelled.
    const isUntouched = ({ assignmentCollectionID: id }: Row) =>
      !taken.some((row) => row.assignmentCollectionID === id);
    // The last open line item is never cancelled: with only one left, the dice are not even
    // thrown.
    const item = open.length > 1 && hand.dice.pick(open.filter(isUntouched));
    if (item) changeRow(hand, company, 'assignments', item, { cancelled: true });
  },
};
