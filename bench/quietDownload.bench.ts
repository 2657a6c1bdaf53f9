import { globalModelObjects } from '@/KorvaneLib/server/catalogue';
import { syncEvents } from '@/platform/syncAgent/events';
import { SyncAgent } from '@/platform/syncAgent/SyncAgent';
import { pace } from '@/platform/transfer/pace';
import { request } from '@/platform/transfer/request';
import { TestGround } from '@/testing/agentGround';
import { compare } from './compare';

test('a download that brings nothing', async () => {
  const ground = await TestGround.open();
  const agent = new SyncAgent();
  const headers = {
    ...ground.configuration.headers,
    modelObjects: globalModelObjects.flat().join(),
    getDeltaChanges: 'true',
  };
  const download = () =>
    new Promise((resolve, reject) => {
      const listener = syncEvents.addListener('SyncAgent.syncComplete', ({ failureCount }) => {
        listener.remove();
        if (failureCount > 0) reject(new Error(`${failureCount} lists failed`));
        else resolve(undefined);
      });
      agent.startSync({ ...ground.configuration, headers, debugConfirmSync: true }).catch(reject);
    });
  await download();

  const paths = (await ground.rows('SyncAgentList')).map(
    ({ modelObjectName, mark }) => `Mobile/Data/${modelObjectName}?since=${mark}`,
  );
  await compare(`A download of ${paths.length} lists without news`, {
    ours: download,
    bare: () => {
      const waiting = [...paths];
      const lane = async () => {
        for (let path = waiting.pop(); path; path = waiting.pop()) await request(path, { headers });
      };
      return Promise.all(Array.from({ length: pace.lists }, lane));
    },
    goal: 1.5,
  });
  await agent.cancelSync();
  await ground.close();
});
