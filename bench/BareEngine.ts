import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Database, type Statement } from 'node-sqlite3-wasm';

import { databaseService, type SqlValue } from '@/platform/database';
import { SETTINGS } from '@/platform/database/Connection';

/** Rows of one table in their stored form, each with all of its values in the order of the columns. */
export interface Inserts {
  tableName: string;
  rows: SqlValue[][];
}

/** The tables and indexes of the open user database. */
export async function readSchema(): Promise<string> {
  const texts = await databaseService.getEntitiesByQuery({
    tableName: 'sqlite_master',
    query: `SELECT sql FROM sqlite_master WHERE sql IS NOT NULL AND name NOT LIKE 'sqlite%' ORDER BY type DESC`,
  });
  return texts.map(({ sql }) => sql).join(';');
}

/** All that the open user database holds in a table, oldest first. */
export async function readInserts(tableName: string): Promise<Inserts> {
  const query = `SELECT * FROM "${tableName}" ORDER BY rowid`;
  const rows = await databaseService.getEntitiesByQuery({ tableName, query });
  return { tableName, rows: rows.map((row) => Object.values(row)) };
}

/** The engine with our schema and settings and nothing of ours above it. Each statement is compiled once. */
export class BareEngine {
  private readonly folder = mkdtempSync(join(tmpdir(), 'korvane-bare-'));
  private readonly database = new Database(join(this.folder, 'bare.db'));
  private readonly statements = new Map<string, Statement>();

  constructor(schema: string) {
    this.database.exec(`PRAGMA locking_mode = exclusive; PRAGMA synchronous = off; ${SETTINGS}`);
    this.database.exec(`BEGIN; ${schema}; COMMIT`);
  }

  prepare(sql: string): Statement {
    if (!this.statements.has(sql)) this.statements.set(sql, this.database.prepare(sql));
    return this.statements.get(sql)!;
  }

  transaction(work: () => void): void {
    this.prepare('BEGIN').run();
    work();
    this.prepare('COMMIT').run();
  }

  insert({ tableName, rows }: Inserts): void {
    if (!rows[0]) return;
    const statement = this.prepare(`INSERT INTO "${tableName}" VALUES (${rows[0].map(() => '?').join()})`);
    for (const row of rows) statement.run(row);
  }

  remove(): void {
    for (const statement of this.statements.values()) statement.finalize();
    this.database.close();
    rmSync(this.folder, { recursive: true });
  }
}
