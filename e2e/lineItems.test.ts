/*
 * Follows line items from a job to the server and back: tickets, signed authorizations, crew hours
 * and part quantities. The two signing tests work offline and restart the app before connecting,
 * so they also check what the device has stored. The other two stay online, where approved hours
 * and changes by the office limit what an edit may do. Results are compared with the rows of the
 * server's company or through watchServer, not just with the screen.
 */
import { readFileSync } from 'node:fs';

import { appTest } from './appTest';
import { flawsOf } from './flaws';
import { watchServer } from './serverHolds';
import { hasAllData, signIn } from './signIn';
import { addLineItem, buyTape, lineItem, openJob, signTicket, turnToTicketSetup } from './steps/lineItems';
import { choose, inFront, press, sign, typeInto, typeOver, typeTime } from './steps/screen';

appTest(
  'a ticket that is signed without a connection reaches the server once, and comes back as a PDF',
  async (app) => {
    await signIn(app, 'tech@sample.test');
    await hasAllData(app);
    await app.goOffline();
    await openJob(app, '#12005');
    await press(app, 'Line Items Tab');
    await buyTape(app);
    await press(app, 'partstab');
    await app.sees('$ 12.50');

    await press(app, 'Floating Menu Button');
    await press(app, 'newticket');
    await press(app, 'On-site purchase Card');
    await press(app, 'V-belt "A" 1250 mm Card');
    await press(app, 'laborandequipmenttab');
    // nth counts from zero, so this takes the second technician line of the job.
    await lineItem(app, 'Technician').nth(1).click();
    await press(app, 'Pre-Work Authorization Card');
    await press(app, 'CREATE TICKET');

    // The hours are missing, and nothing goes on without them.
    await app.sees('Chloé');
    await press(app, 'NEXT');
    await app.sees('Cannot leave any quantity empty');
    expect(await flawsOf(app)).toEqual([]);
    await typeInto(inFront(app, 'Hour'), '22');

    // The hours have been typed but the ticket isn't finished. After the restart, Continue must
    // bring it back, and the 22 must turn up among the billed quantities.
    await app.crashInBackground();
    await app.killAndReopen();
    await openJob(app, '#12005');
    await press(app, 'Line Items Tab');
    await press(app, 'Floating Menu Button');
    await press(app, 'newticket');
    await press(app, 'Continue');
    await turnToTicketSetup(app);
    await press(app, 'Show Labor Breakdown Toggle Switch false');
    await signTicket(app, 'Smith/Jones');
    // Everything up to the signature happened offline, so the server must have seen nothing yet.
    expect(app.server.received).toEqual([]);

    await app.goOnline();
    const company = app.server.company('1001');
    // A function, so that each poll looks at the current rows. The printed name singles out this
    // ticket.
    const tickets = () =>
      company.rows('serviceTickets').filter((row) => row.signaturePrintedName === 'Smith/Jones');
    await app.until(() => tickets().length > 0);
    const billed = company
      .rows('assignments')
      .filter((row) => row.serviceTicketID === tickets()[0]!.serviceTicketID);
    // sort without a comparator orders numbers as text, so 22 stands before 3.
    expect(billed.map(({ quantity }) => quantity).sort()).toEqual([2, 22, 3]);
    // The rate of 12.5 marks the on-site purchase. Its receipt must have been uploaded as a file
    // under the same ID that the row refers to.
    const [receipt] = billed.find(({ rate }) => rate === 12.5)!.fileIDs as string[];
    expect(app.server.received).toContainEqual(expect.objectContaining({ kind: 'file', entityID: receipt }));

    await press(app, 'sharebutton');
    // The typed name contains a path. In the name of the download no slash may be left:
    // "../Smith/Jones.pdf" arrives as "__Smith_Jones.pdf".
    await typeOver(app.byID('FILE NAME'), '../Smith/Jones.pdf');
    await press(app, 'optionsButton');
    // SHARE comes to stand where OPTIONS was: a press at once would count as the second of a double tap.
    await press(app, 'outsideorganization');
    // Nobody has to wait for a page that takes long.
    app.server.faults.add({ kind: 'delay', path: 'Core/Pdfs', milliseconds: 20_000 });
    await press(app, 'ShareButton');
    await app.byID('downloading_share').waitFor();
    // The PDF is still held up by the delay, so this leaves a download that is under way. The
    // delay is cleared before the second try.
    await app.page.keyboard.press('Escape');
    await app.byID('downloading_share').waitFor({ state: 'detached' });
    app.server.faults.clear();
    // Starts listening before the press; a download that began earlier than the wait would be
    // missed.
    const download = app.page.waitForEvent('download');
    await press(app, 'ShareButton');
    expect((await download).suggestedFilename()).toBe('__Smith_Jones.pdf');
    expect(readFileSync(await (await download).path(), 'latin1')).toMatch(/^%PDF/);
    // Sharing, breaking off and sharing again must not have created the ticket a second time.
    expect(tickets()).toHaveLength(1);

    await press(app, 'cancelbutton');
    await app.sees(/^On Ticket: /);
  },
);

