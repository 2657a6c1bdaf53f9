import type { Phone } from '@/week/Phone';
import type { Entry, Week } from '@/week/Week';

async function findMissing(phone: Phone, entries: readonly Entry[]): Promise<string[]> {
  const { app, statementsLeft } = phone;
  if (!phone.isRunning || !app.isInUse()) return [];
  const person = app.whoIsIn();
  const missing: string[] = [];
  // To look is no work of the app.
  phone.statementsLeft = Infinity;
  for (const entry of entries) {
    if (!entry.isStored || entry.who !== phone.owner || entry.person !== person) continue;
    // The answers of a deleted draft leave the phone.
    if (entry.tableName === 'FormItem') continue;
    // Somebody may be leaving at this moment.
    const isHere = await app.hasRow(entry.tableName, entry.id).catch(() => true);
    if (!isHere) missing.push(`${phone.owner}'s phone lacks ${entry.tableName} ${entry.id}`);
  }
  phone.statementsLeft = statementsLeft;
  return missing;
}

/** What a renewal of all data throws away comes back with the next download, and so the evening wouldn't see it. */
export const staysOnPhone = async ({ phones, entries }: Week): Promise<string[]> =>
  (await Promise.all(phones.map((phone) => findMissing(phone, entries)))).flat();
