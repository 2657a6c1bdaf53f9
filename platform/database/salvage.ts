import type { SqlValue, StoredRow } from './contract';
import { isDamaged } from './errors';
import { quote } from './schema';

export type Read = (sql: string, values?: readonly SqlValue[]) => Promise<StoredRow[]>;

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** More than this fails only where all of a table is gone. */
const MOST_FAILURES = 1000;

/**
 * What can still be read of a table in a damaged file, by its rising number. A damaged page takes its neighbours along in
 * any statement that comes across it, so whatever fails is asked for again in halves.
 */
export async function readUndamaged(read: Read, tableName: string, number: string): Promise<StoredRow[]> {
  const last = await read('SELECT seq FROM sqlite_sequence WHERE name = ?', [tableName]).catch(() => []);
  let failures = 0;
  const readPart = async (from: number, to: number): Promise<StoredRow[]> => {
    try {
      return await read(
        `SELECT * FROM ${quote(tableName)} WHERE ${quote(number)} BETWEEN ? AND ? ORDER BY ${quote(number)}`,
        [from, to],
      );
    } catch (error) {
      if (!isDamaged(messageOf(error))) throw error;
      failures += 1;
      if (from === to || failures > MOST_FAILURES) return [];
      const middle = Math.floor((from + to) / 2);
      return [...(await readPart(from, middle)), ...(await readPart(middle + 1, to))];
    }
  };
  return readPart(1, Number(last[0]?.seq) || 2 ** 24);
}
