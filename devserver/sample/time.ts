/*
 * Fills the sample with timers and ties them to the things they were spent on. Recent entries,
 * older ones, asset bookings and an event go through the same two steps: one helper adds the timer
 * and returns its id, the other adds an association from that id to an entity. Rows are found
 * again by table and name, so the names used here for work orders, tasks and cost codes have to
 * match those under which they were added. Employees and line items are read as rows and must be
 * in the sample beforehand.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { APPROVED, REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import type { Sample } from './Sample';

const tags = [
  ['Overtime', 'After 17:00'],
  ['On call', 'Called out from home'],
  ["Driver's time", null],
] as const;

/** The older the day, the further its time has got; yesterday's is still to be submitted. */
const statusOf = (daysAgo: number): number => {
  // Day 1 is unsubmitted, day 2 rejected, days 3 and 4 submitted, and day 5 onwards approved.
  if (daysAgo <= 1) return UNSUBMITTED;
  if (daysAgo === 2) return REJECTED;
  return daysAgo <= 4 ? SUBMITTED : APPROVED;
};

/** Two weeks of time entries for everybody who can sign in, and one event that they are all planned for. */
export function addTime(sample: Sample): void {
  const { seed } = sample;
  const stamps = sample.stamps(-200);
  tags.forEach(([name, description]) => sample.add('timerTags', name, { name, description, ...stamps }));

  sample.users.forEach((_, user) => {
    const employeeID = sample.employee(user);
    // Day 0 is left out, and day 12 ends well before day 15, where the earlier timers begin, so
    // the two sets don't overlap.
    for (let daysAgo = 1; daysAgo <= 12; daysAgo += 1) {
      const status = statusOf(daysAgo);
      const name = `${user} ${daysAgo}`;
      // The end moves by seven minutes a day and wraps within the hour: day 1 ends at 15:07, day 9
      // at 15:03.
      const timerID = addTimer(sample, name, {
        employeeID,
        start: seed.at(-daysAgo, 7, 30),
        end: seed.at(-daysAgo, 15, (daysAgo * 7) % 60),
        status,
        notes: status === REJECTED ? 'Office: "Please add the job."' : null,
      });
      // User 2 on day 3 and user 1 on day 4 both get work order 5, so people share work orders.
      const workOrder = (user + daysAgo) % sample.size.workOrders;
      link(
        sample,
        `${name} work order`,
        timerID,
        EntityTypeID.WORK_ORDER,
        sample.id('workOrders', workOrder),
      );
      // Task 0 is there for any work order, since each gets at least one task.
      link(sample, `${name} task`, timerID, EntityTypeID.TASKS, sample.id('tasks', `${workOrder} 0`));
      if (daysAgo % 3 === 0) {
        link(sample, `${name} code`, timerID, EntityTypeID.COST_CODES, sample.id('costCodes', '5200 travel'));
        sample.add('timeEntryTimerTags', name, {
          timerTagID: sample.id('timerTags', tags[daysAgo % tags.length]![0]),
          timeEntryID: timerID,
          updatedOn: stamps.updatedOn,
          deleted: false,
        });
      }
    }
  });

  addEarlierTimers(sample);

  // A timer without a person books an asset on a job.
  for (const asset of [0, 1]) {
    const name = `booking ${asset}`;
    // Runs from midnight yesterday to 23:59 the day after tomorrow, so it covers today.
    const timerID = addTimer(sample, name, {
      employeeID: null,
      start: seed.at(-1, 0),
      end: seed.at(2, 23, 59),
      status: UNSUBMITTED,
    });
    link(sample, `${name} asset`, timerID, EntityTypeID.assets, sample.id('assets', asset));
    link(sample, `${name} job`, timerID, EntityTypeID.JOBS, sample.id('jobs', 0));
  }

  // Has planned times instead of a start and an end; its people come from the links below, not
  // from employeeID.
  const eventID = addTimer(sample, 'event', {
    employeeID: null,
    plannedStart: seed.at(1, 9),
    plannedEnd: seed.at(2, 12),
    notes: 'First-aid course',
    status: UNSUBMITTED,
  });
  sample.users.forEach((_, user) =>
    link(sample, `event ${user}`, eventID, EntityTypeID.EMPLOYEES, sample.employee(user)),
  );
}

/** Two a day for everybody, each on a job, and one of them on a line item, the other on a task. */
function addEarlierTimers(sample: Sample): void {
  const { seed, size } = sample;
  const people = sample.rows('employees').length;
  const lineItems = sample.rows('assignments');
  for (let index = 0; index < size.earlierTimers; index += 1) {
    // With 10 people, indexes 0 to 9 are the morning of day 15, 10 to 19 its afternoon, and 20
    // starts day 16.
    const shift = Math.floor(index / people);
    const daysAgo = 15 + Math.floor(shift / 2);
    const hour = shift % 2 ? 12 : 7;
    const name = `earlier ${index}`;
    const timerID = addTimer(sample, name, {
      employeeID: sample.employee(index),
      start: seed.at(-daysAgo, hour, 30),
      end: seed.at(-daysAgo, hour + 4),
      status: APPROVED,
    });
    // The job comes from the line item, so that both links agree. Without assignments this is
    // undefined and the next line throws.
    const lineItem = lineItems[index % lineItems.length]!;
    link(sample, `${name} job`, timerID, EntityTypeID.JOBS, lineItem.jobID!);
    if (shift % 2)
      link(sample, `${name} line item`, timerID, EntityTypeID.ASSIGNMENTS, lineItem.assignmentID!);
    else {
      const task = sample.id('tasks', `${index % size.workOrders} 0`);
      link(sample, `${name} task`, timerID, EntityTypeID.TASKS, task);
    }
  }
}

export function addTimer(
  sample: Sample,
  name: string,
  own: Parameters<typeof sample.add<'timers'>>[2],
): string {
  const zones = { startTimeZoneIANA: sample.seed.zone, endTimeZoneIANA: sample.seed.zone };
  // The caller's columns come last and so win over the defaults.
  return sample.add('timers', name, {
    id: sample.id('timers', name),
    ...zones,
    ...sample.stamps(-1),
    ...own,
  });
}

export function link(
  sample: Sample,
  name: string,
  timerID: string,
  entityTypeID: number,
  entityID: string,
): void {
  sample.add('timerAssociations', name, {
    timerID,
    entityTypeID,
    entityID,
    customFieldID: null,
    ...sample.stamps(-1),
  });
}
