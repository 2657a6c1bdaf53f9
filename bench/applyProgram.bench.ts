/*
 * Measures how long it takes to apply a program to its linked assets, against plain inserts of the
 * same rows. A first application fills a database file, from which the schema and the stored rows
 * are read. After that, our side rebuilds the file for each run, while the bare side replays the
 * rows into a new `BareEngine`. On both sides the preparation stays outside the measured time.
 */
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { haveChartData } from '@/testing/haveChartData';
import { BareEngine, readInserts, readSchema, type Inserts } from './BareEngine';
import { compareMeasured, time } from './compare';

const file = 'benchProgram.db';
const ROUNDS = 5;
const ASSETS = 100;
const COMPONENTS = 20;
const TASKS = 200;

const list = <Row>(length: number, make: (index: number) => Row) =>
  Array.from({ length }, (_, index) => make(index));

/** A program that has never been applied to the assets that follow it. */
async function addProgram(programID: string): Promise<void> {
  await tables.ProgramSections.saveData(
    list(4, (index) => ({ programSectionID: `${programID}-s${index}`, programID, name: `Section ${index}` })),
  );
  // Of the 20 components, those with index 4, 9, 14 and 19 have no section; the others spread
  // evenly over the four sections. The 200 tasks below come to ten for each component.
  await tables.ProgramComponents.saveData(
    list(COMPONENTS, (index) => ({
      programComponentID: `${programID}-c${index}`,
      programID,
      programSectionID: index % 5 === 4 ? null : `${programID}-s${index % 5}`,
      applicationTypeID: 'type',
      description: `Component ${index}`,
    })),
  );
  await tables.ProgramComponentTasks.saveData(
    list(TASKS, (index) => ({
      programComponentTaskID: `${programID}-t${index}`,
      programComponentID: `${programID}-c${index % COMPONENTS}`,
      taskTypeID: 'type',
      maintenanceMethodTypeID: 'method',
      frequencyDays: 30,
      volumePerPoint: 1.5,
    })),
  );
  // One string serves as asset, unit and link ID, which keeps the rows easy to match.
  const assets = list(ASSETS, (index) => `${programID}-a${index}`);
  await tables.Asset.saveData(assets.map((assetID) => ({ assetID, unitID: assetID })));
  await tables.ProgramAssets.saveData(
    assets.map((assetID) => ({ programAssetID: assetID, programID, assetID, updateFromProgram: 1 })),
  );
}

/** What one application has stored, as plain inserts: a transaction for each asset. */
async function readTransactions(): Promise<Inserts[][]> {
  // The bare side inserts in this order of tables within each transaction.
  const stored = await Promise.all(
    ['AssetSections', 'Components', 'ComponentTasks', 'POST'].map(readInserts),
  );
  return list(ASSETS, (asset) =>
    stored.map(({ tableName, rows }) => {
      // Relies on each asset having stored equally many rows, one asset after the other in rowid
      // order. With 20,000 rows in a table the share is 200, and asset 3 gets rows 600 to 799.
      const share = rows.length / ASSETS;
      return { tableName, rows: rows.slice(asset * share, (asset + 1) * share) };
    }),
  );
}

/** Each time in a new file, as the bare engine has it: inserts cost more the fuller their indexes are. */
async function apply(): Promise<number> {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: file });
  await databaseService.createDatabaseIfNotExists({ dbFileName: file });
  await haveChartData('user');
  await addProgram('program');
  return time(() => tables.Programs.applyProgramToLinkedAssets('program', 'user'));
}

test('a program of 200 tasks applied to 100 assets', async () => {
  // The session names the same user that `apply` passes on, and is set before the first
  // application.
  currentSessionSubject.next({ userID: 'user' } as Session);
  // This run's time is dropped; it is needed for the rows that `readTransactions` collects.
  await apply();
  const [schema, transactions] = [await readSchema(), await readTransactions()];
  await compareMeasured('A program of 200 tasks, applied to 100 assets', {
    ours: apply,
    bare: async () => {
      // A new engine for each run, so that the inserts start from empty tables as ours do.
      const engine = new BareEngine(schema);
      const taken = await time(async () => {
        for (const inserts of transactions)
          engine.transaction(() => inserts.forEach((one) => engine.insert(one)));
      });
      engine.remove();
      return taken;
    },
    goal: 5,
    rounds: ROUNDS,
  });

  // The last `apply` leaves its file open.
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: file });
});
