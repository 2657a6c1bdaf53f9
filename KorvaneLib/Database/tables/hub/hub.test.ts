/*
 * Runs the hub's tables against a real database that is created before each test and deleted after
 * it, so no rows carry over. The tests write through the tables and then look at two results: what
 * the lists read back, and what waits to be sent, which `sent` parses from the queued posts and
 * patches. The list and filter tests share the rows of `fillHub`; the others write their own. The
 * user `me` is there in every test.
 */
import dayjs from 'dayjs';

import { MessageTypes } from '@/app/constants/hub';
import { ReactionIDs } from '@/app/constants/seededIDs';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import type { HubFilter } from './messageViewQuery';

const { Message, MessageTag, ReactionsTable, HubNotification } = tables;
const POST = MessageTypes.POST.messageTypeID;
const COMMENT = MessageTypes.COMMENT.messageTypeID;
/**
 * The same number ends the ids in mentions such as `[pump_150]`, so a tag made here and a mention
 * in a text point to the same entity.
 */
const ASSET = 150;

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'hub.db' });
  await tables.User.saveData([{ userID: 'me', firstName: 'Zoë', lastName: "O'Neil" }]);
});
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'hub.db' });
});

/**
 * Posts come first and patches after them, whatever the order of writing, so tests that mix both
 * count by type. Reading leaves the queue as it is: a test may call this twice.
 */
async function sent() {
  const { posts, patches } = await databaseService.getPostables();
  return [
    ...posts.map((post) => JSON.parse(String(post.postBody))),
    ...patches.map((patch) => JSON.parse(String(patch.changes)).patch),
  ];
}

const assetTag = () => MessageTag.getNewRecordInitialized('me', null, ASSET, 'pump', 'A 7');
/**
 * Null stands for the hub of all, and then the entity type is null too. The texts come newest
 * first, and an event without a text gives null.
 */
const inHub = async (entityID: string | null, userID = 'me') =>
  (await Message.getCommHubsMessages(entityID ? ASSET : null, entityID, userID, null, 10, 0)).map(
    (row) => row.messageText,
  );

test('a new message takes its tags along, and its author follows it', async () => {
  const text = 'Look at A [pump_150][7], @[me_2630][Zoë]!';
  const post = await Message.createMessageAndTags('me', text, POST, ASSET, 'pump', null, [await assetTag()]);
  // The tag passed in and the mention of the same pump stay two tags, so `A 7` is listed twice.
  // With the mention of Zoë that makes three.
  expect(post).toMatchObject({ tagList: ['A 7', 'A 7', '@Zoë'], autoSubscribed: false, isSubscribed: true });
  // The whole array is compared, so this also shows that the tags travel inside the message and
  // not as posts of their own.
  expect(await sent()).toEqual([
    {
      id: post.messageID,
      type: 'create-message',
      createdOn: expect.any(String),
      messages: [expect.objectContaining({ messageText: text, createdByID: 'me', isSystem: false })],
      messageTags: expect.arrayContaining([
        expect.objectContaining({ entityID: 'me', entityTypeID: 2630, deleted: false }),
      ]),
    },
    expect.objectContaining({ type: 'create-reaction' }),
  ]);
  // `arrayContaining` accepts further elements, so the number of tags needs its own check.
  expect((await sent())[0].messageTags).toHaveLength(3);
  expect(await inHub('pump')).toEqual([text]);

  // Here the author replies to `other`, and the subscription is looked up on that post, not on the
  // reply.
  const reply = await Message.createMessageAndTags('me', '@[ME_2630][I] do', COMMENT, null, null, 'other');
  expect(reply.autoSubscribed).toBe(true);
  expect(await ReactionsTable.db.getItem(ReactionsTable, 'messageID', 'other')).not.toBeNull();
});

test('an edited message gets new mentions and stays in the hub in which it was written', async () => {
  const text = 'A [pump_150][7] and A [hose_150][8]';
  const { messageID } = await Message.createMessageAndTags('me', text, POST, ASSET, 'pump', null, [
    await assetTag(),
  ]);
  // The new text names neither pump nor hose. The pump's hub keeps the message through the tag
  // passed in at creation, while the hose was tagged by its mention alone.
  const edited = await Message.editMessage({ messageID: messageID! }, '@[me_2630][Zoë] will');
  expect(edited.tagList).toEqual(['A 7', '@Zoë']);
  expect(await inHub('pump')).toEqual(['@[me_2630][Zoë] will']);
  expect(await inHub('hose')).toEqual([]);
  const types = (await sent()).map(({ type }) => type);
  // Three tags existed: the pump's from creation, and one mention each of pump and hose. The edit
  // creates one for Zoë and withdraws the two mentions, hence one create and two updates.
  expect(types.filter((type) => type === 'create-messageTag')).toHaveLength(1);
  expect(types.filter((type) => type === 'update-messageTag')).toHaveLength(2);

  await Message.deleteMessage(messageID!);
  expect(await inHub('pump')).toEqual([]);
});

