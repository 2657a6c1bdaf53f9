/*
 * Creates clients with their contacts and locations, then jobs with all that hangs on them: plans,
 * line items, time entries, parts, and tickets for those that are over. The start day of a job
 * drives nearly everything else: addJob derives status, dates, billing and signatures from it.
 * Clients and jobs are tied by index alone, job modulo number of clients, and both addClients and
 * addJob rely on that rule. A few jobs are only registered with the sample, and their rows are
 * made when the callback runs.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ImageType } from '@/app/constants/seededIDs';
import { lineItemsOf, timerOf } from '@/devserver/lineItems';
import { assignmentTypeID, billAsTypeID, billingUnitID } from './billing';
import { addPicture } from './files';
import { productID, reserve, stockroomPartID } from './inventory';
import { regionNames, yards } from './reference';
import type { Sample, SampleRow } from './Sample';

const clients = [
  'Pipestone Energy',
  "O'Hara Gravel & Sand",
  'Mines du Nord "Étoile"',
  'Port Ellis Harbour',
] as const;
const contacts = ['Renée Thibault', "Ciarán O'Hara", 'Iñaki Etxeberria', 'Lou "Skip" Tanaka'] as const;

/**
 * The position matters, as addJob picks a status by its index. The last value asks for black text
 * on that colour.
 */
const statuses = [
  ['Planned', '#1e88e5', false],
  ['Confirmed', '#fdd835', true],
  ['In progress', '#43a047', false],
  ['Invoiced', '#757575', false],
] as const;

const phases = ['Preparation', 'Main work', "Clean-up & customer's check"] as const;

const names = [
  'Pump overhaul',
  'Trench at the "B" gate',
  "Compressor's yearly service",
  'Remplacement du convoyeur',
  'Generator hook-up',
  'Culvert repair',
  'Site survey & staking',
] as const;

/** Lists show these in place of the names. */
const descriptions = [
  'Replace the bearings of the feed pump.',
  'Dig 40 m for the cable duct.',
  'Oil, filters and a leak test.',
  'Changer la courroie et deux rouleaux.',
  'Connect the standby set and test it under load.',
  'Reline the pipe under the haul road.',
  'Mark out the new yard.',
] as const;

/** The first jobs start from a week ago to a week ahead, one a day. */
const CURRENT = 14;
/** These are on the server alone, until somebody asks for one. */
const HELD_BACK = 4;

/** Days from today. Beyond the first, some hundred jobs are current too, and the rest fill the last two years. */
const dayOf = (index: number): number => {
  // Job 0 starts 7 days ago, job 7 today and job 13 in 6 days. From 14 to 299 the days cycle
  // between -14 and 13, so job 28 is at -14. Later jobs go from -15 to -764: job 300 is at -315
  // and job 750 is back at -15.
  if (index < CURRENT) return index - 7;
  return index < 300 ? (index % 28) - 14 : -15 - (index % 750);
};

/** Who the company works for, and where. */
export function addClients(sample: Sample): void {
  const stamps = sample.stamps(-365);
  // The first state supplies both the state and the country of each address, so states must
  // already be in the sample.
  const [state] = sample.rows('states');
  const address = {
    city: 'Alder Ridge',
    postalCode: 'T5J 0K1',
    stateID: state!.stateID!,
    countryID: state!.countryID!,
  };
  const { size } = sample;
  for (let index = 0; index < size.clients; index += 1) {
    // Names repeat after the fourth client with the index added, as in "Pipestone Energy 4".
    const name = `${clients[index % clients.length]}${index < clients.length ? '' : ` ${index}`}`;
    const clientID = sample.id('clients', index);
    const street = `${200 + index} Quarry Road`;
    const addressID = sample.add('addresses', `client ${index}`, { street, ...address, clientID, ...stamps });
    sample.add('clients', index, {
      name,
      addressID,
      email: `office${index}@client.test`,
      phone: `555040${index}`,
    });
    const jobIDs: string[] = [];
    // This is the reverse of the client chosen in addJob: with 4 clients and 10 jobs, client 1 has
    // jobs 1, 5 and 9. Change one and the other has to follow. Jobs that are held back stay out of
    // these lists.
    for (let job = index; job < size.jobs; job += size.clients) jobIDs.push(sample.id('jobs', job));
    sample.add('contacts', index, {
      name: contacts[index % contacts.length]!,
      phone: `555050${index}`,
      email: `contact${index}@client.test`,
      clientIDs: [clientID],
      jobIDs,
      clientName: name,
      sendNotification: index === 0,
      createdOn: stamps.createdOn,
      updatedOn: stamps.updatedOn,
    });
    const place = yards[index % yards.length]!;
    // Named by the client's index, which is how addJob finds the location. The small shift in the
    // coordinates keeps the marker off the yard itself.
    sample.add('jobLocations', index, {
      name: `${name}, ${place.name}`,
      description: 'Report at the gate.',
      street,
      ...address,
      latitude: place.latitude + 0.01,
      longitude: place.longitude - 0.01,
      jobIDs,
      ...stamps,
    });
  }
}

