import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';
import { DatabaseClosedError } from '@/platform/database';
import { applyProgramAsset } from './applyProgramAsset';
import { ChartDataMissingError } from './chartData';
import { inWholeCharts } from './inWholeCharts';
import { ProgramDebtsTable, type ProgramDebtRow } from './ProgramDebtsTable';
import { readProgramParts, versionOf, type ProgramParts } from './programParts';

let run: Promise<unknown> | null = null;
let isAsked = false;

/** The parts of the program that was read last, and the state of all data in which they are so. */
let known: { state: string; parts: ProgramParts; version: string } | null = null;

/**
 * Gives the asset all that it lacks of the program. What was given in this very version is only compared: a colleague may
 * have made the same copies of an earlier one, and the server keeps those that came first.
 */
const pay = (debt: ProgramDebtRow): Promise<void> =>
  inWholeCharts(async (within, downloads) => {
    if (!(await within.ProgramDebts.settle(debt))) return;
    const state = [debt.programID, ProgramDebtsTable.changes, downloads].join();
    if (known?.state !== state) {
      const parts = await readProgramParts(within, debt.programID!);
      known = { state, parts, version: versionOf(parts) };
    }
    const { parts, version } = known;
    const note = () => within.ProgramDebts.noteGiven(debt.programID!, debt.assetID!, version);
    const isAnew = debt.version !== version;
    if (!isAnew && (await within.ProgramDebts.hasUnsentCopies())) return note();
    const hasMade = await applyProgramAsset(within, parts, debt.assetID!, debt.userID, isAnew);
    if (hasMade || (isAnew && debt.version !== null)) await note();
  });

/** One debt after the other, in a transaction each: one that fails doesn't keep the program from the other assets. */
async function payAll(): Promise<unknown> {
  const failed = new Map<string, unknown>();
  try {
    for (;;) {
      isAsked = false;
      const debt = await tables.ProgramDebts.getNext([...failed.keys()]);
      if (debt) {
        await pay(debt).catch((failure: unknown) => {
          // The next download goes on with all that is owed.
          if (failure instanceof ChartDataMissingError || failure instanceof DatabaseClosedError)
            throw failure;
          reportDatabaseError(messageOf(failure, 'payDebts'));
          failed.set(debt.programDebtID!, failure);
        });
      } else if (!isAsked) return [...failed.values()][0];
    }
  } catch (failure) {
    return failure;
  } finally {
    known = null;
    run = null;
  }
}

/**
 * Brings assets in line with the programs that they follow, as far as that is owed to them. Ends when every debt of this
 * moment has been tried; what fails stays owed. Never rejects, but gives the first failure.
 */
export const payDebts = (): Promise<unknown> => {
  isAsked = true;
  return (run ??= payAll());
};
