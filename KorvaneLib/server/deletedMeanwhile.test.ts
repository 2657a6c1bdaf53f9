/*
 * Checks what becomes of rows that were made here offline when a colleague has made the same ones
 * at the office, and mostly deleted them, before the upload. Each test goes offline, saves
 * something so that it waits in the queue, copies that queue into the development server as the
 * colleague's work, and then lets the connection return. The copying has to come before the
 * connection does, since it reads the posts that still wait. Results are compared on both sides,
 * in the local tables and directly in the server's company, along with whether an alert is open.
 */
import { listOfBodyKey } from '@/devserver/Company';
import { tenants } from '@/devserver/people';
import type { DevServer } from '@/devserver/startServer';
import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import { readChart } from '@/KorvaneLib/Database/tables/assets/chart';
import { currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { derivedUUID } from '@/platform/derivedUUID';
import { forceReachable } from '@/platform/reachability';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { closeTestServer, openTestServer, signIn, until } from '@/testing/signedInSession';
import { downloadChartData } from './downloadChartData';
import Korvane from './Korvane';

// Jest's default of five seconds is short for tests that download, upload and poll with `until`.
jest.setTimeout(60_000);

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  await signIn('admin@sample.test', tenants.main);
});

afterEach(() => closeTestServer(server));

/**
 * A function rather than a constant, because `server` is replaced before each test.
 */
const company = () => server.company(tenants.main);

/** A colleague has made all that waits here, too, and has deleted it again. */
async function deleteMeanwhile(deleted = true): Promise<void> {
  // The queued bodies serve as the colleague's rows, so both sides hold the same ids. Keys of a
  // body that name no list are passed over, and a row without a `deleted` column is stored as it
  // is.
  for (const { postBody } of (await databaseService.getPostables()).posts) {
    for (const [key, rows] of Object.entries(JSON.parse(String(postBody)))) {
      const list = listOfBodyKey(key);
      if (list && Array.isArray(rows))
        for (const row of rows) company().put(list, 'deleted' in row ? { ...row, deleted } : row);
    }
  }
}

const sent = () => until(async () => (await Database.countPending()) === 0);

/** Lets a machine that has no parts follow a program, without a signal. */
async function linkOffline(): Promise<{ assetID: string; programID: string }> {
  await downloadChartData();
  await Korvane.getData(['tasks', 'applicationTypes'], false);
  const [program] = await tables.Programs.getLivePrograms();
  const assets = await tables.Asset.searchFirstAssets('');
  const charts = await Promise.all(assets.map(({ assetID }) => readChart(tables, assetID!)));
  // Without a machine that has no parts the index is -1, and the test fails here rather than later
  // with wrong counts. Starting from none, every part counted afterwards comes from the program.
  const assetID = assets[charts.findIndex(({ components }) => components.length === 0)]!.assetID!;
  // The link has to be saved while offline, or it could be uploaded before the colleague acts. The
  // caller restores the connection.
  forceReachable(false);
  await tables.Programs.linkAsset(program!.programID, assetID, 'me');
  return { assetID, programID: program!.programID };
}

const partsHere = async (assetID: string) => (await readChart(tables, assetID)).components.length;
/**
 * Deleted rows stay in the company's list with their flag set, so they have to be filtered out.
 */
const partsAtOffice = (assetID: string) =>
  company()
    .rows('components')
    .filter((row) => row.assetID === assetID && !row.deleted).length;

test.each(['Leave Deleted', 'Bring Back'])(
  "a program's parts that a colleague has deleted meanwhile: one question, answered with %s",
  async (answer) => {
    const { assetID } = await linkOffline();
    const made = await partsHere(assetID);
    // With a single part, one question for all of them would prove nothing.
    expect(made).toBeGreaterThan(1);
    await deleteMeanwhile();
    // What is changed of them since doesn't come twice, nor get lost.
    const [component] = (await readChart(tables, assetID)).components;
    await tables.Components.changeEntity(component!.componentID!, { make: 'Mine' });
    const [task] = company().rows('tasks');
    // A change of an unrelated row, to show below that it reaches the office while the question is
    // still unanswered.
    await tables.Tasks.changeEntity(String(task!.taskID), { description: 'Of no concern' });
    forceReachable(true);
    await until(currentAlert);
    const { name } = (await tables.Programs.getLivePrograms())[0]!;
    expect(currentAlert()?.message).toContain(name);
    expect(company().find('tasks', task!.taskID)).toMatchObject({ description: 'Of no concern' });

    pressOnAlert(answer);
    await sent();
    const left = answer === 'Bring Back' ? made : 0;
    expect(await partsHere(assetID)).toBe(left);
    expect(partsAtOffice(assetID)).toBe(left);
    // Another download must neither bring back what was left deleted nor remove what was restored.
    await Korvane.getData(['components', 'programAssets'], true);
    expect(await partsHere(assetID)).toBe(left);
    expect(currentAlert()).toBeNull();
    // The row has to be found even after Leave Deleted, as it is only marked as deleted here, not
    // removed.
    const { make } = (await tables.Components.getEntity(component!.componentID))!;
    if (left)
      expect([make, company().find('components', component!.componentID)!.make]).toEqual(['Mine', 'Mine']);
  },
);