export function addJobs(sample: Sample): void {
  const stamps = sample.stamps(-300);
  // Only the first status is the default and cannot be deactivated, and the last is inactive
  // although jobs that are over still use it.
  statuses.forEach(([name, hexCode, blackText], index) =>
    sample.add('jobStatuses', index, {
      name,
      hexCode,
      blackText,
      canDeactivate: index > 0,
      isActive: index !== 3,
      isDefault: index === 0,
      ...stamps,
    }),
  );
  phases.forEach((name) =>
    sample.add('jobPhases', name, {
      name,
      description: `${name} of the job`,
      createdOn: stamps.createdOn,
      updatedOn: stamps.updatedOn,
    }),
  );
  ['Confined space', "Dogs on the owner's land"].forEach((name) =>
    sample.add('specialConditions', name, {
      name,
      createdOn: stamps.createdOn,
      updatedOn: stamps.updatedOn,
      deleted: 0,
    }),
  );
  const { jobs } = sample.size;
  for (let index = 0; index < jobs; index += 1) addJob(sample, index, dayOf(index));
  for (const { userID } of sample.users) {
    sample.addFor(userID, 'forcedObjects', sample.id('forcedObjects', userID), {
      objectID: sample.id('jobs', 0),
      entityTypeID: String(EntityTypeID.JOBS),
      userID,
      createdByID: userID,
      updatedByID: userID,
      ...sample.stamps(-3),
    });
  }
  // The held-back jobs continue the numbering and start at -1, 0, 1 and 2 days, so none of them is
  // over. The id given here must be the one that addJob will use for its row.
  for (let index = jobs; index < jobs + HELD_BACK; index += 1) {
    sample.holdBack(sample.id('jobs', index), () => addJob(sample, index, index - jobs - 1));
  }
}

/**
 * Needs at least one client, since the index is taken modulo their number. Rows are dated two
 * weeks before the job starts.
 */