test('a tag that a message had before its text stays when the text no longer names its entity', async () => {
  const task = await MessageTag.getNewRecordInitialized('me', null, 2410, 'task', 'T 1');
  const text = 'A [pump_150][7 - Pump] leaks';
  const { messageID } = await Message.createMessageAndTags('me', text, POST, 2410, 'task', null, [
    await assetTag(),
    task,
  ]);
  // The mention's tag goes with the first edit, comes back with the second and goes again with the
  // third.
  for (const edit of ['It leaks', text, 'Mended']) {
    const { tagList } = await Message.editMessage({ messageID: messageID! }, edit);
    // The mention reads `A 7 - Pump` and the tag passed in `A 7`, so the two can be told apart
    // although both are for the pump. Sorting makes the order of the tags irrelevant.
    expect(tagList.sort()).toEqual(['A 7', ...(edit === text ? ['A 7 - Pump'] : []), 'T 1']);
  }
  expect(await inHub('pump')).toEqual(['Mended']);
});

/** Three posts, the first with replies, and two events of the server. */
async function fillHub() {
  const message = (messageID: string, messageText: string | null, hour: string, more: object = {}) => ({
    messageID,
    messageText,
    messageTypeID: POST,
    createdOn: `2024-05-02T${hour}`,
    createdByID: 'me',
    ...more,
  });
  // Spread after the defaults, this replaces the post type, so both events depend on the user's
  // settings in the hub of all.
  const event = { messageTypeID: 'event', entityTypeID: ASSET };
  // `old` is written at 09:00 with an offset of two hours, which is 07:00 UTC and the earliest of
  // the three posts. Compared as plain text it would count as the latest of them, so the expected
  // order needs real times.
  await Message.saveData([
    message('old', 'Old "leak" 100%', '09:00:00+02:00'),
    message('new', 'New École', '08:00:00+00:00', { createdByID: 'gone' }),
    message('newest', 'Last', '09:00:00+00:00'),
    message('reply', 'Fixed it', '10:00:00+00:00', { parentMessageID: 'old' }),
    message('withdrawn', 'Never mind', '11:00:00+00:00', { parentMessageID: 'old', deleted: 1 }),
    message('followed', null, '12:00:00+00:00', { ...event, entityID: 'pump' }),
    message('ignored', null, '12:00:00+00:00', { ...event, entityID: 'hose' }),
  ]);
  await tables.UserEntityMessageSettingsTable.saveData([
    {
      userEntityMessageSettingID: '1',
      userID: 'me',
      entityID: 'pump',
      entityTypeID: ASSET,
      messageTypeID: 'event',
    },
  ]);
  // The hose is tagged on a reply, on a post whose tag is deleted, and on the event nobody
  // follows. Each is a different case for the hose's hub and for the filters.
  await MessageTag.saveData([
    { messageTagID: '1', messageID: 'old', entityID: 'pump', entityTypeID: ASSET, tagValue: 'A 7' },
    { messageTagID: '2', messageID: 'reply', entityID: 'hose', entityTypeID: ASSET, tagValue: 'A 8' },
    {
      messageTagID: '3',
      messageID: 'new',
      entityID: 'hose',
      entityTypeID: ASSET,
      tagValue: 'A 8',
      deleted: 1,
    },
    { messageTagID: '4', messageID: 'ignored', entityID: 'hose', entityTypeID: ASSET, tagValue: 'A 8' },
  ]);
  // The second like was written by `me` for `you`: it adds to the count but is not a like of `me`.
  await ReactionsTable.saveData([
    { reactionID: '1', messageID: 'old', reactionTypeID: ReactionIDs.Like, updatedByID: 'me' },
    {
      reactionID: '2',
      messageID: 'old',
      reactionTypeID: ReactionIDs.Like,
      forUserID: 'you',
      updatedByID: 'me',
    },
    { reactionID: '3', messageID: 'new', reactionTypeID: ReactionIDs.Bookmark, updatedByID: 'me' },
  ]);
}

test('the hub of all lists posts and the events that the user follows, with what belongs to each', async () => {
  await fillHub();
  const rows = await Message.getCommHubsMessages(null, null, 'me', null, 10, 0);
  expect(rows.map((row) => row.messageID)).toEqual(['followed', 'newest', 'new', 'old']);
  // The withdrawn reply is neither counted nor quoted. `tagList` joins the post's own tag with
  // that of its live reply.
  expect(rows[3]).toMatchObject({
    createdBy: "Zoë O'Neil",
    likeCount: 2,
    isLiked: 1,
    isBookmarked: 0,
    replyCount: 1,
    replyMsg: 'Fixed it',
    tagIDs: 'pump',
    childTagIDs: 'hose',
    tagList: ['A 7', 'A 8'],
  });
  // No user row exists for `gone`, and the post's one tag is deleted, so author and tags are null;
  // the reply text falls back to an empty string.
  expect(rows[2]).toMatchObject({ createdBy: null, isBookmarked: 1, tags: null, tagList: [], replyMsg: '' });
  // The one row is the event that isn't followed, with its null text: an entity's hub goes by tags
  // and doesn't ask the settings. The tagged reply stays out, since it isn't a post.
  expect(await inHub('hose')).toEqual([null]);
  const replies = await Message.getCommHubsMessages(null, null, 'me', 'old', 10, 0);
  expect(replies.map((row) => row.messageID)).toEqual(['reply']);

  // The last two arguments are page size and page number, counted from 0. Page 1 skips two rows;
  // skipping one would give `newest` and `new`.
  const second = await Message.getCommHubsMessages(null, null, 'me', null, 2, 1);
  expect(second.map((row) => row.messageID)).toEqual(['new', 'old']);
  // A reply is found on the page of its post: `old` has index 3 in the list, and with two to a
  // page that is page 1.
  expect(await Message.getComHubMessagePage('reply', 2)).toEqual({ pageNumber: 1, parentMessageID: 'old' });
  expect(await Message.getComHubMessagePage('withdrawn', 2)).toBeNull();
});

