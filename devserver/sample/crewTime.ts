/*
 * Books two days of work on one job and records the customer's signature for it. The timers hang
 * on the first two line items of the job's plan, so the assignments have to be in the sample
 * before this runs. Each timer is linked twice, to its line item and to the job.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ImageType } from '@/app/constants/seededIDs';
import { APPROVED, UNSUBMITTED } from '@/app/constants/timers';
import { addPicture } from './files';
import type { Sample } from './Sample';
import { addTimer, link } from './time';

/** The culvert repair, which began two days ago. */
const JOB = 5;

/** A job that waits for its ticket: the customer's go-ahead, and two days of three colleagues. One timer is approved. */
export function addCrewTime(sample: Sample): void {
  const { seed } = sample;
  const jobID = sample.id('jobs', JOB);
  const plan = sample.id('assignmentCollections', `${JOB} 0`);
  const lineItems = sample.rows('assignments').filter((row) => row.assignmentCollectionID === plan);
  // Line item 0 gets the day before yesterday, line item 1 yesterday.
  lineItems.slice(0, 2).forEach(({ assignmentID }, day) => {
    for (const person of [0, 1, 2]) {
      const name = `crew ${day} ${person}`;
      // Counting starts behind the users' own employees, so the crew are other people. They start
      // at 8:00 and stop at 16:00, 15:20 and 14:40.
      const timerID = addTimer(sample, name, {
        employeeID: sample.employee(sample.users.length + person),
        start: seed.at(day - 2, 8),
        end: seed.at(day - 2, 16 - person, person * 20),
        status: day === 0 && person === 0 ? APPROVED : UNSUBMITTED,
      });
      link(sample, `${name} line item`, timerID, EntityTypeID.ASSIGNMENTS, assignmentID!);
      link(sample, `${name} job`, timerID, EntityTypeID.JOBS, jobID);
    }
  });
  // A quarter of an hour before the first timers start.
  const signedOn = seed.at(-2, 7, 45);
  const signaturePrintedName = "Ciarán O'Hara";
  sample.add('preworkAuthorizations', JOB, {
    jobID,
    startOfService: signedOn,
    signedOn,
    signaturePrintedName,
    signatureFileID: addPicture(sample, `signature of ${signaturePrintedName}, authorisation ${JOB}`, {
      imageTypeID: ImageType.signature.id,
    }),
    createdOn: signedOn,
    createdByID: sample.user(1).userID,
    deleted: false,
  });
}
