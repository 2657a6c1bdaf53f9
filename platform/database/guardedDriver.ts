import type { Driver } from './Connection';
import { DatabaseError, DatabaseInUseError } from './errors';

/**
 * The driver as everybody uses it. No engine looks after its files in the browser: a second connection to an open
 * one would ruin it, and so would its deletion.
 */
export function guarded(driver: Driver): Driver {
  const open = new Set<string>();
  /** What couldn't be closed, as on a full disk, is closed when somebody wants the file again: the person tries again. */
  const unclosed = new Map<string, () => Promise<void>>();

  const check = (fileName: string) => {
    // Names are made of ids that the server gives, and must not lead out of the folder.
    if (!/^\w[\w.-]*$/.test(fileName)) throw new Error('this is no name for a database file');
    if (open.has(fileName)) throw new Error('the file is open');
  };
  const at = async <T>(place: string, work: () => Promise<T>): Promise<T> => {
    try {
      return await work();
    } catch (error) {
      throw error instanceof DatabaseInUseError ? error : new DatabaseError(place, error);
    }
  };

  return {
    open: (fileName) =>
      at(`opening ${fileName}`, async () => {
        await unclosed.get(fileName)?.();
        check(fileName);
        open.add(fileName);
        try {
          const connection = await driver.open(fileName);
          const close = async () => {
            await connection.close();
            unclosed.delete(fileName);
            open.delete(fileName);
          };
          return {
            ...connection,
            async close() {
              unclosed.set(fileName, close);
              await close();
            },
          };
        } catch (error) {
          open.delete(fileName);
          throw error;
        }
      }),
    find: driver.find,
    remove: (fileName) =>
      at(`deleting ${fileName}`, async () => {
        // What can't be closed for want of room must not keep anybody from making some.
        if (unclosed.delete(fileName)) open.delete(fileName);
        check(fileName);
        await driver.remove(fileName);
      }),
    list: () => driver.list(),
  };
}
