import { readFileSync } from 'node:fs';

import { makePicture } from '@/devserver/picture';
import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';

/** Screens and windows below the one in front are still there. */
const inFront = (app: App, testID: string) => app.byID(testID).filter({ visible: true }).last();
const press = (app: App, testID: string) => inFront(app, testID).click();

async function add(app: App, kind: string): Promise<void> {
  await press(app, 'Floating Menu Button');
  await press(app, 'addlineitem');
  await press(app, kind);
}

async function buyTape(app: App): Promise<void> {
  await app.byID('Part Description').fill('Thread tape');
  await inFront(app, 'Quantity').fill('2');
  await app.byID('Cost').fill('12.5');
  await press(app, 'Attach Receipt');
  const chooser = app.page.waitForEvent('filechooser');
  await app.page.getByRole('menuitem').last().click();
  await (
    await chooser
  ).setFiles({ name: 'receipt.png', mimeType: 'image/png', buffer: makePicture('receipt') });
  await app.byID('Image View').waitFor();
  await press(app, 'Save');
}

async function sign(app: App): Promise<void> {
  await app.byID('Print Name').fill('Smith/Jones');
  await press(app, 'Print Name-SignatureButton');
  await app.byID('signature').hover({ position: { x: 20, y: 40 } });
  await app.page.mouse.down();
  await app.byID('signature').hover({ position: { x: 200, y: 100 } });
  await app.page.mouse.up();
  await press(app, 'signatureSave');
}

appTest(
  'a ticket that is signed without a connection reaches the server once, and comes back as a PDF',
  async (app) => {
    await signIn(app, 'tech@sample.test');
    await hasAllData(app);
    await app.goOffline();
    await press(app, 'jobstab');
    await press(app, 'Open Jobs');
    await press(app, '#12005');
    await app.page.getByText('Line Items').click();
    await app.byID('Line Item').first().waitFor();

    await add(app, 'onsitepurchase');
    await buyTape(app);
    await press(app, 'partstab');
    await app.sees('$ 12.50');

    await press(app, 'Floating Menu Button');
    await press(app, 'newticket');
    await press(app, 'On-site purchase Card');
    await press(app, 'V-belt "A" 1250 mm Card');
    await press(app, 'laborandequipmenttab');
    await app.byID('Line Item').filter({ hasText: 'Technician' }).nth(1).click();
    await press(app, 'Pre-Work Authorization Card');
    await press(app, 'CREATE TICKET');

    // The hours are missing, and nothing goes on without them.
    await app.sees('Chloé');
    await press(app, 'NEXT');
    await app.sees('Cannot leave any quantity empty');
    expect(await flawsOf(app)).toEqual([]);
    await inFront(app, 'Hour').fill('22');
    await app.until(async () => {
      if (await app.byID('Edit Labor').isVisible()) await press(app, 'NEXT');
      return app.byID('Edit Parts').isVisible();
    });
    await app.until(async () => {
      if (await app.byID('Edit Parts').isVisible()) await press(app, 'NEXT');
      return app.byID('Ticket Setup').isVisible();
    });
    await press(app, 'Show Labor Breakdown Toggle Switch false');
    await app.until(async () => {
      if (await app.byID('Ticket Setup').isVisible()) await press(app, 'Review and Sign');
      return app.byID('Submit').isVisible();
    });
    await sign(app);
    await press(app, 'Submit');
    await app.byID('Smith/Jones-SignatureButton').waitFor();
    expect(app.server.received).toEqual([]);

    await app.goOnline();
    const company = app.server.company('1001');
    const tickets = () =>
      company.rows('serviceTickets').filter((row) => row.signaturePrintedName === 'Smith/Jones');
    await app.until(() => tickets().length > 0);
    const billed = company
      .rows('assignments')
      .filter((row) => row.serviceTicketID === tickets()[0]!.serviceTicketID);
    expect(billed.map(({ quantity }) => quantity).sort()).toEqual([2, 22, 3]);
    const [receipt] = billed.find(({ rate }) => rate === 12.5)!.fileIDs as string[];
    expect(app.server.received).toContainEqual(expect.objectContaining({ kind: 'file', entityID: receipt }));

    await press(app, 'sharebutton');
    await app.byID('FILE NAME').fill('../Smith/Jones.pdf');
    await press(app, 'optionsButton');
    // SHARE comes to stand where OPTIONS was: a press at once would count as the second of a double tap.
    await press(app, 'outsideorganization');
    const download = app.page.waitForEvent('download');
    await press(app, 'ShareButton');
    expect((await download).suggestedFilename()).toBe('___Smith_Jones.pdf');
    expect(readFileSync(await (await download).path(), 'latin1')).toMatch(/^%PDF/);
    expect(tickets()).toHaveLength(1);

    await press(app, 'cancelbutton');
    await app.sees(/^On Ticket: /);
  },
);
