import { inQueue } from '@/platform/serialQueue';
import { inThisDatabase } from './inWholeCharts';

interface Application {
  userID: string;
  run: Promise<void>;
}

/** The application that waits at the end of a program's queue. */
const waiting = new Map<string, Application>();

const queueOf = (programID: string) => `program ${programID}`;

/**
 * Whatever brings a program and its assets in line goes through here, one after the other for each program: two runs
 * at once would both miss a copy and both make it. Inside, the work waits for whole data: see `inWholeCharts`.
 */
export function inProgramQueue<T>(programID: string, work: () => Promise<T>): Promise<T> {
  waiting.delete(programID);
  return inQueue(queueOf(programID), inThisDatabase(work));
}

/** The same for an application to all assets. Edits come in bursts: one that hasn't begun yet serves all who ask. */
export function applyOnce(programID: string, userID: string, apply: () => Promise<void>): Promise<void> {
  const last = waiting.get(programID);
  if (last?.userID === userID) return last.run;
  const start = inThisDatabase(apply);
  const run = inQueue(queueOf(programID), () => {
    if (waiting.get(programID)?.run === run) waiting.delete(programID);
    return start();
  });
  waiting.set(programID, { userID, run });
  return run;
}
