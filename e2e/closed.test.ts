/*
 * Covers two cases of records that are already settled. In the first, a purchase is put on a
 * service ticket at the server while its editor is open, and saving must be refused without losing
 * what was typed. In the second, a submitted form is reached from an asset and opens on its own
 * screen.
 */
import { appTest } from './appTest';
import { hasAllData, signIn } from './signIn';
import { buyTape, openJob } from './steps/lineItems';
import { choose, inFront, press, typeOver } from './steps/screen';
import { openTool } from './steps/tools';

appTest(
  'a purchase that was billed while its editor was open stays as the customer signed it',
  async (app) => {
    const company = app.server.company('1001');
    const tape = () =>
      company.rows('assignments').find(({ specialInstructions }) => specialInstructions === 'Thread tape');
    await signIn(app, 'tech@sample.test');
    await hasAllData(app);
    await openJob(app, '#12005');
    await press(app, 'Line Items Tab');
    await buyTape(app);
    await press(app, 'partstab');
    await press(app, 'On-site purchase Card');
    // The purchase must have reached the server before it can be changed there, as the change
    // needs its assignmentID.
    await app.until(() => Boolean(tape()));
    await choose(app, /^On-site purchase/);
    await typeOver(inFront(app, 'Quantity'), '20');

    const { serviceTicketID } = company.rows('serviceTickets')[0]!;
    company.change('assignments', tape()!.assignmentID, { serviceTicketID });
    // A notice that comes while the app is in front brings the news along.
    await app.feed('push', { state: 'active', notification: { title: 'New ticket' } });
    // Being in the page is enough here: the text need not be visible, since the editor is still
    // open.
    await app.page.locator('text=Ticket : ').waitFor({ state: 'attached' });
    await press(app, 'Save');
    await app.sees('This was put on a service ticket in the meantime. Your change was not saved.');
    await press(app, 'OK');
    // Both sides are checked after the refusal: the editor still shows the typed 20, and the
    // server still holds 2.
    expect(await inFront(app, 'Quantity').inputValue()).toBe('20');
    expect(tape()).toMatchObject({ quantity: 2 });
  },
);

appTest('a submitted form that is picked for an asset opens to be read', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await openTool(app, 'Assets');
  await choose(app, /^CP-103/);
  await press(app, /Inspections/);
  await choose(app, 'Choose Recent');
  await press(app, 'submissiontab');
  await app.sees('Submitted By');
  await choose(app, 'Every kind of question');
  await app.byID('formsubmissionscreen').waitFor();
});
