import { firstValueFrom } from 'rxjs';

import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { driver } from '@/platform/database/databaseDriver';
import { BareEngine, readInserts, readSchema } from './BareEngine';
import { compare } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchSaveEdit.db';
const EDITS = 50;
/** Under Node a commit doesn't wait for the disk. On a device it does, and that is part of what an edit costs. */
const REAL_COMMITS = 'PRAGMA synchronous = full';

test('an edit of a task in the large company', async () => {
  const open = jest.spyOn(driver, 'open');
  await openLargeCompany(file);
  const connection = await open.mock.results[0]!.value;
  const engine = new BareEngine(await readSchema());
  const tasks = await readInserts('Tasks');
  engine.transaction(() => engine.insert(tasks));
  const rows = await databaseService.getEntitiesByQuery({
    tableName: 'Tasks',
    query: `SELECT taskID FROM Tasks WHERE rowid % 1000 = 0 LIMIT ${EDITS}`,
  });
  const ids = rows.map((row) => String(row.taskID));

  let edit = 0;
  const ours = async () => {
    for (const id of ids) {
      const published = firstValueFrom(tables.Tasks.type.changes);
      await tables.Tasks.changeEntity(id, { description: `Edit ${(edit += 1)}` });
      await published;
    }
  };
  const update = engine.prepare('UPDATE Tasks SET description = ?, modDate = ? WHERE taskID = ?');
  const record = engine.prepare(
    `INSERT INTO PATCH (patchID, entityType, entityIDName, entityID, changes) VALUES (?, 'Tasks', 'taskID', ?, ?)`,
  );
  const bare = async () => {
    for (const id of ids) {
      const description = `Edit ${(edit += 1)}`;
      engine.transaction(() => {
        update.run([description, Date.now(), id]);
        record.run([
          `${Date.now()}_${edit}`,
          id,
          JSON.stringify({ patch: { id, changes: { description } } }),
        ]);
      });
    }
  };
  await connection.script(REAL_COMMITS);
  engine.prepare(REAL_COMMITS).run();
  await compare(`Saving ${EDITS} edits with their publications in the large company`, {
    ours,
    bare,
    goal: 2,
  });

  engine.remove();
  await closeLargeCompany(file);
});
