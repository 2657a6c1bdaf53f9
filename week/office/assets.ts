/*
 * Plays what the office does with labels: it prints one, or links one to a machine. Both deeds ask
 * pickLabel for an ID that depends on the weekday and a throw of the dice, so on one day they meet
 * on the same few rows. What goes through changeRow is also entered with the hand; what goes to
 * the company directly is not.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { IdentifierType } from '@/app/constants/seededIDs';
import { codeOf, pickLabel } from '@/week/labels';
import { changeRow, type OfficeDeeds } from './OfficeDeed';

export const assets: OfficeDeeds = {
  'prints a label': (hand, company) => {
    const identifierID = pickLabel(hand);
    const now = new Date().toISOString();
    const row = { identifierID, code: codeOf(identifierID), identifierTypeID: IdentifierType.external };
    // A label that was printed before keeps its row, and with it any link to a machine; only its
    // printing is noted anew.
    if (!company.find('identifiers', identifierID)) company.put('identifiers', { ...row, createdOn: now });
    const printed = { isPublic: true, lastPrintedOn: now };
    changeRow(hand, company, 'identifiers', company.find('identifiers', identifierID)!, printed);
  },

  'links a label to a machine': (hand, company) => {
    const label = company.find('identifiers', pickLabel(hand));
    const asset = hand.dice.pick(company.rows('assets').slice(0, 3));
    // A label that nobody has printed yet has no row, so nothing is linked.
    if (!label || !asset) return;
    hand.say(String(asset.unitID));
    changeRow(hand, company, 'identifiers', label, { entityID: asset.assetID });
    company.change('identifiers', label.identifierID, { entityTypeID: EntityTypeID.assets });
  },
};
