/*
 * Weighs what a task edit costs the app, from the change to its publication, against the same two
 * writes made straight to the engine. prepareSides runs inside the page, where it picks the tasks,
 * prepares the statements and leaves both sides on window.benchSides. Each side saves the same
 * tasks one after another and returns its own milliseconds.
 */
import type { App } from '@/e2e/appTest';
import type { Tables } from '@/KorvaneLib/Database/registry';
import { compareMeasured } from './compare';
import { openInside, sidesOf } from './insideApp';

const EDITS = 50;

async function prepareSides(edits: number): Promise<void> {
  const { Tasks } = window.benchExport<Tables>('tables');
  const engine = await window.benchEngine();
  // Taking every thousandth rowid spreads the edits over the table; 50 of them need rowids up to
  // 50,000, and a smaller table gives fewer edits.
  const tasks = await engine.getAllAsync<{ taskID: string }>(
    'SELECT taskID FROM Tasks WHERE rowid % 1000 = 0 LIMIT ?',
    edits,
  );
  const update = await engine.prepareAsync('UPDATE Tasks SET description = ?, modDate = ? WHERE taskID = ?');
  const record = await engine.prepareAsync(
    `INSERT INTO PATCH (patchID, entityType, entityIDName, entityID, changes) VALUES (?, 'Tasks', 'taskID', ?, ?)`,
  );
  let count = 0;
  const timed = (save: (id: string, description: string) => Promise<unknown>) => async () => {
    const start = performance.now();
    // The count runs on through all rounds of both sides, so no edit writes a description that is
    // already there.
    for (const { taskID } of tasks) await save(taskID, `Edit ${(count += 1)}`);
    return performance.now() - start;
  };
  window.benchSides = {
    ours: timed(async (id, description) => {
      // The subscription comes before the change, or a publication during changeEntity would be
      // missed and the wait would never end.
      const published = new Promise<void>((resolve) => {
        const listening = Tasks.type.changes.subscribe(() => {
          listening.unsubscribe();
          resolve();
        });
      });
      await Tasks.changeEntity(id, { description });
      await published;
    }),
    bare: timed(async (id, description) => {
      await engine.execAsync('BEGIN');
      await update.executeAsync([description, Date.now(), id]);
      const body = JSON.stringify({ patch: { id, changes: { description } } });
      await record.executeAsync([`${Date.now()}_${count}`, id, body]);
      await engine.execAsync('COMMIT');
    }),
  };
}

let app: App;
afterAll(() => app.close());

test('an edit of a task in the large company', async () => {
  app = await openInside('scale@sample.test', true);
  await app.page.evaluate(prepareSides, EDITS);
  await compareMeasured(`Saving ${EDITS} edits with their publications in the large company`, {
    ...sidesOf(app),
    goal: 2,
    rounds: 21,
  });
});
