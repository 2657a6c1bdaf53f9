/*
 * Runs the message hub end to end: writing offline, following notifications, and searching. The
 * first test queues its work without a connection, checks the pending count, and compares what the
 * server received after going online. The other two plant rows in the server's company, one before
 * signing in and one afterwards, and then follow a notification to the reply it is about. Locators
 * go through shown, because screens further down the stack can hold elements with the same test
 * ID.
 */
import { randomUUID } from 'node:crypto';

import { notify } from '@/devserver/effects/hub';
import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';
import { postAboutAsset } from './steps/hub';
import { typeInto, typeOver } from './steps/screen';

/**
 * Leaves out hidden matches, so that a screen lying behind the front one doesn't make the locator
 * ambiguous.
 */
const shown = (app: App, testID: string) => app.byID(testID).filter({ visible: true });

appTest('a post with a mention, a reply and a like are made offline and reach the server', async (app) => {
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  await app.byID('toolstab').click();
  await app.goOffline();
  await app.byID('Communication Hub').click();
  await shown(app, 'post').first().waitFor();
  expect(await flawsOf(app)).toEqual([]);

  const post = await postAboutAsset(app);
  await post.getByTestId('like').click();
  await post.getByTestId('replies').click();
  await typeInto(shown(app, 'messagetext'), 'Done');
  await shown(app, 'Save').click();
  await shown(app, 'reply').getByText('Done').waitFor();
  expect(await flawsOf(app)).toEqual([]);
  await app.page.goBack();
  await shown(app, 'posts').waitFor();
  // Counts are read on the post after coming back from the replies, so the list must have taken up
  // a reply made offline. Deleting that reply has to bring the count from 1 down to 0 again.
  await post.getByText('1 Replies').waitFor();
  await post.getByText('1 Likes').waitFor();
  await post.getByTestId('replies').click();
  await shown(app, 'replymenu').click();
  await app.page.getByText('Delete', { exact: true }).click();
  await app.page.getByRole('button', { name: 'Delete', exact: true }).click();
  await app.page.goBack();
  await post.getByText('0 Replies').waitFor();
  await app.page.goBack();
  // Its author follows a post.
  await app.sees('5 Pending Changes');

  await app.goOnline();
  await app.sees('0 Pending Changes');
  const sent = (type: string) =>
    app.server.received.filter((message) => message.type === type).map(({ body }) => JSON.stringify(body));
  // Two reactions are expected though one like was pressed; the other belongs to following the
  // post.
  expect(sent('create-reaction')).toHaveLength(2);
  // The reply was deleted while offline, yet its creation is still expected here, after the post
  // it answers. The pattern for the post asks for the mention in its bracketed form and for a tag
  // value in the same body.
  expect(sent('create-message')).toEqual([
    expect.stringMatching(/Check A \[[\w-]+_150\]\[\S+\] today.*"tagValue":"A /),
    expect.stringContaining('Done'),
  ]);
});

appTest('a notification leads to its reply, and from the home screen to a job', async (app) => {
  const company = app.server.company('1001');
  const message = (text: string) =>
    company.rows('messages').find((row) => String(row.messageText).startsWith(text))!;
  const farDown = 'Handover 30:';
  // Keeps the reply's own messageID and hangs it under another post, one that stands far down the
  // list.
  company.put('messages', { ...message('On it'), parentMessageID: message(farDown).messageID });
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  // The tools have a bell, too, and stand in front until all tabs are known.
  await app.sees('Weekly Hours');
  await app.page.getByRole('button', { name: /^notificationbell/ }).click();
  await app.page.getByText('answered your post').click();
  await shown(app, 'targetreply').getByText('On it').waitFor();
  await app.page.goBack();
  // Going back must return to the place in the list, not to its top. A post at y = 300 passes; one
  // at y = 900, or one without a box, keeps the wait going.
  await app.until(async () => {
    const place = await shown(app, 'post').filter({ hasText: farDown }).boundingBox();
    return place !== null && place.y > 0 && place.y < 600;
  });
  await app.page.goBack();

  await shown(app, 'unreadnotification').getByText('put you on the crew').click();
  // The notification was pressed on the home screen, so the job has to open with the tools tab
  // selected.
  await app.byID('toolstab').and(app.page.locator('[aria-selected=true]')).waitFor();
  await app.sees('Pump overhaul');
  await app.until(() => app.server.received.some(({ type }) => type === 'update-hubNotification'));
});

appTest('a notification comes with its message, and no search finds the ids in that', async (app) => {
  await signIn(app, 'tech@sample.test');
  await hasAllData(app);
  const company = app.server.company('1001');
  const { userID } = company.rows('users').find(({ email }) => email === 'tech@sample.test')!;
  const reply = company.rows('messages').find(({ messageText }) => String(messageText).startsWith('On it'))!;
  const messageID = randomUUID();
  // Copies the existing reply under a new ID, so its parent and other columns stay valid. The app
  // has synced already and can't have this row yet; the push has to bring it along with the
  // notification.
  company.put('messages', { ...reply, messageID, messageText: 'Are you there?' });
  notify(company, String(userID), String(reply.createdByID), 'mention', messageID, 'asks for you');

  await app.feed('push', { state: 'opened', notification: { title: 'New post' } });
  await app.page.getByText('asks for you').waitFor();
  // Under the list, once all is there.
  await app.sees('Only showing last 30 days');
  await app.page.getByText('asks for you').click();
  await shown(app, 'targetreply').getByText('Are you there?').waitFor();
  await app.page.goBack();
  const searchFor = (text: string) => typeOver(shown(app, 'searchbar'), text);
  // These digits must match no post. The search for 101 afterwards does find one, which shows that
  // the empty result didn't come from a search that finds nothing at all.
  await searchFor('2630');
  await app.sees('No Results Returned');
  await searchFor('101');
  await shown(app, 'post').getByText('Can somebody look').waitFor();
});
