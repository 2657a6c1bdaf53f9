/*
 * Changes the plan of one job: its days, its client, or the work of one of its line items. All
 * deeds start from pickJob, which leaves a single candidate, the job with the highest number that
 * is not cancelled. Fields that follow from the main change are written to the company directly,
 * and changeRow then enters the main ones with the hand.
 */
import type { Company } from '@/devserver/Company';
import type { Hand } from '@/week/deeds/Deed';
import { changeRow, type OfficeDeeds } from './OfficeDeed';

const DAY = 86_400_000;

/** Those that the people on their phones work on, too. */
const pickJob = ({ dice }: Hand, company: Company) =>
  dice.pick(
    company
      .rows('jobs')
      .filter(({ cancelled }) => !cancelled)
      .sort((one, other) => Number(other.displayID) - Number(one.displayID))
      .slice(0, 1),
  );

export const jobs: OfficeDeeds = {
  'moves a job': (hand, company) => {
    const job = pickJob(hand, company);
    if (!job) return;
    // A whole week either way, in milliseconds, so that each date keeps its weekday in UTC.
    const by = hand.dice.pick([-7, 7])! * DAY;
    // The time must be one that Date.parse can read: toISOString throws on an invalid date.
    const moved = (time: unknown) => new Date(Date.parse(String(time)) + by).toISOString();
    const runOverEndDate = moved(job.runOverEndDate);
    // Changed directly, so the end of the overrun moves along without being entered with the hand,
    // as the other two days are.
    company.change('jobs', String(job.jobID), { runOverEndDate });
    const days = { startDate: moved(job.startDate), estimatedEndDate: moved(job.estimatedEndDate) };
    changeRow(hand, company, 'jobs', job, days);
    hand.say(`${String(job.displayID)} by ${by / DAY} days`);
  },

  'names another client of a job': (hand, company) => {
    const job = pickJob(hand, company);
    const client = hand.dice.pick(company.rows('clients'));
    if (!job || !client) return;
    // The contacts go along with the client, or the rule contactsOfClient would find people of the
    // former one. A client without contacts leaves the job an empty list.
    const contacts = company
      .rows('contacts')
      .filter(({ clientIDs }) => (clientIDs as unknown[]).includes(client.clientID));
    const contactIDs = contacts.map(({ contactID }) => contactID);
    company.change('jobs', String(job.jobID), { contactIDs });
    // A client North and a description Roof make the name North-Roof.
    company.change('jobs', String(job.jobID), { name: `${String(client.name)}-${String(job.description)}` });
    changeRow(hand, company, 'jobs', job, { clientID: client.clientID });
    hand.say(`${String(job.displayID)}: ${String(client.name)}`);
  },

  'makes other work of a line item': (hand, company) => {
    const job = pickJob(hand, company);
    const lineItems = company
      .rows('assignments')
      .filter(
        ({ jobID, cancelled, serviceTicketID }) => jobID === job?.jobID && !cancelled && !serviceTicketID,
      );
    // Sorted by ID before the cut, so that the throws keep to the same three line items while the
    // set stays as it is.
    const lineItem = hand.dice.pick(
      lineItems
        .sort((one, other) => String(one.assignmentID).localeCompare(String(other.assignmentID)))
        .slice(0, 3),
    );
    const rate = hand.dice.pick(company.rows('billAsTypeRates').filter(({ deleted }) => !deleted));
    if (!lineItem || !rate) return;
    // Type and unit come from the same rate, so that they fit each other.
    const { billAsTypeID, billingUnitOfMeasureID } = rate;
    // The one added keeps the quantity above zero: a throw of 7 gives 8.
    const quantity = 1 + hand.dice.below(20);
    hand.say(`${quantity} ${String(billAsTypeID)}`);
    changeRow(hand, company, 'assignments', lineItem, { billAsTypeID, billingUnitOfMeasureID, quantity });
  },
};
