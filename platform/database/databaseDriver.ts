import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Database, type Statement } from 'node-sqlite3-wasm';

import { SETTINGS, type Connection, type Driver } from './Connection';
import type { StoredRow } from './contract';
import { KeptStatements } from './KeptStatements';

const PREFIX = 'korvane-sqlite-';

/**
 * The engine under Node, for unit tests and measurements: real files in a temporary folder. The phone and the
 * browser have files of their own beside this one, which their bundler prefers.
 */
export const place: { folder?: string } = {};

function isRunning(processID: number): boolean {
  try {
    return process.kill(processID, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM';
  }
}

/** Named after its process: a test runner ends without a word, so the next run clears away what is left. */
function makeFolder(): string {
  for (const name of readdirSync(tmpdir())) {
    if (!name.startsWith(PREFIX) || isRunning(parseInt(name.slice(PREFIX.length), 10))) continue;
    rmSync(join(tmpdir(), name), { force: true, recursive: true });
  }
  return mkdtempSync(join(tmpdir(), `${PREFIX}${process.pid}-`));
}

function pathOf(fileName: string): string {
  place.folder ??= makeFolder();
  return join(place.folder, fileName);
}

export const driver: Driver = {
  async open(fileName) {
    const database = new Database(pathOf(fileName));
    // Nobody misses these files after a power failure.
    database.exec(`PRAGMA locking_mode = exclusive; PRAGMA synchronous = off; ${SETTINGS}`);
    return connect(database);
  },
  async find(fileName) {
    if (!existsSync(pathOf(fileName))) return null;
    const content = readFileSync(pathOf(fileName));
    return { address: `data:;base64,${content.toString('base64')}`, size: content.length };
  },
  async remove(fileName) {
    for (const suffix of ['', '-journal', '-wal', '.lock']) {
      rmSync(pathOf(fileName) + suffix, { force: true, recursive: true });
    }
  },
  async list() {
    return place.folder ? readdirSync(place.folder).filter((name) => name.endsWith('.db')) : [];
  },
};

function connect(database: Database): Connection {
  const statements = new KeptStatements<Statement>({
    prepare: (sql) => database.prepare(sql),
    finalize: (statement) => statement.finalize(),
  });
  const all: Connection['all'] = (sql, values = []) =>
    statements.use(sql, values, (statement, bound) => statement.all(bound) as StoredRow[]);
  return {
    all,
    // This engine has no reset: a cursor ends at its last row only.
    first: async (sql, values) => (await all(sql, values))[0] ?? null,
    run: async (sql, values) => void (await all(sql, values)),
    script: async (sql) => database.exec(sql),
    close: () => statements.clear().then(() => database.close()),
  };
}
