/*
 * Checks that changes made on the device reach the server once and survive a lost line, a killed
 * app or a refusal. The first test piles up three changes offline, sets faults for the sending and
 * restarts the app. The second has the server refuse a change, looks at what the user is told, and
 * lets it through in the end. What counts as arrived is read from `received`, and faults last over
 * several tries until they're cleared or used up.
 */
import { appTest } from './appTest';
import { hasAllData, pressLogout, signIn } from './signIn';
import { ignoreWorkOrder } from './steps/tasks';

appTest(
  'what was done without a connection reaches the server once, wherever the line breaks',
  async (app) => {
    const company = app.server.company('1001');
    const fileID = String(company.rows('files')[0]!.fileID);
    const assetID = String(company.rows('assets')[0]!.assetID);
    await signIn(app, 'lead@sample.test');
    await hasAllData(app);
    await app.goOffline();
    await ignoreWorkOrder(app);
    // Support has the device create an asset and a file anew, whose content is here.
    for (const [modelObject, id] of [
      ['assets', assetID],
      ['files', fileID],
    ]) {
      const Message = JSON.stringify({ debugCode: 'post', modelObject, id });
      // The message is a string of JSON within the data, so it's made into text before it's sent.
      await app.feed('push', { state: 'background', data: { NotificationType: '4', Message } });
    }
    await app.page.evaluate(async (name) => {
      let folder = await navigator.storage.getDirectory();
      // Written to the browser's private file system, as files/kept/<fileID>.png. The content is
      // only in place once the stream is closed.
      for (const part of ['files', 'kept']) folder = await folder.getDirectoryHandle(part, { create: true });
      const stream = await (await folder.getFileHandle(name, { create: true })).createWritable();
      await stream.write('pixels');
      await stream.close();
    }, `${fileID}.png`);

    await app.byID('toolstab').click();
    // The dialog is opened anew in each round to get a fresh count, and closed again so that the
    // next press isn't blocked. The three are the work order, the asset and the file.
    await app.until(async () => {
      await pressLogout(app);
      await app.byID('Cancel').waitFor();
      const isStored = await app.page.getByText('You have 3 pending changes').isVisible();
      await app.byID('Cancel').click();
      return isStored;
    });

    // The connection breaks in the middle of the answer to the content, and to the asset's creation.
    app.server.faults.add(
      { kind: 'half-answer', path: 'MobileAsync/Data/files' },
      { kind: 'half-answer', path: 'MobileAsync/Data/', method: 'POST', skip: 2 },
    );
    // Killed while still offline, so that what is sent later has to come from storage and not from
    // memory.
    await app.kill();
    await app.goOnline();
    await app.killAndReopen();
    // With the pauses that the app makes after each.
    while (app.server.received.length < 3) await app.page.waitForTimeout(50);
    // A change that was sent twice and taken twice would show as a further entry. Sorted, because
    // the order of arrival isn't under test.
    expect(app.server.received.map(({ entityType }) => entityType).sort()).toEqual([
      'Asset',
      'File',
      'WorkOrders',
    ]);
    expect(company.files.get(fileID.toLowerCase())?.toString()).toBe('pixels');
  },
);

appTest(
  'a refused change keeps nobody waiting, and "Sync Now" tries it again and says why it stays',
  async (app) => {
    await signIn(app, 'lead@sample.test');
    await hasAllData(app);
    // The server takes nothing from anybody.
    app.server.faults.add({ kind: 'status', status: 403, path: 'MobileAsync/Data/', times: 0 });
    await ignoreWorkOrder(app);
    await app.sees(/Error Code: 403/);
    await app.byID('Close').click();
    await app.byID('toolstab').click();
    await app.sees('1 Pending Changes');

    app.server.faults.clear();
    const message = 'The office has closed this work order.';
    // This refusal carries a text of its own, which the user has to see.
    app.server.faults.add({ kind: 'refuse', message, times: 0 });
    const downloads = () => app.server.requests.filter(({ path }) => path === 'Mobile/Data').length;
    const before = downloads();
    const syncNow = app.page.getByRole('button', { name: /^Sync Now/ });
    await syncNow.click();
    await app.sees('Save Error');
    await app.sees(message);
    await app.byID('Close').click();
    // A sync must still fetch new data although its upload was refused.
    await app.until(() => downloads() > before);

    app.server.faults.clear();
    await syncNow.click();
    await app.sees('0 Pending Changes');
    // The refused tries left nothing here, and the last one arrived once.
    expect(app.server.received).toHaveLength(1);
  },
);
