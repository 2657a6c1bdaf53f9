/*
 * Covers what must be kept, and what must not, when someone resets the data, logs out or switches
 * accounts. Unsaved text in another tab has to raise a question first, saved work has to reach the
 * server before the switch, and a filter has to stay with the person who set it. Each test leaves
 * by one of these ways and then looks at the app again.
 */
import { MenuSettingIDs } from '@/app/constants/tabs';
import { appTest } from './appTest';
import { hasAllData, pressLogout, signIn } from './signIn';
import { choose, inFront, press, typeInto } from './steps/screen';
import { openTab } from './steps/tabs';

appTest('a post that is typed in one tab is not dropped by a reset or a logout in another', async (app) => {
  // Reads the field in front at each call, as the form is closed and opened again in between.
  const typed = () => inFront(app, 'messagetext').inputValue();
  await openTab(app, 'lead@sample.test', MenuSettingIDs.CommsHub, 'commhubtab');
  await press(app, 'New Post');
  await typeInto(inFront(app, 'messagetext'), 'Mind the step');

  await press(app, 'toolstab');
  await pressLogout(app);
  // The post is open in the other tab, and logging out from this one must still ask. Cancel leaves
  // both the session and the text.
  await app.sees('Unsaved Changes');
  await choose(app, 'Cancel');
  await press(app, 'commhubtab');
  expect(await typed()).toBe('Mind the step');

  await press(app, 'toolstab');
  await press(app, 'settingsbutton');
  await press(app, 'Advanced');
  await press(app, 'Reset Data');
  // This settles the unsaved post; the reset has a question of its own, which must be confirmed
  // separately.
  await choose(app, 'Discard Changes');
  await app.sees('Are you sure you want to reset data?');
  await app.screenshot('reset question');
  await press(app, /^reset data$/i);
  await hasAllData(app);
  await press(app, 'commhubtab');
  await press(app, 'New Post');
  // After the reset a new post starts empty, so the discarded text was not kept as a draft.
  expect(await typed()).toBe('');

  // The menu in which it stands is no open window.
  await press(app, 'toolstab');
  await pressLogout(app);
  await app.byID('username').waitFor();
});

appTest(
  'a switch of accounts takes the last work along, covers the app, and can be called off',
  async (app) => {
    await signIn(app, 'admin@sample.test');
    await choose(app, 'North Plant');
    await hasAllData(app);
    await press(app, 'toolstab');
    await press(app, 'Communication Hub');
    await press(app, 'New Post');
    await typeInto(inFront(app, 'messagetext'), 'Mind the step');
    await app.page.getByRole('button', { name: 'Save' }).click();
    await inFront(app, 'messagetext').waitFor({ state: 'hidden' });
    await app.page.goBack();
    // Holds up the token request for five seconds, long enough to see the cover and call the
    // switch off while it runs.
    app.server.faults.add({ kind: 'delay', path: 'token', milliseconds: 5000 });
    await press(app, 'Switch Account');
    await app.sees(/one moment, please/i);
    await app.screenshot('switching accounts');
    await choose(app, 'CANCEL');
    await press(app, 'Switch Account');
    await app.sees('Select Client');
    // The post was saved just before, so it must have been sent by the time another client can be
    // selected.
    expect(app.server.received.map(({ type }) => type)).toContain('create-message');
  },
);

appTest('what one person has chosen counts for nobody else', async (app) => {
  /** Not a number while the tab isn't in front. */
  const allOpen = async () => parseInt(await app.byID('All Open-count').innerText(), 10);
  const change = async (userName: string) => {
    await press(app, 'toolstab');
    await pressLogout(app);
    await signIn(app, userName);
    await hasAllData(app);
    await press(app, 'maintenancetab');
  };
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await press(app, 'maintenancetab');
  // Comparisons with NaN are false, so this goes on until the tab shows a real count. It also
  // makes sure there is something for the filter to reduce.
  await app.until(async () => (await allOpen()) > 0);
  const before = await allOpen();
  await press(app, 'All Open');
  await press(app, 'Workorder Filter Icon');
  await press(app, 'Show Overdue');
  await press(app, 'Close');
  await app.page.goBack();
  await app.until(async () => (await allOpen()) < before);
  const after = await allOpen();

  await change('lead@sample.test');
  // The lead must see the unfiltered count on the same device, and the first user gets the
  // filtered one back.
  await app.until(async () => (await allOpen()) === before);
  await change('tech@sample.test');
  await app.until(async () => (await allOpen()) === after);
});