appTest(
  "a customer's go-ahead is signed without a connection, shown, and reaches the server",
  async (app) => {
    const server = watchServer(app, '1001');
    // Several authorizations can stand in the list, so a card is picked by the text on it.
    const authorization = (name: string) => app.byID('Pre-Work Authorization Card').filter({ hasText: name });
    const readTerms = async () => {
      await choose(app, 'VIEW TERMS & CONDITIONS');
      await app.sees('Objections are to be raised within 14 days');
      await app.page.keyboard.press('Escape');
      // The terms must be gone before the next step, or they would still lie over the screen
      // beneath.
      await app.page.getByText("T&C's").waitFor({ state: 'detached' });
    };
    await signIn(app, 'tech@sample.test');
    await hasAllData(app);
    await openJob(app, '#12005');
    await press(app, 'Line Items Tab');
    // This signature is on the server alone.
    await authorization("Ciarán O'Hara").click();
    await app.byID("Ciarán O'Hara-SignatureButton").waitFor();
    await readTerms();
    await app.page.goBack();

    await app.goOffline();
    await addLineItem(app, 'preworkauth');
    await typeInto(app.byID('Print Name'), 'Renée');
    // A name without a signature is not enough, so this save must be refused.
    await press(app, 'SAVE');
    await app.sees('Print name and signature is required.');
    await press(app, 'OK');
    await press(app, 'Start Tab');
    await press(app, 'OK');
    await app.sees('Select Time');
    // Midnight is where a 12-hour clock goes wrong most easily: it has to read 12:00 AM on the
    // card and T00:00 on the server, not noon.
    await typeTime(app, '1200AM');
    await readTerms();
    await sign(app, 'Print Name');
    await press(app, 'SAVE');
    await authorization('12:00 AM').getByText('Renée').waitFor();

    // The job is among those viewed last, and its new signature on the device.
    await app.killAndReopen();
    await press(app, 'jobstab');
    await app.byID('lastViewed').getByText('#12005').click();
    await press(app, 'Line Items Tab');
    await authorization('Renée').click();
    await app.byID('Renée-SignatureButton').waitFor();
    expect(await flawsOf(app)).toEqual([]);

    await app.goOnline();
    await server.holds({
      records: ['file', 'create-preworkauthorization'],
      newRows: { files: 1, preworkAuthorizations: 1 },
    });
    // The signature is a file of its own, and the authorization must point to the very file row
    // that came with it.
    expect(server.newRows('preworkAuthorizations')[0]).toMatchObject({
      signaturePrintedName: 'Renée',
      startOfService: expect.stringContaining('T00:00:'),
      signatureFileID: server.newRows('files')[0]!.fileID,
    });
  },
);

appTest("a crew's hours are edited from their line item, and approved ones stay", async (app) => {
  const server = watchServer(app, '1001');
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await press(app, 'toolstab');
  await choose(app, 'Dispatch');
  await press(app, '#12005');
  await press(app, 'Line Items Tab');
  await lineItem(app, 'Technician').last().click();
  await app.sees('(22 total hrs)');

  // This timer is approved already and must refuse the edit, while the next person's can be
  // changed.
  await choose(app, 'Ana-Lucía Ferreira');
  await app.sees('Unable to edit approved timer');
  await press(app, 'OK');
  await choose(app, "Chloé D'Amours");
  await press(app, 'End Time');
  // Moving the end time to 3:40 PM adds an hour, from 22 in total to 23.
  await typeTime(app, '0340PM');
  await press(app, 'Save');
  await app.sees('(23 total hrs)');

  await app.page.getByRole('button', { name: /^Technician/ }).click();
  await choose(app, 'Edit All');
  await choose(app, 'Select All');
  expect(await flawsOf(app)).toEqual([]);
  // The first save leaves the selection, and the second stores the edit. Waiting for the selection
  // to vanish keeps both presses from hitting the same button.
  await press(app, 'Save');
  await app.page.getByText('Deselect All').waitFor({ state: 'detached' });
  await press(app, 'Save');
  await app.sees('(24 total hrs)');

  // Nor can the plan be deleted that they were worked under.
  await app.page.goBack();
  // Each screen is awaited before the next step back, so that two quick steps don't run into each
  // other.
  await lineItem(app, 'Technician').last().waitFor();
  await app.page.goBack();
  await app.byID('Line Items Tab').waitFor();
  await press(app, 'Floating Menu Button');
  await press(app, 'editjob');
  await press(app, 'NEXT');
  await app.sees('Main work');
  await choose(app, 'Technician');
  await press(app, 'Delete');
  await app.sees('This will also delete all associated timers');
  await press(app, 'Delete');
  // Confirming the warning isn't enough: the technician has hours worked under this plan, so the
  // deletion itself must be turned down.
  await app.sees('has to stay in the plan');

  await app.killAndReopen();
  // The three timer updates must arrive even across a restart, and the refused deletion and edits
  // must leave no new rows.
  await server.holds({ records: ['update-timer', 'update-timer', 'update-timer'], newRows: {} });
});

appTest('half a part is billed, until the office says otherwise', async (app) => {
  const company = app.server.company('1001');
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await openJob(app, '#12005');
  await press(app, 'Line Items Tab');
  await press(app, 'partstab');
  await press(app, /^V-belt.*Card$/);
  // Typed without a leading zero, but it has to be stored as the number 0.5, which the filter
  // below compares strictly.
  await typeOver(inFront(app, 'Each'), '.5');
  // Leaves the field. No save button is pressed, so this is what has to make the quantity count.
  await app.page.keyboard.press('Tab');
  const belts = () => company.rows('assignments').filter(({ quantity }) => quantity === 0.5);
  await app.until(() => belts().length === 1);

  // The row's ID is read before the change; afterwards belts would no longer find it, as its
  // quantity is 10.
  company.change('assignments', belts()[0]!.assignmentID, { quantity: 10 });
  // A notice that comes while the app is in front brings the news along.
  await app.feed('push', { state: 'active', notification: { title: 'News' } });
  await app.until(async () => (await inFront(app, 'Each').inputValue()) === '10');
});