function addJob(sample: Sample, index: number, day: number): void {
  const { seed } = sample;
  const stamps = sample.stamps(day - 14);
  const client = index % sample.size.clients;
  const clientID = sample.id('clients', client);
  // For every fifth job both places fall to employee 0, so the list of crew ids on the job goes
  // through a set to drop the repeat.
  const crew = [sample.employee(0), sample.employee(index % 5)];
  // A job runs for three days, from day to day + 2. One that began 3 days ago ended yesterday and
  // is over; one that began 2 days ago ends today and still counts as in progress.
  const over = day < -2;
  // An over job is Invoiced, one that has started is In progress, and a future one is Planned or
  // Confirmed by even or odd index. The plan ids listed on the job are worked out ahead from the
  // names under which the plans are added below.
  const jobID = sample.add('jobs', index, {
    name: `${names[index % names.length]!}${index >= names.length ? ' II' : ''}`,
    description: descriptions[index % descriptions.length]!,
    clientID,
    displayID: 700 + index,
    jobStatusReferenceNumber: 12_000 + index,
    jobNumber: String(12_000 + index),
    startDate: seed.at(day, 7),
    estimatedEndDate: seed.at(day + 2, 16),
    runOverEndDate: seed.at(day + 3, 16),
    cancelled: false,
    locationIDs: [sample.id('jobLocations', client)],
    assignedCrewIDs: [...new Set(crew)],
    assignedEmployeeIDs: [],
    regionID: sample.id('regions', regionNames[index % regionNames.length]!),
    contactIDs: [sample.id('contacts', client)],
    formSubmissionIDs: [],
    fileIDs: index === 0 ? [addPicture(sample, 'job site')] : [],
    jobStatusID: sample.id('jobStatuses', over ? 3 : day <= 0 ? 2 : index % 2),
    notes: index % 3 === 0 ? "Customer's gate code: 4711" : null,
    privateNotes: null,
    ownerID: sample.employee(1),
    travelTimeToJobSite: 25,
    specialConditionIDs: index % 4 === 0 ? [sample.id('specialConditions', 'Confined space')] : [],
    assignments: [],
    serviceTickets: [],
    locations: [],
    assignedCrew: [],
    assignmentCollectionsIDs: [0, 1, 2].map((plan) => sample.id('assignmentCollections', `${index} ${plan}`)),
  });

  // Holds just what sets each plan apart. These fields are spread last into the collection, so the
  // quantity of 3 for parts replaces the default of 0.
  const plans: SampleRow<'assignmentCollections'>[] = [
    { employeeID: crew[0]!, jobPhaseID: sample.id('jobPhases', phases[0]) },
    { employeeID: crew[1]!, assetID: sample.id('assets', 0), jobPhaseID: sample.id('jobPhases', phases[1]) },
    { quantity: 3, jobPhaseID: null },
  ];
  // Line items need the ticket's id before the ticket is added, so it is worked out here from the
  // name that addTicket uses. Null means that the job is not over.
  const ticketID = over ? sample.id('serviceTickets', index) : null;
  plans.forEach((own, plan) => {
    // Labour, equipment with its operator, and parts.
    const type = [0, 2, 3][plan]!;
    // Labour and equipment are planned for every day of the week; parts have no days and are
    // billed in another unit.
    const scheduled = plan < 2;
    const collection: SampleRow<'assignmentCollections'> = {
      jobID,
      assignmentTypeID: assignmentTypeID(sample, type),
      billAsTypeID: billAsTypeID(sample, type),
      billingUnitOfMeasureID: billingUnitID(sample, scheduled ? 0 : 2),
      rate: [95, 240, 12][plan]!,
      costPerUnit: 0,
      startDate: seed.at(day, 8),
      endDate: seed.at(day + 2, 16),
      startTime: '08:00:00',
      endTime: '16:00:00',
      startTimeZoneIANA: sample.seed.zone,
      endTimeZoneIANA: sample.seed.zone,
      monday: scheduled,
      tuesday: scheduled,
      wednesday: scheduled,
      thursday: scheduled,
      friday: scheduled,
      saturday: scheduled,
      sunday: scheduled,
      includeInProductionSchedule: scheduled,
      createTimersAutomatically: false,
      shouldCreateAssignments: true,
      cancelled: false,
      jobCancelled: false,
      taxed: false,
      quantity: 0,
      sequenceNumber: plan,
      createdOn: stamps.createdOn,
      updatedOn: stamps.updatedOn,
      ...own,
    };
    const assignmentCollectionID = sample.add('assignmentCollections', `${index} ${plan}`, collection);
    // The items bring their own ids, hence addWithID. The display number packs job, plan and item:
    // job 3, plan 1, second item gives 311. It stays unique only while a plan yields at most ten
    // items. Finished labour and equipment items get a quantity of 8, matching the span from 8:00
    // to 16:00.
    lineItemsOf({ assignmentCollectionID, ...collection }, clientID).forEach((item, number) => {
      sample.addWithID('assignments', item.assignmentID, {
        ...item,
        displayID: index * 100 + plan * 10 + number,
        completed: over,
        serviceTicketID: ticketID,
        quantity: scheduled && over ? 8 : (item.quantity ?? null),
        requiredFormIDs: plan === 0 && number === 0 ? [sample.id('formTemplates', 'Daily inspection')] : [],
        createdOn: stamps.createdOn,
        updatedOn: stamps.updatedOn,
      });
      // Whoever has planned work today finds a planned time entry for it.
      const planned = day === 0 && number === 0 ? timerOf(item) : null;
      if (planned) {
        // A note from timerOf would replace the null, while the job's stamps come last and
        // override its dates.
        sample.addWithID('timers', planned.timer.timerID!, { notes: null, ...planned.timer, ...stamps });
        sample.addWithID('timerAssociations', planned.association.timerAssociationID!, {
          ...planned.association,
          createdOn: stamps.createdOn,
        });
      }
      // Every second job gets one comment, on the first item of its labour plan, so the job's
      // index is enough to name it.
      if (plan === 0 && number === 0 && index % 2 === 0) {
        sample.add('assignmentComments', index, {
          assignmentID: item.assignmentID,
          comment: 'Parked behind the "red" shed.',
          employeeID: sample.employee(1),
          taggedEmployees: [],
          adminUnread: false,
          ...stamps,
        });
      }
    });
    // Called from inside the loop because the parts refer to the id of the plan just added.
    if (plan === 2) addParts(sample, index, jobID, assignmentCollectionID, over);
  });
  // The ticket is dated on the last day of the job, and the guard holds for the same jobs whose
  // items already carry its id.
  if (ticketID) addTicket(sample, index, jobID, day + 2);
}

