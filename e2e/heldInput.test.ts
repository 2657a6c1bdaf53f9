/*
 * Drives the app through events that would otherwise take a screen away, and checks that what was
 * entered is still there. The first test alters rows on the server's company beneath an open form
 * and pulls them in with fetchNews; the second expires the session and feeds in a link while a
 * post is unsaved. Both end by waiting until app.server.received holds the work, so input has to
 * outlast the disturbance and also arrive.
 */
import { FeatureSettingsID } from '@/app/constants/seededIDs';
import type { Row } from '@/devserver/Company';
import { type App, appTest } from './appTest';
import { hasAllData, signIn } from './signIn';
import { openJob } from './steps/lineItems';
import { choose, inFront, press, typeInto } from './steps/screen';

const company = (app: App) => app.server.company('1001');
const idOf = (row: Row | undefined, column: string) => String(row?.[column]);

/** Coming back online fetches what the office has changed. */
async function fetchNews(app: App): Promise<void> {
  // Counts afresh at each call. The first sync may have left confirmations in the list already, so
  // the wait below needs one more than there were before going offline.
  const seen = () => app.server.requests.filter(({ path }) => path === 'Mobile/Confirm').length;
  const before = seen();
  await app.goOffline();
  await app.goOnline();
  await app.until(() => seen() > before);
}

appTest('a half-filled form outlives its row, its job, its tab and its version of the app', async (app) => {
  const job = company(app)
    .rows('jobs')
    .find(({ jobNumber }) => jobNumber === '12005');
  const draft = company(app)
    .rows('formSubmissions')
    .find(({ isSubmitted }) => !isSubmitted);
  const draftID = idOf(draft, 'formSubmissionID');
  // Ties the draft to job 12005 before signing in, since the test opens the form from that job.
  company(app).change('formSubmissions', draftID, { jobID: job?.jobID });
  const [version] = company(app).rows('mobileAppVersions');

  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await openJob(app, '#12005');
  await press(app, 'Daily inspection-draft');
  await app.byID('Brakes-ButtonGroup').getByText('Pass').click();

  // From here the open form has no job, its feature is switched off for mobile, and a newer
  // version is forced, all before one fetch.
  company(app).change('formSubmissions', draftID, { jobID: null });
  company(app).change('featureSettings', FeatureSettingsID.PRODUCTION, { enabledMobile: false });
  company(app).change('mobileAppVersions', idOf(version, 'mobileAppVersionID'), {
    version: '99.0.0',
    force: true,
  });
  await fetchNews(app);
  // The form is expected to stay as it is, so there is no change on screen to wait for.
  await app.page.waitForTimeout(1000);
  // A second answer shows that the form is still usable, not merely still drawn.
  await app.byID('Lights-ButtonGroup').getByText('N/A').click();

  await press(app, 'cancelbutton');
  await choose(app, 'Save Draft');
  await app.sees('Update Required');
  await app.until(() => app.server.received.some(({ entityID }) => entityID === draftID));
});

appTest('a typed post stays through a refused session, a link and a tap on the open tab', async (app) => {
  const typed = () => inFront(app, 'messagetext').inputValue();
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await press(app, 'toolstab');
  await press(app, 'Communication Hub');
  await press(app, 'New Post');
  await typeInto(inFront(app, 'messagetext'), 'Mind the step');

  await press(app, 'jobstab');
  app.server.accounts.expireTokens('all');
  await app.goOffline();
  await app.goOnline();
  await app.sees('Sync Incomplete');
  await choose(app, /^sync now$/i);
  await app.sees('Failed to re-authenticate user.');
  await choose(app, 'OK');
  await press(app, 'toolstab');

  // The link arrives over unsaved text, so it is announced and put off instead of opening.
  await app.feed('link', 'https://app.sample.test/r2/QR-EX-101');
  await app.sees('It opens as soon as you are done here.');
  await press(app, 'toolstab');
  await app.sees('Unsaved Changes');
  await choose(app, 'Cancel');
  expect(await typed()).toBe('Mind the step');
  // The sign-in screen is awaited after saving, not before: the refused session must not cover the
  // post.
  await app.page.getByRole('button', { name: 'Save' }).click();
  await app.byID('username').waitFor();

  // It still knows who was signed in.
  await typeInto(app.byID('username'), '\n');
  await typeInto(app.byID('password'), 'sample');
  await app.page.keyboard.press('Enter');
  await app.until(() => app.server.received.some(({ type }) => type === 'create-message'));
});
