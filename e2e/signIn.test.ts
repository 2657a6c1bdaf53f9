/*
 * Covers the ways into the app: password, company page, choice of a tenant, acting as another
 * user, and the first download. Faults are added to the test server just before the step that they
 * should hit, so their place among the steps matters. Outcomes are read from the screen, from the
 * browser's localStorage or from the server's own records.
 */
import { type App, appTest } from './appTest';
import { hasAllData, signIn } from './signIn';
import { typeInto, typeOver } from './steps/screen';

appTest('a wrong password is told, and nothing is stored before the terms are accepted', async (app) => {
  await signIn(app, 'new@sample.test', 'wrong');
  await app.sees('Login failed. Invalid user or password');

  // Only the password is replaced, as the user name is still in its field after the refusal.
  await typeOver(app.byID('password'), 'sample');
  await app.byID('loginButton').click();
  // Starts to listen before the click; a page that opened earlier than that would be missed. The
  // await follows once the click is done.
  const terms = app.context.waitForEvent('page');
  await app.byID('viewtermsofservice').click();
  await (await terms).getByRole('heading', { name: 'Terms of Service' }).waitFor();
  await app.byID('cancel').click();
  await app.killAndReopen();
  // Signing in again needs the field for the user name, so this also fails if the reopened app had
  // let the user in.
  await signIn(app, 'new@sample.test');
  await app.byID('agree').click();
  await app.sees('Syncing Changes');
  expect(app.server.accounts.byName('new@sample.test')?.terms).toBe('Accepted');
});

appTest('somebody signs in on a page of the company', async (app) => {
  // Without the answer the app would ask for a password, and there is none.
  app.server.faults.add({ kind: 'drop-before', path: 'SSOCheck' });
  const opened = app.context.waitForEvent('page');
  // Done by hand, because signIn would go on to the app's own password field, while here the
  // password belongs on the page that opens.
  await typeInto(app.byID('username'), 'sso@sample.test');
  await app.page.keyboard.press('Enter');
  const page = await opened;
  await typeInto(page.getByLabel('Password'), 'sample');
  await page.getByLabel('Password').press('Enter');
  await app.sees('Syncing Changes');
});

appTest('a tenant is found and entered, although the line is weak', async (app) => {
  app.server.faults.add({ kind: 'delay', path: 'token', milliseconds: 2000 });
  await signIn(app, 'admin@sample.test');
  // Who loses patience is still signed in.
  await app.page.getByText('Reset Password').click();
  await app.sees('Password Reset Email Sent');
  await app.byID('OK').click();
  await typeInto(app.byID('searchbar'), 'north');
  // The search has worked once a tenant that doesn't match "north" is gone.
  await app.byID("Côté & Sons' Depot").waitFor({ state: 'detached' });
  // A gateway's refusal decides nothing.
  app.server.faults.add({ kind: 'status', status: 400, path: 'token' });
  await app.byID('North Plant').click();
  await app.sees('The server is not available right now');
  await app.byID('OK').click();
  app.server.faults.add({ kind: 'drop-after', path: 'token' });
  await app.byID('North Plant').click();
  await app.sees('Syncing Changes');
  // The choice must have been stored as the tenant's ID, not just shown.
  expect(await app.page.evaluate(() => localStorage.getItem('shardID'))).toBe('1002');
});

/** From the list of tenants. */
async function actAs(app: App, email: string): Promise<void> {
  await app.byID('headerrighticon').click();
  await app.page.getByRole('menuitem', { name: 'Impersonate User' }).click();
  // Waits until the field has the focus, as the Enter below goes to whatever holds it.
  await typeInto(app.byID('User Email').and(app.page.locator(':focus')), email);
  await app.page.keyboard.press('Enter');
}

appTest('an administrator acts as another user', async (app) => {
  // The answer about the rights alone is lost: it is asked for again.
  app.server.faults.add({ kind: 'status', status: 503, path: 'GetAdminStatuses' });
  await signIn(app, 'admin@sample.test');
  await actAs(app, 'nobody@sample.test');
  await app.sees('Invalid Login');
  await app.byID('OK').click();
  // The refusal leaves the administrator on the list, so the next attempt can start from there.
  await actAs(app, 'tech@sample.test');
  await app.sees('Syncing Changes');
  expect(await app.page.evaluate(() => localStorage.getItem('user'))).toBe('tech@sample.test');
});

appTest('the list of tenants is that of whoever is signed in', async (app) => {
  // With two tenants this user gets a list to choose from, whereas in the test above the download
  // starts right away.
  app.server.accounts.byName('tech@sample.test')!.shardIDs = ['1001', '1008'];
  await signIn(app, 'admin@sample.test');
  await app.sees('North Plant');
  await actAs(app, 'tech@sample.test');
  await app.byID('North Plant').waitFor({ state: 'detached' });
  await app.sees('Empty company');
  await app.byID('logoutbutton').click();
  // Logging out ends only the acting: the administrator's list is back without another sign-in.
  await app.sees('North Plant');
});

appTest('the first download goes on by itself, wherever the connection breaks', async (app) => {
  const company = app.server.company('1001');
  // Enough rows that the states don't fit on one page, which the fault on the second page relies
  // on.
  for (let number = 0; number < 2700; number += 1) {
    company.put('states', { stateID: `state-${number}`, name: `State ${number}` });
  }
  app.server.faults.add(
    { kind: 'drop-after', path: 'token' },
    // The second page.
    { kind: 'half-answer', path: 'Mobile/Data/states', skip: 1 },
    // Long enough for a busy machine to cut the line before the end.
    { kind: 'delay', path: 'Mobile/Data/jobs', milliseconds: 6000 },
    { kind: 'drop-after', path: 'Mobile/Confirm' },
  );
  await signIn(app, 'tech@sample.test');
  // The fourth category is that of the states.
  await app.byID('check-circle').nth(3).waitFor();
  await app.goOffline();
  await app.sees('Internet Disconnected');
  await app.goOnline();
  await app.page.getByText('Internet Disconnected').waitFor({ state: 'detached' });
  await hasAllData(app);
  const requests = (path: string) => app.server.requests.filter((request) => request.path === path);
  // Once the first page is stored, the download goes on behind it. It may ask for changes afterwards.
  const pages = requests('Mobile/Data/states')
    .filter(({ query }) => !query.since)
    .map(({ query }) => (query.after ? 'second' : 'first'));
  // From the first "second" onwards no "first" may follow: first, second, second passes, but
  // first, second, first fails. Without any second page indexOf gives -1, the slice keeps just the
  // last entry, a "first", and the test fails too.
  expect(pages.slice(pages.indexOf('second'))).not.toContain('first');
  while (requests('Mobile/Confirm').length < 2) await app.page.waitForTimeout(50);
  // The download is confirmed at least twice, yet the server must hold that as one confirmation.
  expect(app.server.transfers.confirmations.size).toBe(1);
});