/** Parts taken for the job; billed once its ticket is signed. */
function addParts(
  sample: Sample,
  index: number,
  jobID: string,
  assignmentCollectionID: string,
  over: boolean,
): void {
  // Product and stock row are found with the same index, so they are the same part: job 12 takes
  // engine oil from the main stockroom.
  sample.add('associatedProducts', `job ${index}`, {
    associationID: jobID,
    productID: productID(sample, index),
    requested: 3,
    taken: 3,
    checkedIn: 0,
    consumed: 0,
    billed: over ? 3 : 0,
    type: EntityTypeID.JOBS,
    assignmentCollectionID,
    billable: true,
    billingUnitOfMeasureID: billingUnitID(sample, 2),
    stockroomPartID: stockroomPartID(sample, index),
    updatedOn: sample.seed.at(-1),
    deleted: false,
  });
  // Exactly one of the two applies: the 3 pieces are either billed, or still reserved where they
  // lay. For a held-back job this happens only once its rows are made.
  if (!over) reserve(sample, stockroomPartID(sample, index), 3);
}

/**
 * Expects the last day of the job, not the first. For a job that began 7 days ago the ticket is
 * signed 5 days ago at 16:00, and the authorization below goes back two days to the morning of the
 * start.
 */
function addTicket(sample: Sample, index: number, jobID: string, day: number): void {
  const signedOn = sample.seed.at(day, 16);
  const signaturePrintedName = contacts[index % contacts.length]!;
  // The text passed in keeps the picture names apart, as the same person signs both the ticket and
  // the authorization.
  const signature = (under: string) =>
    addPicture(sample, `signature of ${signaturePrintedName}, ${under}`, {
      imageTypeID: ImageType.signature.id,
    });
  // The index must remain the name of this row, because the line items already point to the id
  // made from it.
  const serviceTicketID = sample.add('serviceTickets', index, {
    jobID,
    signedOn,
    signaturePrintedName,
    displayID: 90 + index,
    editedAdditionalInformation: 'Left the "B" key with the guard.',
    fileIDs: [],
    signatureFileID: signature(`ticket ${index}`),
    showBreakdown: true,
    includeTimeOnTicket: true,
    createdOn: signedOn,
    updatedOn: signedOn,
    deleted: false,
  });
  // Added after the ticket, whose id it carries.
  sample.add('preworkAuthorizations', index, {
    jobID,
    startOfService: sample.seed.at(day - 2, 8),
    signedOn: sample.seed.at(day - 2, 8),
    signaturePrintedName,
    serviceTicketID,
    signatureFileID: signature(`authorisation ${index}`),
    createdOn: sample.seed.at(day - 2, 8),
    createdByID: sample.user(1).userID,
    deleted: false,
  });
}
