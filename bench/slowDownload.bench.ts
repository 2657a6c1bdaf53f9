import { setTimeout as sleep } from 'node:timers/promises';

import { databaseService } from '@/platform/database';
import { SyncAgent } from '@/platform/syncAgent/SyncAgent';
import { pace } from '@/platform/transfer/pace';
import { request } from '@/platform/transfer/request';
import { TestGround } from '@/testing/agentGround';
import { compareMeasured, time } from './compare';
import { allLists, downloadAll } from './downloadAll';

/** So many times as quick as in the field, line and app alike: nobody waits for a quarter of an hour. */
const TIMES = 10;
/** Bytes in a millisecond, each way, and milliseconds until the first of them is there. */
const SPEED = 50 * TIMES;
const DELAY = 1000 / TIMES;
/** Bytes. Those who share the line take turns after so many. */
const PART = 4000;

/** One way of the line. Gives the function that waits until so many bytes are through. */
function openWay() {
  let free = 0;
  return async (bytes: number) => {
    free = Math.max(free, performance.now()) + bytes / SPEED;
    await sleep(free - performance.now());
  };
}

function slowDown(): void {
  const plain = globalThis.fetch;
  const [send, receive] = [openWay(), openWay()];
  globalThis.fetch = async (address, options) => {
    await send(JSON.stringify([address, options?.headers, options?.body]).length);
    await sleep(DELAY);
    const answer = await plain(address, options);
    const bytes = new Uint8Array(await answer.arrayBuffer());
    let at = 0;
    const body = new ReadableStream<Uint8Array>({
      async pull(controller) {
        const part = bytes.subarray(at, (at += PART));
        await receive(part.length);
        if (part.length > 0) controller.enqueue(part);
        else controller.close();
      },
    });
    return new Response(body, { status: answer.status });
  };
}

test('a first download on a slow line', async () => {
  const ground = await TestGround.open({
    ...{ assets: 1500, workOrders: 1500, jobs: 400, clients: 200, parts: 700 },
    ...{ earlierTimers: 2000, earlierForms: 600 },
  });
  pace.page = { ...pace.page, milliseconds: pace.page.milliseconds / TIMES };
  const agent = new SyncAgent();
  let bytes = 0;
  for (const list of allLists) {
    bytes += (await request(`Mobile/Data/${list}?limit=10000`, ground.configuration)).size;
  }
  slowDown();
  await compareMeasured(`A first download of ${Math.round(bytes / 1000)} KB on a slow line`, {
    async ours() {
      await databaseService.closeDatabaseConnection({});
      await databaseService.deleteDatabase(ground.configuration);
      await databaseService.createDatabaseIfNotExists(ground.configuration);
      return time(() => downloadAll(agent, ground.configuration));
    },
    bare: async () => bytes / SPEED,
    goal: 1.3,
    rounds: 1,
  });
  await agent.cancelSync();
  await ground.close();
});
