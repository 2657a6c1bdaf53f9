import { companionsOf, isListName, lists, personalLists, type ListName } from './catalogue';

export type Row = Record<string, unknown>;

interface Entry {
  row: Row;
  /** Grows with every change in the company, so it serves as mark and as cursor. */
  revision: number;
}

interface Travelling {
  name: ListName;
  entry: Entry;
}

export interface Page {
  lists: Partial<Record<ListName, Row[]>>;
  /** The revision to go on from, or null when nothing is left. */
  next: number | null;
  /** Everything up to this revision has been handed out. */
  revision: number;
}

export type RowsByList = Partial<Record<ListName, Row[]>>;

/** Rows to start with. */
export interface CompanyRows {
  shared: RowsByList;
  /** By user. */
  personal: ReadonlyMap<string, RowsByList>;
  /** On the server alone, by the thing that brings them along when a device asks for it. */
  heldBack: ReadonlyMap<string, RowsByList>;
}

/**
 * The data of one tenant, in memory. The entries of a list stand in the order of their revisions, because a
 * changed row moves to the end of its map.
 */
export class Company {
  private readonly entries = new Map<string, Map<string, Entry>>();
  private readonly heldBack: Map<string, RowsByList>;
  private readonly kept = new Map<string, { revision: number; entries: Travelling[] }>();
  private revision = 0;
  private undo: (() => void)[] | null = null;
  /** Upload records that were applied, so that one sent again is confirmed and not applied twice. */
  readonly takenRecords = new Set<string>();
  /** When the newest creation of an entity was saved, by the installation that sent it: each has its own clock. */
  readonly creationTimes = new Map<string, number>();
  readonly files = new Map<string, Buffer>();

  constructor(
    readonly shardID: string,
    rows: CompanyRows,
  ) {
    this.putAll(rows.shared);
    for (const [userID, personal] of rows.personal) this.putAll(personal, userID);
    this.heldBack = new Map([...rows.heldBack].map(([id, held]) => [id.toLowerCase(), held]));
  }

  private putAll(rows: RowsByList, userID?: string): void {
    for (const [list, listRows] of Object.entries(rows)) {
      for (const row of listRows) this.put(list as ListName, row, userID);
    }
  }

  private entriesOf(list: ListName, userID?: string): Map<string, Entry> {
    const name = personalLists.has(list) && userID ? `${list}/${userID.toLowerCase()}` : list;
    let entries = this.entries.get(name);
    if (!entries) this.entries.set(name, (entries = new Map()));
    return entries;
  }

  /** The rows of a list as they stand, oldest change first. */
  rows(list: ListName, userID?: string): Row[] {
    return [...this.entriesOf(list, userID).values()].map((entry) => entry.row);
  }

  /** The rows of a list, with those that no device gets unasked. */
  allRows(list: ListName, userID?: string): Row[] {
    return [...this.rows(list, userID), ...[...this.heldBack.values()].flatMap((held) => held[list] ?? [])];
  }

  /** From now on a held-back thing, and what belongs to it, is part of the downloads. */
  release(id: string): void {
    const held = this.heldBack.get(id.toLowerCase());
    if (!held) return;
    this.heldBack.delete(id.toLowerCase());
    this.undo?.push(() => this.heldBack.set(id.toLowerCase(), held));
    this.putAll(held);
  }

  /** The row that somebody is about to change. Who changes a held-back one has it: it joins the others. */
  findToChange(list: ListName, id: string, userID: string): Row | undefined {
    const isIt = (row: Row) => String(row[lists[list].key]).toLowerCase() === id.toLowerCase();
    const [group] = [...this.heldBack].find(([, held]) => held[list]?.some(isIt)) ?? [];
    if (group) this.release(group);
    return this.find(list, id, userID);
  }

  find(list: ListName, id: unknown, userID?: string): Row | undefined {
    return this.entriesOf(list, userID).get(String(id).toLowerCase())?.row;
  }

  /** Adds a row, or replaces the one with its id. */
  put(list: ListName, row: Row, userID?: string): void {
    const id = row[lists[list].key];
    if (typeof id !== 'string' || !id) throw new Error(`A row of ${list} has no ${lists[list].key}.`);
    const entries = this.entriesOf(list, userID);
    const key = id.toLowerCase();
    const before = entries.get(key);
    this.undo?.push(() => {
      entries.delete(key);
      // Under a new revision, since a restored entry stands at the end of its map.
      if (before) entries.set(key, { row: before.row, revision: ++this.revision });
    });
    entries.delete(key);
    entries.set(key, { row, revision: ++this.revision });
  }

  /** Lays changes over a row; false when there is no such row. */
  change(list: ListName, id: unknown, changes: Row, userID?: string): boolean {
    const row = this.find(list, id, userID);
    if (!row) return false;
    this.put(list, { ...row, ...changes, [lists[list].key]: row[lists[list].key] }, userID);
    return true;
  }

  /** Runs work that may throw; then everything it changed is as before. */
  transaction(work: () => void): void {
    const undo: (() => void)[] = [];
    this.undo = undo;
    try {
      work();
    } catch (error) {
      for (const step of undo.reverse()) step();
      throw error;
    } finally {
      this.undo = null;
    }
  }

  /** The rows with these ids, of a list and of those that travel with it. */
  named(list: ListName, ids: readonly string[], userID: string): Page {
    const found: Page['lists'] = {};
    for (const name of [list, ...(companionsOf[list] ?? [])]) {
      const rows = ids.map((id) => this.find(name, id, userID)).filter((row) => row !== undefined);
      if (name === list || rows.length > 0) found[name] = rows;
    }
    return { lists: found, next: null, revision: 0 };
  }

  /** A list with those that travel with it, oldest change first. Kept, since a long list is asked for page by page. */
  private travelling(list: ListName, userID: string): Travelling[] {
    const key = `${list}/${userID}`;
    const kept = this.kept.get(key);
    if (kept?.revision === this.revision) return kept.entries;
    const entries = [list, ...(companionsOf[list] ?? [])].flatMap((name) =>
      Array.from(this.entriesOf(name, userID).values(), (entry) => ({ name, entry })),
    );
    entries.sort((one, other) => one.entry.revision - other.entry.revision);
    this.kept.set(key, { revision: this.revision, entries });
    return entries;
  }

  /** The next rows of a list, and of those that travel with it, that changed after a revision. */
  page(list: ListName, after: number, limit: number, userID: string): Page {
    const found = this.travelling(list, userID).filter(({ entry }) => entry.revision > after);
    const taken = found.slice(0, limit);
    const page: Page['lists'] = { [list]: [] };
    for (const { name, entry } of taken) (page[name] ??= []).push(entry.row);
    const last = taken.at(-1)?.entry.revision ?? after;
    const complete = taken.length === found.length;
    return { lists: page, next: complete ? null : last, revision: complete ? this.revision : last };
  }
}

/** Keys under which a creation carries its rows, where they differ from the list's name. */
const bodyKeys: Record<string, ListName> = {
  productUsages: 'productUsage',
  maintenanceMethodTypes: 'maintenanceMethods',
};

export const listOfBodyKey = (key: string): ListName | undefined =>
  bodyKeys[key] ?? (isListName(key) ? key : undefined);
