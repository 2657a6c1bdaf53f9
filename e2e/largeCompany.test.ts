/*
 * Loads a company of more than 100,000 rows and checks that the app still works with it. The
 * server's record of the transfer confirms that every list arrived without an error, and then
 * lists and searches are tried on entries far from the first rows. The company is scaled up by the
 * options at the end of the test.
 */
import { appTest } from './appTest';
import { hasAllData, signIn } from './signIn';
import { choose, inFront, press, typeInto } from './steps/screen';
import { openTool } from './steps/tools';

/**
 * Types the few fields of a confirmation that are read here; the cast below checks nothing at run
 * time.
 */
interface Confirmation {
  lists: { modelObjectName: string; count: number; errorCodeID: number }[];
}

appTest(
  'more than 100,000 rows come down, and their lists open and find what is far behind the first rows',
  async (app) => {
    await signIn(app, 'scale@sample.test');
    await hasAllData(app, 150_000);
    // The confirmation can come after the data is in, so it is awaited before the first one is
    // taken out.
    await app.until(() => app.server.transfers.confirmations.size > 0);
    const [confirmation] = app.server.transfers.confirmations.values();
    const { lists } = confirmation as Confirmation;
    expect(lists.filter((list) => list.errorCodeID !== 0)).toEqual([]);
    // Adds up the counts of all lists, as no single list has to be that long.
    expect(lists.reduce((sum, { count }) => sum + count, 0)).toBeGreaterThan(100_000);

    await app.byID('maintenancetab').click();
    await app.byID('All Open').click();
    await app.byID('list').getByRole('button').first().waitFor();

    await openTool(app, 'Certifications');
    await app.page.getByRole('tab', { name: 'Assets' }).click();
    await app.page.getByRole('button', { name: 'Filters', exact: true }).click();
    await press(app, 'Client Tab');
    // Typed in lower case and without the start of the name, yet it must find the full entry.
    await typeInto(inFront(app, 'searchbar'), 'harbour 2999');
    await choose(app, 'Port Ellis Harbour 2999');
    await press(app, 'Save');
    await press(app, 'Client Tab');
    await choose(app, 'Port Ellis Harbour 2999');
    await press(app, 'Save');
    await press(app, 'Done');

    await typeInto(inFront(app, 'searchbar'), 'TR-102');
    await press(app, /^TR-102 - /);

    // The server gives a thousand jobs unasked.
    await openTool(app, 'Inventory');
    await press(app, 'Check Out');
    await press(app, 'job');
    await typeInto(inFront(app, 'searchbar'), '13090');
    await app.byID('jobPicker').getByText('13090').click();
  },
  { scale: { earlierTimers: 0, earlierForms: 0, jobs: 1100 } },
  240_000,
);
