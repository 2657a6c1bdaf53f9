/*
 * Renews, corrects and revokes certifications in the office's data. Each deed draws one row
 * through pickHeld, which keeps to two employees, and writes days without a time through
 * changeRow. Where these two hold nothing, the deed changes nothing.
 */
import type { Company, Row } from '@/devserver/Company';
import type { Hand } from '@/week/deeds/Deed';
import { changeRow, type OfficeDeeds } from './OfficeDeed';

/** Of the people whose certifications are looked after on the phones, too. */
function pickHeld({ dice }: Hand, company: Company): Row | undefined {
  // By last name, so of Adams, Baker and Cole the first two are taken.
  const holders = company
    .rows('employees')
    .sort((one, other) => (String(one.lastName) < String(other.lastName) ? -1 : 1))
    .slice(0, 2)
    .map(({ employeeID }) => employeeID);
  const held = company.rows('certificationInstances').filter(({ entityID }) => holders.includes(entityID));
  return dice.pick(held);
}

/**
 * The first ten characters of the ISO time are the day in UTC, which near midnight may differ from
 * the local day.
 */
const dayFromNow = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);

export const certifications: OfficeDeeds = {
  'renews a certification': (hand, company) => {
    const held = pickHeld(hand, company);
    // A throw of 3 and then 90 certifies three days ago and expires in ninety. The dice are thrown
    // even if no row was found.
    const days = {
      certifiedOn: dayFromNow(-hand.dice.below(5)),
      expiresOn: dayFromNow(hand.dice.below(400)),
    };
    if (held) changeRow(hand, company, 'certificationInstances', held, days);
  },

  'corrects the day of a first certificate': (hand, company) => {
    const held = pickHeld(hand, company);
    // A throw of 40 gives the day 1040 days ago, well before the days that a renewal sets.
    const originalCertifiedOn = dayFromNow(-1000 - hand.dice.below(100));
    if (held) changeRow(hand, company, 'certificationInstances', held, { originalCertifiedOn });
  },

  'revokes a certification': (hand, company) => {
    const held = pickHeld(hand, company);
    if (held) changeRow(hand, company, 'certificationInstances', held, { revokedOn: dayFromNow(0) });
  },
};
