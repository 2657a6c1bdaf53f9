/*
 * Checks how a stored job becomes a form, which columns an edit of that form writes back, and what
 * a location still requires. The job tests save rows in the local tables, read the job with
 * readJobForm and look at the form or at what jobChanges returns. The location test calls
 * stillRequired with plain values and needs no rows.
 */
import { EMPTY_ADDRESS } from '@/app/create/addresses';
import { stillRequired } from '@/app/create/locationRules';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { withDatabase } from '@/testing/withDatabase';
import { changeJobForm, isJobFormComplete, jobChanges, type JobForm, readJobForm } from './jobForm';

withDatabase();

async function storedJob() {
  await tables.Client.saveEntitiesLocally([{ clientID: 'mills', name: 'Delta Mills' }]);
  await tables.Employee.saveEntitiesLocally(
    ['ann', 'bob'].map((employeeID) => ({ employeeID, firstName: employeeID })),
  );
  // No employee or contact row is saved for 'elsewhere', so the form holds it as an unseen id, or
  // as an owner with an empty name. In the crew it stands between the two known ids, so its move
  // to the end also shows that order doesn't count.
  await tables.Jobs.saveEntityLocally({
    jobID: 'job',
    name: 'Named by the office',
    clientID: 'mills',
    description: '',
    startDate: '2024-05-14T07:00:00.000Z',
    estimatedEndDate: '2024-05-15T07:00:00.000Z',
    runOverEndDate: '2024-06-01T07:00:00.000Z',
    ownerID: 'elsewhere',
    assignedCrewIDs: ['ann', 'elsewhere', 'bob'],
    contactIDs: ['elsewhere'],
  });
  return readJobForm((await tables.Jobs.getEntity('job'))!);
}

test('an edit writes only what was changed, and keeps ids whose rows the device lacks', async () => {
  const loaded = await storedJob();
  const changesAfter = (changes: Partial<JobForm>) => jobChanges(changeJobForm(loaded, changes), loaded);

  // The ids are now bob, ann, elsewhere instead of ann, bob, elsewhere. Lists are sorted before
  // they are compared, so nothing is written.
  expect(changesAfter({ crew: [...loaded.crew].reverse() })).toEqual({});
  expect(changesAfter({ notes: 'Gate 4' })).toEqual({ notes: 'Gate 4' });
  // Without ann the seen ids leave bob, and the unseen ones are added after them.
  expect(changesAfter({ crew: loaded.crew.slice(1) })).toEqual({ assignedCrewIDs: ['bob', 'elsewhere'] });
  expect(changesAfter({ description: 'Dig' })).toEqual({ description: 'Dig' });
  expect(changesAfter({ client: { id: 'port', name: 'Port' } })).toEqual({
    clientID: 'port',
    contactIDs: [],
  });

  // Its contact and its owner aren't on the device, and nobody has to name others for a new note.
  const chosen = { id: 'chosen', name: '' };
  const complete = { status: chosen, region: chosen, locations: [chosen] };
  expect(isJobFormComplete({ ...loaded, ...complete })).toBe(true);
  // The new client emptied the contacts, seen and unseen, and a job needs at least one.
  expect(isJobFormComplete(changeJobForm(loaded, { ...complete, client: chosen }))).toBe(false);

  const end = loaded.dates.end.add(1, 'day');
  // The three dates are one group, so a later end also replaces the run-over date of 1 June.
  expect(changesAfter({ dates: { ...loaded.dates, end } })).toMatchObject({
    estimatedEndDate: serverTime(end.toDate()),
    runOverEndDate: serverTime(end.toDate()),
  });
});

test("a stored job's locations are shown with their state", async () => {
  await tables.States.saveEntityLocally({ stateID: 'ab', name: 'Alberta' });
  const yard = { name: 'Yard', street: '1 Main', city: 'Ellis', postalCode: 'T1A' };
  await tables.JobLocations.saveEntityLocally({ jobLocationID: 'yard', stateID: 'ab', ...yard });
  await tables.Jobs.saveEntityLocally({ jobID: 'job', name: 'Dig', locationIDs: ['yard'] });
  const { locations } = await readJobForm((await tables.Jobs.getEntity('job'))!);
  expect(locations).toMatchObject([{ subtitleText: '1 Main, Ellis, Alberta T1A' }]);
});

test('a location needs an address or coordinates, and all of whichever is begun', () => {
  const place = { id: 'place' };
  const address = { ...EMPTY_ADDRESS, street1: 'Main', city: 'Ellis', state: place, country: place };
  const [none, half, both] = [
    ['', ''],
    ['45', ''],
    ['45', '9'],
  ].map(([latitude = '', longitude = '']) => ({ latitude, longitude }));

  expect(stillRequired(EMPTY_ADDRESS, half!)).toEqual({ address: true, gps: true });
  expect(stillRequired(EMPTY_ADDRESS, both!)).toEqual({ address: false, gps: false });
  expect(stillRequired(address, none!)).toEqual({ address: false, gps: false });
  expect(stillRequired(address, half!)).toEqual({ address: false, gps: true });
  // A second street line alone already counts as a begun address, even with full coordinates.
  expect(stillRequired({ ...EMPTY_ADDRESS, street2: 'Rear' }, both!)).toEqual({ address: true, gps: false });
});
