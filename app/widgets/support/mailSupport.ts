import { SUPPORT_EMAIL } from '@/app/constants/support';
import { sendEmail } from '@/app/widgets/people/contact';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { damagedFiles } from '@/platform/database/damagedFiles';

/** Data that were damaged and set aside are offered to be sent as well: a mail app takes no files from an address. */
export async function mailSupport(subject: string, body: string): Promise<void> {
  await sendEmail(SUPPORT_EMAIL, subject, body);
  const damaged = await damagedFiles();
  if (damaged.length > 0) await KorvaneNative.share(JSON.stringify(damaged));
}
