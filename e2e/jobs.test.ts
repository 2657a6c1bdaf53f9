/*
 * Exercises jobs from the dispatch board of a lead. The first test builds a job offline through
 * the steps of the builder, then goes online and waits for the server's line items to return. The
 * second downloads a job that the device lacks, edits one field, and checks that the update
 * carries little else. Both begin with openBoard and read what was sent through received.
 */
import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';
import { beginJob, chooseClient, planStationService, recentJob } from './steps/jobBuilder';
import { choose, inFront, press, typeInto, typeTime } from './steps/screen';
import { openTool } from './steps/tools';

/**
 * Messages without a type become an empty string and match none of the names asked for.
 */
const received = (app: App, ...types: string[]) =>
  app.server.received.filter(({ type }) => types.includes(type ?? ''));

async function openBoard(app: App): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await openTool(app, 'Dispatch');
  await app.byID('Job List').waitFor();
}

appTest(
  'a job is built from a template without a signal, and its line items come back from the server',
  async (app) => {
    await openBoard(app);
    await app.goOffline();
    await beginJob(app);
    // Nothing is filled in yet, so the builder has to stop at its first step.
    await press(app, 'NEXT');
    await app.sees('Required Fields are missing');
    await choose(app, 'OK');
    await chooseClient(app, 'Pipestone Energy', 'Renée Thibault');
    await press(app, 'Location Tab');
    await choose(app, 'Create Location');
    await typeInto(inFront(app, 'Name'), 'Pump house');
    await typeInto(inFront(app, 'Longitude'), '113.5');
    // The longitude is typed without a sign and this key turns it negative: 113.5 becomes -113.5
    // in the text shown below.
    await press(app, 'Longitude +/-');
    await typeInto(inFront(app, 'Latitude'), '53.5');
    await press(app, 'SAVE');
    await app.sees('53.5, -113.5');
    await typeInto(inFront(app, 'Job Description'), 'new seals');
    await press(app, 'Travel Time');
    await typeTime(app, '1:30');
    await app.sees('01 hrs 30 mins');
    expect(await flawsOf(app)).toEqual([]);
    await press(app, 'NEXT');

    await planStationService(app, '12.34', '3');
    await press(app, 'Save');
    // 12.34 × 3 = 37.02. The same total is looked for after each step back and forth, to show that
    // the plan was kept.
    await app.sees('Job Total: $ 37.02');
    // A step back loses nothing, by the back key neither.
    await press(app, 'headerlefticon');
    await press(app, 'NEXT');
    await app.sees('Job Total: $ 37.02');
    await app.page.keyboard.press('Escape');
    await press(app, 'NEXT');
    await app.sees('Job Total: $ 37.02');
    expect(await flawsOf(app)).toEqual([]);
    // Has to be read while the plan is on screen. There is one such field for each planned item,
    // and the number is needed once the app is online.
    const planned = await app.byID('Rate Per Hour').count();
    await press(app, 'SAVE');
    await recentJob(app, 'New seals').waitFor();

    await app.goOnline();
    const sent = () => received(app, 'create-job', 'create-assignmentcollection');
    // One message for the job and one for each planned item. The job must come first, and its
    // travel time of 1:30 arrives as 90 minutes.
    await app.until(() => sent().length === planned + 1);
    expect(sent()[0]).toMatchObject({
      type: 'create-job',
      body: { jobs: [{ name: 'Pipestone Energy-new seals', travelTimeToJobSite: 90 }] },
    });

    // What the server has made of the plan comes by itself.
    await recentJob(app, 'New seals').click();
    await press(app, 'Line Items Tab');
    await app.sees('Technician');
  },
);

appTest('a job that is not on the device is fetched from the board, opened and edited', async (app) => {
  await openBoard(app);
  const lent = app.byID('Job List').getByTestId('#12015').first();
  await lent.getByTestId('download-circle').click();
  await app.until(() => received(app, 'create-forcedobject').length === 1);
  // The server having the request doesn't mean that the job is on the device; the spinner must go
  // before the card is tapped.
  await lent.getByRole('progressbar').waitFor({ state: 'detached' });
  expect(await flawsOf(app)).toEqual([]);
  // A tap that follows the first too closely counts as a slip of the finger.
  await app.until(async () => {
    // A failed click is swallowed so that the loop can look for the job's title: the job may have
    // opened already and cover the card.
    await lent.click({ timeout: 1000 }).catch(() => undefined);
    return app.page.getByText('Trench at the "B" gate II').last().isVisible();
  });

  // The menu can open before editing is offered. It is closed and opened anew until the entry is
  // there, since an open menu is not relied on to update itself.
  await app.until(async () => {
    await press(app, 'Floating Menu Button');
    await app.byID('addform').waitFor();
    if (await app.byID('editjob').isVisible()) return true;
    await app.page.keyboard.press('Escape');
    return false;
  });
  await press(app, 'editjob');
  await typeInto(inFront(app, 'Job Details'), 'Ring twice.');
  await press(app, 'NEXT');
  await app.sees('Main work');
  await press(app, 'SAVE');
  await app.byID('Job Total').waitFor({ state: 'detached' });
  await app.sees('Ring twice.');

  await app.until(() => received(app, 'update-job').length === 1);
  const sent = JSON.stringify(received(app, 'update-job')[0]?.body);
  expect(sent).toContain('Ring twice.');
  // An edit of the details must not send along the name or the end date, which nobody touched
  // here.
  expect(sent).not.toMatch(/runOverEndDate|"name"/);
  expect(received(app, 'create-job', 'update-assignmentcollection')).toEqual([]);
});
