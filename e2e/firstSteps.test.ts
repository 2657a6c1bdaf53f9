/*
 * Walks through four first tasks as a new user would: working offline, completing a task that
 * demands a signature, scanning a code, and opening the maintenance charts. Each scenario signs in
 * and waits for the data to be complete before it does anything else, which the offline one
 * depends on. The results are read from the screen, and in the offline case also from what the
 * server received.
 */
import { appTest } from './appTest';
import { hasAllData, signIn } from './signIn';
import { pick } from './steps/forms';
import { choose, inFront, press, sign, typeCode, typeInto } from './steps/screen';
import { openTool } from './steps/tools';

// The README's examples of what to try first, word for word.

appTest('work without a signal', async (app) => {
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await app.goOffline();
  await press(app, 'timetab');
  await choose(app, /^add time$/i);
  await press(app, 'Save');
  await openTool(app, 'Forms');
  await choose(app, 'Workshop');
  await choose(app, 'Every kind of question');
  await pick(app, 'Which machine?', 'EX-101');
  await press(app, 'cancelbutton');
  await choose(app, 'Save Draft');

  await press(app, 'toolstab');
  // The saved time and the draft make at least two pending changes; the pattern allows up to nine.
  await app.sees(/^[2-9] Pending Changes$/);
  expect(app.server.received).toEqual([]);
  await app.goOnline();
  await app.sees('0 Pending Changes');
  const types = app.server.received.map(({ type }) => type);
  expect(types).toEqual(expect.arrayContaining(['create-timer', 'create-formsubmission']));
});

appTest('a signature demanded', async (app) => {
  await signIn(app, 'plant@sample.test');
  await hasAllData(app);
  await press(app, 'maintenancetab');
  await choose(app, 'All Open');
  await choose(app, '#5003');
  await choose(app, 'Replace air filter');
  await press(app, 'Status Tab');
  await choose(app, 'Done');
  await press(app, 'Asset Scan Tab');
  await typeCode(app, 'QR-PU-104');
  // Beside the field, on its name.
  await app.page.getByText('Actual Duration').last().tap();
  // The keys go to whatever has the focus, so the duration is filled in only if the tap on the
  // name has focused its field.
  await app.page.keyboard.type('20');
  await typeInto(inFront(app, 'Mileage'), '120');
  await sign(app, 'Confirmation Signature');
  await press(app, 'Complete');
  await app.sees(/were not checked out/);
});

appTest('a code to scan', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await openTool(app, 'Assets');
  await press(app, 'Scan Button');
  await typeCode(app, 'QR-TR-102');
  await app.sees(/TR-102/);
  await openTool(app, 'Dispatch');
  await app.sees(/^#12\d{3}$/);
});

appTest('preventive maintenance', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.page.setViewportSize({ width: 1000, height: 740 });
  // Reloading makes the app start afresh at the wider size.
  await app.page.reload();
  const entry = app.page.getByRole('button', { name: 'PM Charting' });
  await press(app, 'toolstab');
  // The entry's text includes its download icon, so a change in the text tells that the download
  // is over.
  const withDownloadIcon = await entry.innerText();
  await entry.click();
  await choose(app, /^yes$/i);
  await app.until(async () => (await entry.innerText()) !== withDownloadIcon);
  // A tap too soon after the first would count as a double one.
  await app.page.waitForTimeout(500);
  await openTool(app, 'PM Charting');
  await app.sees('Drive belt');
});