test('a search and the filters look at replies too', async () => {
  await fillHub();
  const found = async (searchText: string | null, filter: HubFilter = {}) =>
    (await Message.getFilteredCommHubsMessages(null, null, 'me', null, 10, 0, filter, searchText)).map(
      (row) => row.messageID,
    );
  // Each word may be found in a different message of the thread: the quoted one is in the post,
  // `fixed` in the reply. Case and extra spaces don't matter.
  expect(await found(' "LEAK"  fixed a ')).toEqual(['old']);
  // `never` occurs in the deleted reply alone, which a search passes over.
  expect(await found('leak never')).toEqual([]);
  expect(await found('École')).toEqual(['new']);
  // Assets and jobs are put into one list, so one match is enough although no job fits. The tag
  // that matches is on the reply.
  expect(await found(null, { assets: [{ id: 'HOSE' }], jobs: [{ id: 'none' }] })).toEqual(['old']);
  // Text and filter must both hold: `Last` has no tag for the hose.
  expect(await found('last', { assets: [{ id: 'hose' }] })).toEqual([]);
  expect(await found(null, { users: [{ id: 'gone' }], bookmarked: true })).toEqual(['new']);
});

test('a search sees a message as people do, without the ids of what it mentions', async () => {
  const text = 'Unit 7: A [15ab_150][P-150], then @[7abc_2630][Ann Lee] and WO [15ab_2720][88]';
  await Message.saveData([{ messageID: 'm', messageText: text, messageTypeID: POST }]);
  const finds = async (searchText: string) =>
    (await Message.getFilteredCommHubsMessages(null, null, 'me', null, 10, 0, null, searchText)).length > 0;
  // The word is compared along with the result, so that a failure names it.
  for (const word of ['7', '150', 'P-150', '88', 'a', 'lee', 'unit'])
    expect([word, await finds(word)]).toEqual([word, true]);
  // These occur in the ids alone. They consist of hex digits, which is what makes the search look
  // again at the text with the ids cut away.
  for (const word of ['15ab', '2630', '27', 'abc']) expect([word, await finds(word)]).toEqual([word, false]);
});

test('a reaction taken back and given again is two rows', async () => {
  const like = (deleted: boolean) => ReactionsTable.postReaction('m', ReactionIDs.Like, 'me', deleted);
  // The calls start together, so the result depends on each seeing what the one before has
  // written: a row, the same row deleted, then a second row.
  await Promise.all([like(false), like(true), like(false)]);
  const rows = await ReactionsTable.db.getFilteredData({ table: ReactionsTable });
  expect(rows.map((row) => row.deleted).sort()).toEqual([0, 1]);
});

test('notifications of the last 30 days are listed, counted and marked read', async () => {
  // `day(30)` is worked out shortly before the query runs, so a limit of exactly 30 days before
  // the query could miss it.
  const day = (days: number) => dayjs().subtract(days, 'day').toISOString();
  await HubNotification.saveData([
    { hubNotificationID: 'today', isRead: 0, createdOn: day(0) },
    { hubNotificationID: 'last', isRead: 0, createdOn: day(30) },
    { hubNotificationID: 'read', isRead: 1, createdOn: day(1) },
    { hubNotificationID: 'too old', isRead: 0, createdOn: day(31) },
    { hubNotificationID: 'taken back', isRead: 0, createdOn: day(0), deleted: 1 },
  ]);
  const rows = await HubNotification.getNotifications();
  expect(rows.map((row) => row.hubNotificationID)).toEqual(['today', 'read', 'last']);
  expect(await HubNotification.getUnreadNotificationCount()).toEqual({ notificationCount: 2 });
  await HubNotification.markAllNotificationsRead();
  expect(await HubNotification.getUnreadNotificationCount()).toEqual({ notificationCount: 0 });
  // What was read already, is too old or was deleted gets no patch.
  expect((await sent()).map(({ id, changes }) => [id, changes])).toEqual([
    ['today', { isRead: true }],
    ['last', { isRead: true }],
  ]);
});
