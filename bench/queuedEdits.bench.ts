/*
 * Measures whether saving an asset gets slower when thousands of changes wait in the queue. Two
 * files hold the same assets, and one of them also 5,000 queued patches. A round saves 100 edits
 * in one file and then removes the patches they made, so each round begins with the queue at its
 * first length.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { compare } from './compare';

const QUEUED = 5000;
const EDITS = 100;
const emptyQueue = 'benchEmptyQueue.db';
const longQueue = 'benchLongQueue.db';

/**
 * Counts on through all rounds and both files, so each save brings a description that the asset
 * did not have before.
 */
let edit = 0;

/** Both ways open their file first, which costs them the same. */
async function saveEdits(dbFileName: string): Promise<void> {
  await databaseService.createDatabaseIfNotExists({ dbFileName });
  for (let count = 0; count < EDITS; count += 1) {
    const asset = (await tables.Asset.getEntity(`a${count}`))!;
    edit += 1;
    await tables.Asset.saveEntity({ ...asset, description: `Edit ${edit}` });
  }
}

/** What the edits queued begins with the time; the others stay. */
const clearQueue = () =>
  databaseService.deleteEntitiesByQuery({
    tableName: 'PATCH',
    query: 'DELETE FROM PATCH WHERE patchID < ?',
    values: ['a'],
  });

beforeAll(async () => {
  const assets = Array.from({ length: EDITS }, (_, index) => ({ assetID: `a${index}`, unitID: `${index}` }));
  const body = JSON.stringify({
    patchEntityKey: 'assets',
    patch: { id: 'x', changes: { description: 'x'.repeat(300) } },
  });
  // They belong to other assets than the ones edited, so no edit meets an older change of its own
  // asset.
  const patches = Array.from({ length: QUEUED }, (_, index) => ({
    patchID: `queued${index}`,
    entityType: 'Asset',
    entityIDName: 'assetID',
    entityID: `other${index}`,
    changes: body,
  }));
  for (const dbFileName of [emptyQueue, longQueue]) {
    await databaseService.createDatabaseIfNotExists({ dbFileName });
    await databaseService.saveEntities({ tableName: 'Asset', entities: assets });
  }
  // This goes into the file opened last, so `longQueue` has to stay at the end of the loop above.
  await databaseService.saveEntities({ tableName: 'PATCH', entities: patches });
});

afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  for (const dbFileName of [emptyQueue, longQueue]) await databaseService.deleteDatabase({ dbFileName });
});

test('an edit with a long queue of changes', () =>
  compare('Saving an edit with 5,000 changes queued', {
    ours: () => saveEdits(longQueue).then(clearQueue),
    bare: () => saveEdits(emptyQueue).then(clearQueue),
    goal: 1.1,
  }));
