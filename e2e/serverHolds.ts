import { type ListName, lists } from '@/devserver/catalogue';
import type { Row } from '@/devserver/Company';
import type { ReceivedMessage } from '@/devserver/transfers';
import type { App } from './appTest';

type Kind = ReceivedMessage['kind'];

/** In the order in which one upload sends them. */
const kinds: readonly Kind[] = ['file', 'create', 'change'];

const nameOf = ({ type }: ReceivedMessage) => type ?? 'file';
const savedAt = ({ id, modDate }: ReceivedMessage) => parseInt(modDate ?? id, 10);

function kindOf(name: string): Kind {
  if (name === 'file') return 'file';
  return name.startsWith('update-') ? 'change' : 'create';
}

const byKind = (names: readonly string[]) =>
  Object.fromEntries(kinds.map((kind) => [kind, names.filter((name) => kindOf(name) === kind)]));

/** A change of a row that a later creation carries, as a ticket its line items, goes ahead of that creation. */
const isCarried = ({ kind, entityID }: ReceivedMessage, later: readonly ReceivedMessage[]) =>
  kind === 'change' &&
  later.some((one) => one.kind === 'create' && JSON.stringify(one.body).includes(entityID));

/**
 * A file may pass older creations and changes on its way, and a creation older changes. What was tried without a line
 * lets everything pass: that are files, which are tried first. Nothing else passes anything.
 */
const overtakings = (received: readonly ReceivedMessage[]) =>
  received.flatMap((early, place) => {
    const later = received.slice(place + 1);
    if (isCarried(early, later)) return [];
    return later
      .filter((late) => savedAt(late) < savedAt(early))
      .filter((late) => late.kind !== 'file' && kinds.indexOf(late.kind) <= kinds.indexOf(early.kind))
      .map((late) => `${nameOf(early)} came before the older ${nameOf(late)}`);
  });

interface Holdings {
  /** Every record in the order in which it was saved: its type, such as "update-task", or "file". */
  records: readonly string[];
  /** How many rows each list has gained, those that the server made itself included. No other list has gained any. */
  newRows: Partial<Record<ListName, number>>;
}

/** Notes what a company holds before somebody sets to work in it. */
export function watchServer(app: App, shardID: string) {
  const company = app.server.company(shardID);
  const names = Object.keys(lists) as ListName[];
  const idOf = (list: ListName, row: Row) => String(row[lists[list].key]).toLowerCase();
  const before = new Map(
    names.map((list) => [list, new Set(company.allRows(list).map((row) => idOf(list, row)))]),
  );
  const newRows = (list: ListName): Row[] =>
    company.rows(list).filter((row) => !before.get(list)!.has(idOf(list, row)));

  /** Goes to the tools and waits until the device has nothing left to send: then all is there, once and in order. */
  async function holds(expected: Holdings): Promise<void> {
    const { received } = app.server;
    // Of too few, the comparison below tells more than the wait.
    await app.until(() => received.length >= expected.records.length).catch(() => undefined);
    await app.byID('toolstab').click();
    await app.sees(/\b0 Pending Changes/);
    const saved = [...received].sort((one, other) => savedAt(one) - savedAt(other));
    expect(byKind(saved.map(nameOf))).toEqual(byKind(expected.records));
    expect(overtakings(received)).toEqual([]);

    const gains = names.map((list) => [list, newRows(list).length] as const);
    expect(Object.fromEntries(gains.filter(([, count]) => count > 0))).toEqual(expected.newRows);
    const files = received.filter(({ kind }) => kind === 'file');
    expect(files.filter(({ entityID }) => !company.files.get(entityID.toLowerCase())?.length)).toEqual([]);
  }

  return { company, newRows, holds };
}
