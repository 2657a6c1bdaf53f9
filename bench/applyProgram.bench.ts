import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService, deleteDatabaseFile, openDatabase, type Statement } from '@/platform/database';
import { join, raw, sql } from '@/platform/database/sql';
import { haveChartData } from '@/testing/haveChartData';
import { compare } from './compare';

const file = 'benchProgram.db';
const bareFile = 'benchProgramBare.db';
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
  const assets = list(ASSETS, (index) => `${programID}-a${index}`);
  await tables.Asset.saveData(assets.map((assetID) => ({ assetID, unitID: assetID })));
  await tables.ProgramAssets.saveData(
    assets.map((assetID) => ({ programAssetID: assetID, programID, assetID, updateFromProgram: 1 })),
  );
}

/** What one application has stored, as plain inserts: a transaction for each asset. */
async function readInserts(): Promise<{ schema: Statement[]; transactions: Statement[][] }> {
  const names = ['AssetSections', 'Components', 'ComponentTasks', 'POST'];
  const { db } = tables.Asset;
  const schema = await db.getData2<{ sql: string }>(
    'sqlite_master',
    sql`SELECT sql FROM sqlite_master WHERE tbl_name IN (${join(names)}) AND sql IS NOT NULL ORDER BY type DESC`,
  );
  const transactions = list<Statement[]>(ASSETS, () => []);
  for (const name of names) {
    const rows = await db.getData2(name, sql`SELECT * FROM ${raw(name)} ORDER BY rowid`);
    rows.forEach((row, index) => {
      const columns = Object.keys(row).map((column) => `"${column}"`);
      transactions[Math.floor((index * ASSETS) / rows.length)]!.push({
        sql: `INSERT INTO ${name} (${columns.join()}) VALUES (${columns.map(() => '?').join()})`,
        values: Object.values(row),
      });
    });
  }
  return { schema, transactions };
}

test('a program of 200 tasks applied to 100 assets', async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: file });
  currentSessionSubject.next({ userID: 'user' } as Session);
  await haveChartData('user');

  const programs = list(ROUNDS + 2, (index) => `program ${index}`);
  for (const programID of programs) await addProgram(programID);
  const apply = () => tables.Programs.applyProgramToLinkedAssets(programs.pop()!, 'user');
  await apply();
  const { schema, transactions } = await readInserts();
  await compare('A program of 200 tasks, applied to 100 assets', {
    ours: apply,
    bare: async () => {
      const plain = await openDatabase(bareFile);
      await plain.batch(schema);
      for (const inserts of transactions) await plain.batch(inserts);
      await plain.close();
      await deleteDatabaseFile(bareFile);
    },
    goal: 5,
    rounds: ROUNDS,
  });

  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: file });
});
