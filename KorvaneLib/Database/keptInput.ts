import { databaseService, type PlainDatabase } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { StatementBridge } from '@/KorvaneLib/bridges/NativeDatabase';
import { DatabaseBase, QueryOperations } from './DatabaseBase';

/** What was typed in an editor that is still open. Only this device knows of it: no list, upload or download does. */
export interface KeptInput {
  id: string;
  /** JSON text. */
  input: string;
}

const TABLE = 'KeptInput';

/** The editors that have been open since the start. What is kept of others was typed before the phone ended the app. */
const opened = new Set<string>();

/** Also inside the transaction that stores the input for good. */
export async function forgetInput(id: string, db: QueryOperations = DatabaseBase): Promise<void> {
  await db.updateEntities(TABLE, sql`DELETE FROM "KeptInput" WHERE "id" = ${id}`);
}

export async function readKeptInput(id: string): Promise<KeptInput | null> {
  return DatabaseBase.getItemByQuery2(TABLE, sql`SELECT * FROM "KeptInput" WHERE "id" = ${id}`);
}

/** What the person who is signed in had typed when the phone ended the app. */
export async function readLostInput(): Promise<KeptInput[]> {
  const kept = await DatabaseBase.getData2<KeptInput>(TABLE, sql`SELECT * FROM "KeptInput"`);
  return kept.filter(({ id }) => !opened.has(id));
}

/** Whether somebody's database, which isn't open now, holds any. */
export async function holdsInput(database: PlainDatabase): Promise<boolean> {
  const tables = await database.execute({ sql: `SELECT 1 FROM sqlite_master WHERE name = '${TABLE}'` });
  return tables.length > 0 && (await database.execute({ sql: 'SELECT 1 FROM KeptInput' })).length > 0;
}

/** Writes something into what is kept, unless its editor has been opened or closed since it was read. */
export const markInput = ({ id, input }: KeptInput, marked: object): Promise<void> =>
  DatabaseBase.updateEntities(
    TABLE,
    sql`UPDATE "KeptInput" SET "input" = ${JSON.stringify(marked)} WHERE "id" = ${id} AND "input" = ${input}`,
  );

/** For as long as an editor is open. It stays with the database of the person who opened it. */
export function openInput(id: string) {
  const db = new QueryOperations(new StatementBridge(databaseService.hold()));
  opened.add(id);
  let isOpen = true;
  return {
    async keep(input: object): Promise<void> {
      const text = JSON.stringify(input);
      if (isOpen) await db.updateEntities(TABLE, sql`REPLACE INTO "KeptInput" VALUES (${id}, ${text})`);
    },
    close(): Promise<void> {
      isOpen = false;
      return forgetInput(id, db);
    },
  };
}
