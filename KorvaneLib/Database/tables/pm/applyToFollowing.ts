import type { Tables } from '@/KorvaneLib/Database/registry';
import { applyProgramAsset } from './applyProgramAsset';
import { ChartDataMissingError } from './chartData';
import { inWholeCharts } from './inWholeCharts';
import { readProgramParts, type ProgramParts } from './programParts';

/** A program and the assets that it still has to reach, as one state of the chart data has them. */
interface Application {
  state: string;
  parts: ProgramParts;
  assetIDs: string[];
}

async function readApplication(
  tables: Tables,
  programID: string,
  state: string,
  served: ReadonlySet<string>,
): Promise<Application> {
  const parts = await readProgramParts(tables, programID);
  const views = await tables.Programs.getProgramAssetViews(programID);
  const assetIDs = new Set(views.map((view) => view.assetID!));
  return { state, parts, assetIDs: [...assetIDs].filter((assetID) => !served.has(assetID)) };
}

/** A transaction for each asset, so that one which fails doesn't keep the program from the others. */
export async function applyToFollowing(programID: string, userID: string): Promise<void> {
  const served = new Set<string>();
  const failures: unknown[] = [];
  let application: Application | undefined;

  const serveNext = (): Promise<boolean> =>
    inWholeCharts(async (tables, state) => {
      // After a download, what was read before would undo its news.
      if (application?.state !== state) {
        application = await readApplication(tables, programID, state, served);
      }
      const assetID = application.assetIDs.shift();
      if (!assetID) return false;
      served.add(assetID);
      await applyProgramAsset(tables, application.parts, assetID, userID);
      return true;
    });

  let goesOn = true;
  while (goesOn) {
    const before = served.size;
    try {
      goesOn = await serveNext();
    } catch (failure) {
      if (served.size === before || failure instanceof ChartDataMissingError) throw failure;
      failures.push(failure);
    }
  }
  if (failures.length > 0) throw failures[0];
}
