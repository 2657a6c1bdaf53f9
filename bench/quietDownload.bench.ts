/*
 * Measures a download without news against bare requests for the same lists, sent with as many at
 * a time as `pace.lists` allows.
 */
import { SyncAgent } from '@/platform/syncAgent/SyncAgent';
import { pace } from '@/platform/transfer/pace';
import { request } from '@/platform/transfer/request';
import { TestGround } from '@/testing/agentGround';
import { compare } from './compare';
import { downloadAll } from './downloadAll';

test('a download that brings nothing', async () => {
  const ground = await TestGround.open();
  const { headers } = ground.configuration;
  const agent = new SyncAgent();
  // The first run fetches the data, so that the measured ones find nothing new and the marks read
  // below are set.
  await downloadAll(agent, ground.configuration);

  const paths = (await ground.rows('SyncAgentList')).map(
    ({ modelObjectName, mark }) => `Mobile/Data/${modelObjectName}?since=${mark}`,
  );
  await compare(`A download of ${paths.length} lists without news`, {
    ours: () => downloadAll(agent, ground.configuration),
    bare: () => {
      // Each round empties its own copy. The lanes share it, and `pop` gives each path to just one
      // of them.
      const waiting = [...paths];
      const lane = async () => {
        for (let path = waiting.pop(); path; path = waiting.pop()) await request(path, { headers });
      };
      return Promise.all(Array.from({ length: pace.lists }, lane));
    },
    goal: 0.5,
  });
  await agent.cancelSync();
  await ground.close();
});
