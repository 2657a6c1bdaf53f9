import { TrackEvent } from '@/app/constants/events';
import { SUPPORT_EMAIL } from '@/app/constants/support';
import { sendEmail } from '@/app/widgets/people/contact';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { userDatabaseName } from '@/KorvaneLib/Database/ShardDbClient';
import { trackFailure } from '@/platform/analytics';
import { damagedFiles } from '@/platform/database/damagedFiles';

/**
 * The person's data that were damaged and set aside are offered to be sent as well: a mail app takes no files from an
 * address. Those of others on this phone aren't.
 */
async function shareDamaged(): Promise<void> {
  const session = currentSession();
  if (!session) return;
  const damaged = (await damagedFiles()).filter(({ fileName }) =>
    fileName.includes(`-${userDatabaseName(session)}`),
  );
  if (damaged.length > 0) await KorvaneNative.share(JSON.stringify(damaged));
}

export async function mailSupport(subject: string, body: string): Promise<void> {
  // Android would open the share sheet over the letter, which nobody would find again.
  await shareDamaged().catch((failure: unknown) =>
    trackFailure(TrackEvent.ACTION_ERROR, 'mailSupport', failure),
  );
  await sendEmail(SUPPORT_EMAIL, subject, body);
}