test('nobody is asked about what was deleted here as well, or has been made anew with the own changes', async () => {
  await Korvane.getData(['certifications', 'certificationInstances'], false);
  const { assetID, programID } = await linkOffline();
  await deleteMeanwhile();
  // Deleted on both sides, the rows leave nothing to decide, so `findSettled` lets them go without
  // a question.
  await tables.ProgramAssets.deleteFromProgram(programID, assetID);
  forceReachable(true);
  await sent();
  expect(currentAlert()).toBeNull();

  const { CertificationInstancesTable, CertificationsTable } = tables;
  const [{ certificationID } = {}] = company().rows('certifications');
  const certification = (await CertificationsTable.getEntity(String(certificationID)))!;
  forceReachable(false);
  const holding = await CertificationInstancesTable.createFromCertification(certification, 'holder', true);
  await CertificationInstancesTable.saveNewEntities([holding]);
  await deleteMeanwhile();
  const { certificationInstanceID: id } = holding;
  // Plays the colleague making the certification anew after deleting it: a live row with another
  // id but the same source and owner, which is how `findSuccessor` recognises it.
  const next = { ...holding, certificationInstanceID: derivedUUID(String(certificationID), id!) };
  company().put('certificationInstances', { ...next, fileIDs: ['theirs'] });
  // Edited only after the copying, so these values exist here alone and `handOver` has to carry
  // them to the new row.
  await CertificationInstancesTable.changeEntity(id!, { notifyOn: '2030-01-02', fileIDs: ['mine'] });
  forceReachable(true);
  await sent();
  expect(currentAlert()).toBeNull();
  expect(await CertificationInstancesTable.getEntity(id)).toMatchObject({ deleted: 1 });
  expect(company().find('certificationInstances', id)).toMatchObject({ deleted: true });
  // The date is taken over, while the list keeps "theirs" and gains "mine", because `handOver`
  // compares lists with an empty base.
  expect(await CertificationInstancesTable.getEntity(next.certificationInstanceID)).toMatchObject({
    deleted: 0,
    notifyOn: '2030-01-02',
    fileIDs: '["theirs","mine"]',
  });
});

test('a colleague who deletes what both have made only later deletes it on both phones', async () => {
  const { assetID } = await linkOffline();
  await deleteMeanwhile(false);
  forceReachable(true);
  await sent();
  // Equal counts show that both made the same rows: under differing ids, three parts would have
  // become six at the office.
  expect(partsAtOffice(assetID)).toBe(await partsHere(assetID));
  for (const row of company().rows('components'))
    if (row.assetID === assetID) company().put('components', { ...row, deleted: true });
  await Korvane.getData(['components', 'programAssets'], true);
  expect(await partsHere(assetID)).toBe(0);
  expect(currentAlert()).toBeNull();
});

test.each([
  ['stays away', []],
  ['has been exchanged since', ['other job']],
])('a job that came along with a line item, and that a colleague has taken away: %s', async (_, picked) => {
  const { TimerAssociations } = tables;
  const [{ timerID, employeeID } = {}] = company()
    .rows('timers')
    .filter(({ end, status }) => end && !status);
  const timer = { timerID: String(timerID), employeeID: employeeID as string };
  // Clears the timer's links at the office, so that only the line item put back below is there at
  // the start.
  for (const row of company().rows('timerAssociations'))
    if (row.timerID === timerID) company().put('timerAssociations', { ...row, deleted: true });
  const linksTo = (jobID: string) =>
    TimerAssociations.getSettledLinks(timer.timerID, { jobID, assignmentID: 'line item' }, 'me');
  const [job, lineItem] = await linksTo('job');
  company().put('timerAssociations', { ...lineItem, deleted: false });
  await Korvane.getData(['timers', 'timerAssociations'], false);
  forceReachable(false);
  const stored = () => TimerAssociations.getTimerAssociationsByTimerID(timer.timerID);
  const before = await stored();
  await TimerAssociations.saveAllTimerAssociations(timer, before, [...before, job!]);
  // The last argument is the full set wanted, so the first job gives way to the other one. With
  // nothing picked the loop is skipped and the job stays unedited.
  for (const jobID of picked)
    await TimerAssociations.saveAllTimerAssociations(timer, await stored(), [(await linksTo(jobID))[0]!]);
  await deleteMeanwhile();
  forceReachable(true);
  await sent();
  expect(currentAlert()).toBeNull();
  const jobs = company()
    .rows('timerAssociations')
    .filter((row) => row.timerID === timerID && row.entityTypeID === job!.entityTypeID && !row.deleted);
  // For a table with `comesAlong`, an unedited row is let go and an edited one brought back, both
  // without asking. So either no job is left or just the one picked later.
  expect(jobs.map(({ entityID }) => entityID)).toEqual(picked);
});
