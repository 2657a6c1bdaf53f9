import { ChartDataMissingError, isChartDataComplete } from './chartData';
import { inQueue } from '@/platform/serialQueue';

interface Application {
  userID: string;
  run: Promise<void>;
}

/** The application that waits at the end of a program's queue. */
const waiting = new Map<string, Application>();

const queueOf = (programID: string) => `program ${programID}`;

async function onWholeData<T>(work: () => Promise<T>): Promise<T> {
  if (!(await isChartDataComplete())) throw new ChartDataMissingError();
  return work();
}

/**
 * Whatever brings a program and its assets in line goes through here, one after the other for each program: two runs
 * at once would both miss a copy and both make it. For the same reason nothing runs on half of the data.
 */
export function inProgramQueue<T>(programID: string, work: () => Promise<T>): Promise<T> {
  waiting.delete(programID);
  return inQueue(queueOf(programID), () => onWholeData(work));
}

/** The same for an application to all assets. Edits come in bursts: one that hasn't begun yet serves all who ask. */
export function applyOnce(programID: string, userID: string, apply: () => Promise<void>): Promise<void> {
  const last = waiting.get(programID);
  if (last?.userID === userID) return last.run;
  const run = inQueue(queueOf(programID), () => {
    if (waiting.get(programID)?.run === run) waiting.delete(programID);
    return onWholeData(apply);
  });
  waiting.set(programID, { userID, run });
  return run;
}
