/*
 * Measures the first page of the hub in a database of 20,000 posts against one of 100, for the
 * whole company and for one asset. Both files are filled up front. Each round then opens the file
 * of its side, reads the page once untimed and times the second read, so that neither the switch
 * of files nor a cold cache counts.
 */
import { MessageTypes } from '@/app/constants/hub';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { compareMeasured, time } from './compare';

const [large, small] = ['benchHubLarge.db', 'benchHubSmall.db'];

/** Every post has a tag, every other one a reply. */
async function fill(dbFileName: string, count: number): Promise<void> {
  await databaseService.createDatabaseIfNotExists({ dbFileName });
  // 7919 is prime and divides neither count, so the ids come shuffled but without duplicates:
  // among 100 posts, index 1 gives `post 19` and index 2 `post 38`. The times rise by an hour with
  // the index, so the order of the ids says nothing about age.
  const posts = Array.from({ length: count }, (_, index) => ({
    messageID: `post ${(index * 7919) % count}`,
    messageTypeID: MessageTypes.POST.messageTypeID,
    messageText: `Handover ${index}: all machines are back in the yard.`,
    createdOn: new Date(Date.UTC(2020, 0, 1) + index * 3_600_000).toISOString(),
    deleted: 0,
  }));
  const replies = posts
    .filter((_, index) => index % 2 === 0)
    .map((post) => ({
      ...post,
      messageID: `reply to ${post.messageID}`,
      messageTypeID: MessageTypes.COMMENT.messageTypeID,
      parentMessageID: post.messageID,
    }));
  // A hundred of them, from all times, are about one pump.
  const tags = posts.map(({ messageID }, index) => ({
    messageTagID: messageID,
    messageID,
    entityID: index % (count / 100) === 0 ? 'pump' : `asset ${index % 500}`,
    entityTypeID: 150,
    tagValue: 'A 7',
    deleted: 0,
  }));
  await databaseService.mergeEntities({ tableName: 'Message', entities: [...posts, ...replies] });
  await databaseService.mergeEntities({ tableName: 'MessageTag', entities: tags });
}

beforeAll(async () => {
  await fill(large, 20_000);
  await fill(small, 100);
});

afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  for (const dbFileName of [large, small]) await databaseService.deleteDatabase({ dbFileName });
});

test.each([
  ['the company', null],
  ['an asset', 'pump'],
])('the first page of the hub of %s', async (whose, entityID) => {
  // Both files can fill the page for the pump: its tag falls on every 200th of 20,000 posts, and
  // on every one of 100.
  const read = async () =>
    expect(await tables.Message.getCommHubsMessages(150, entityID, 'me', null, 100, 0)).toHaveLength(100);
  const side = (dbFileName: string) => async () => {
    await databaseService.createDatabaseIfNotExists({ dbFileName });
    await read();
    return time(read);
  };
  await compareMeasured(`The first page of the hub of ${whose}, 20,000 posts against 100`, {
    ours: side(large),
    bare: side(small),
    goal: 1.5,
  });
});
