import { listByTable } from '@/devserver/catalogue';
import type { Phone } from '@/week/Phone';
import type { Week } from '@/week/Week';

/** What each phone had of the office's lists at the last look, and who had it in his hand. */
const held = new WeakMap<Phone, { person: string | undefined; rows: readonly [string, string][] }>();

async function findGone(phone: Phone, { office }: Week): Promise<string[]> {
  const { app, owner, statementsLeft } = phone;
  if (!phone.isRunning || !app.isInUse()) return [];
  // To look is no work of the app.
  phone.statementsLeft = Infinity;
  const person = app.whoIsIn();
  // Somebody may be leaving at this moment.
  const all = await app.readIDs().catch(() => null);
  const unsent = await app.readTable('POST').catch(() => []);
  const forms = await app.readTable('FormSubmission').catch(() => []);
  phone.statementsLeft = statementsLeft;
  const before = held.get(phone);
  if (!all || app.whoIsIn() !== person) return [];
  // Whoever takes back what he has just made loses nothing, though a colleague may have made the same.
  const own = new Set(unsent.map(({ entityID }) => String(entityID).toLowerCase()));
  const rows = all.filter(([, id]) => !own.has(id.toLowerCase()));
  held.set(phone, { person, rows });
  if (!before || before.person !== person) return [];
  const here = new Set(all.map(String));
  // A draft takes its answers along. The office has them until it hears of that.
  const deleted = forms
    .filter((form) => form.deleted)
    .map((form) => String(form.formSubmissionID).toLowerCase());
  return before.rows
    .filter((row) => !here.has(String(row)))
    .filter(([table, id]) => {
      const there = office.company.find(listByTable(table)!, id, person);
      return there && !there.deleted && !deleted.includes(String(there.formSubmissionID).toLowerCase());
    })
    .map(([table, id]) => `${owner}'s phone has lost ${table} ${id}`);
}

/** Whatever list it asks for, a phone keeps what it holds. */
export const holdsItsLists = async (week: Week): Promise<string[]> =>
  (await Promise.all(week.phones.map((phone) => findGone(phone, week)))).flat();
