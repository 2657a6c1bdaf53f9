/** A failure of the database, with the place where it happened in its message. */
export class DatabaseError extends Error {
  override readonly name: string = 'DatabaseError';

  constructor(
    readonly place: string,
    override readonly cause: unknown,
  ) {
    super(`${place}: ${cause instanceof Error ? cause.message : String(cause)}`);
  }
}

/** Whether a message tells of a full disk, in the words of the engine, of the browser or of Android. */
export const isDiskFull = (message: string): boolean => /disk is full|quota|no space left/i.test(message);

/** Whether a message tells of a file that can't be read as a database any more, in the words of the engine. */
export const isDamaged = (message: string): boolean => /malformed|not a database|corrupt/i.test(message);

/** Another window of this browser has the files open. */
export class DatabaseInUseError extends Error {
  override readonly name: string = 'DatabaseInUseError';

  constructor() {
    super('The app is already open in another window of this browser.');
  }
}

/** The user database that somebody has worked with was closed meanwhile. */
export class DatabaseClosedError extends Error {
  override readonly name: string = 'DatabaseClosedError';

  constructor() {
    super('The database was closed.');
  }
}

/** A transaction waited for a write that went around it, and that write for the transaction to end. */
export class StrayWriteError extends Error {
  override readonly name: string = 'StrayWriteError';

  constructor(place: string) {
    super(
      `${place}: a transaction waits for this write, which is not part of it. Use the tables that it was given.`,
    );
  }
}
