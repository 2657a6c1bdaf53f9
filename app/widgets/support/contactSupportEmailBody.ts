/*
 * Builds the text of a support mail: a space for the description, details of the session and the
 * device, and then the changes that wait for upload. The parts are gathered one after another in
 * compose, and a failure in any of them replaces the whole text with an error line.
 */
import { _KorvaneCommon } from '@/KorvaneLib/bridges/KorvaneCommon';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { getPostBody } from '@/KorvaneLib/Database/postBody';
import type { CreationRecord } from '@/KorvaneLib/Database/Table';
import { keyValueStore } from '@/platform/keyValueStore';
import { getConnection } from '@/platform/reachability';
import { settings } from '@/platform/settings';

/** Characters. A phone doesn't open its mail app with much more, and the queue can be of any length. */
const LONGEST = 50_000;

async function unsentChanges(): Promise<string> {
  const { posts, patches } = await Database.getPostables();
  // One body that can't be built rejects the whole batch. Files are listed by id only.
  const created = await Promise.all(
    posts.map(async (row) =>
      row.entityType === 'File'
        ? `File: ${row.entityID}`
        : `${await getPostBody(row as unknown as CreationRecord)}\n\n`,
    ),
  );
  const changed = patches.map((row) => String(row.changes));
  return (
    (created.length > 0 ? `POSTs: \n\n${created.join()}` : '') +
    (changed.length > 0 ? `PATCHs: \n\n${changed.join('\n\n')}` : '')
  );
}

async function compose(): Promise<string> {
  // There may be no session; the labels then stay, with nothing after them.
  const session = currentSession();
  const connection = await getConnection();
  const groups: [label: string, value: unknown][][] = [
    [['InstallationID', await _KorvaneCommon.installationID()]],
    [
      ['UserID', session?.userID],
      ['ShardID', session?.shardID],
      ['Customer', session?.customerName],
      ['Email', session?.userName],
    ],
    [
      ['App Version', `${settings.VERSION_NAME}  (${settings.VERSION_CODE})`],
      ['DB Version', await keyValueStore.get('Pragma_Version')],
      ['Device Type', await KorvaneNative.getDeviceType()],
      ['Connectivity Type', connection.type],
      ['Connected To Internet', connection.isInternetReachable],
    ],
  ];
  // Only null and undefined become empty, so a connection that is down still reads "false".
  const known = groups.map((group) => group.map(([label, value]) => `${label}: ${value ?? ''}\n`).join(''));
  // The unsent changes come last, so the cut at LONGEST shortens them before it touches the
  // details above.
  return [
    `PLEASE DESCRIBE ISSUE HERE:${'\n'.repeat(13)}${known[0]}`,
    ...known.slice(1),
    await unsentChanges(),
  ].join('\n');
}

/** What support needs to know of this device, with all that waits for its upload. Never fails. */
export async function contactSupportEmailBody(): Promise<string> {
  try {
    // The await has to be inside the try, or a rejection of compose would pass by the catch.
    return (await compose()).slice(0, LONGEST);
  } catch (failure) {
    return `Error: ${messageOf(failure, 'the support mail')}`;
  }
}
