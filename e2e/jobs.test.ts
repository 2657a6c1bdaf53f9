import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';

const shown = (app: App, testID: string | RegExp) =>
  app.page.getByTestId(testID).filter({ visible: true }).last();
const choose = (app: App, name: string) =>
  app.page.getByText(name, { exact: true }).filter({ visible: true }).last().click();
const received = (app: App, ...types: string[]) =>
  app.server.received.filter(({ type }) => types.includes(type ?? ''));

async function openBoard(app: App): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.byID('toolstab').click();
  await choose(app, 'Dispatch');
  await app.byID('Job List').waitFor();
}

appTest(
  'a job is built from a template without a signal, and its line items come back from the server',
  async (app) => {
    const tap = (testID: string) => shown(app, testID).click();
    await openBoard(app);
    await app.goOffline();
    await tap('Header Ellipsis');
    await tap('createjob');
    await tap('Status Tab');
    await choose(app, 'Planned');
    await tap('NEXT');
    await app.sees('Required Fields are missing');
    await choose(app, 'OK');
    await tap('Client Tab');
    // The board behind the window names this client too.
    await app.page.getByRole('dialog').getByText('Pipestone Energy', { exact: true }).click();
    await tap('Contact Tab');
    await choose(app, 'Renée Thibault');
    await app.page.getByRole('button', { name: /^save$/i }).click();
    await tap('Location Tab');
    await choose(app, 'Create Location');
    await shown(app, 'Name').fill('Pump house');
    await shown(app, 'Longitude').fill('113.5');
    await tap('Longitude +/-');
    await shown(app, 'Latitude').fill('53.5');
    await tap('SAVE');
    await app.sees('53.5, -113.5');
    await shown(app, 'Job Description').fill('new seals');
    await tap('Travel Time');
    await app.byID('DateTimeValue').fill('1:30');
    await choose(app, 'OK');
    await app.sees('01 hrs 30 mins');
    expect(await flawsOf(app)).toEqual([]);
    await tap('NEXT');

    await tap('Job Builder Menu');
    await tap('addjobtemplate');
    await choose(app, 'Station service (2 people)');
    await choose(app, 'Technician');
    await shown(app, 'Rate').fill('12.34');
    await shown(app, 'Quantity').fill('3');
    await tap('Save');
    await app.sees('Job Total: $ 37.02');
    // A step back loses nothing.
    await tap('headerlefticon');
    await tap('NEXT');
    await app.sees('Job Total: $ 37.02');
    expect(await flawsOf(app)).toEqual([]);
    const planned = await app.byID('Rate Per Hour').count();
    await tap('SAVE');
    await app.byID('RECENTLY VIEWED Scroll View').getByText('New seals').waitFor();

    await app.goOnline();
    const sent = () => received(app, 'create-job', 'create-assignmentcollection');
    await app.until(() => sent().length === planned + 1);
    expect(sent()[0]).toMatchObject({
      type: 'create-job',
      body: { jobs: [{ name: 'Pipestone Energy-new seals', travelTimeToJobSite: 90 }] },
    });

    // The start of the app brings what the server has made of the plan.
    await app.killAndReopen();
    await tap('toolstab');
    await choose(app, 'Dispatch');
    await app.byID('RECENTLY VIEWED Scroll View').getByText('New seals').click();
    await tap('Line Items Tab');
    await app.sees('Technician');
  },
);

appTest('a job that is not on the device is fetched from the board, opened and edited', async (app) => {
  const tap = (testID: string) => shown(app, testID).click();
  await openBoard(app);
  const lent = app.byID('Job List').getByTestId('#12015').first();
  await lent.getByTestId('download-circle').click();
  await app.until(() => received(app, 'create-forcedobject').length === 1);
  await lent.getByRole('progressbar').waitFor({ state: 'detached' });
  expect(await flawsOf(app)).toEqual([]);
  // A tap that follows the first too closely counts as a slip of the finger.
  await app.until(async () => {
    await lent.click({ timeout: 1000 }).catch(() => undefined);
    return app.page.getByText('Trench at the "B" gate II').last().isVisible();
  });

  await app.until(async () => {
    await tap('Floating Menu Button');
    await app.byID('addform').waitFor();
    if (await app.byID('editjob').isVisible()) return true;
    await app.page.keyboard.press('Escape');
    return false;
  });
  await tap('editjob');
  await shown(app, 'Job Details').fill('Ring twice.');
  await tap('NEXT');
  await app.sees('Main work');
  await tap('SAVE');
  await app.byID('Job Total').waitFor({ state: 'detached' });
  await app.sees('Ring twice.');

  await app.until(() => received(app, 'update-job').length === 1);
  const sent = JSON.stringify(received(app, 'update-job')[0]?.body);
  expect(sent).toContain('Ring twice.');
  expect(sent).not.toMatch(/runOverEndDate|"name"/);
  expect(received(app, 'create-job', 'update-assignmentcollection')).toEqual([]);
});
