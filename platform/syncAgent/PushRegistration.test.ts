/*
 * Runs one registration against a test server and checks that nothing is sent without a push
 * token, and that overlapping calls reach the server in the order they were made.
 */
import { TestGround } from '@/testing/agentGround';
import { PushRegistration } from './PushRegistration';

test('a person who is signed off late takes no messages from the next one', async () => {
  const ground = await TestGround.open();
  let token: string | null = null;
  const registration = new PushRegistration(async () => token);
  // With a null token `signOn` returns before it asks for headers, so this resolves although
  // nobody is signed in.
  await registration.register('here');
  token = 'token';
  await expect(registration.register('here')).rejects.toThrow('Nobody is signed in.');

  const { headers } = ground.configuration;
  registration.getHeaders = async () => headers;
  await registration.register('here');
  ground.server.faults.add({ kind: 'delay', path: 'MobileRegistration/', milliseconds: 50 });
  // Unregistering is slowed down, yet the later registration waits its turn.
  await Promise.all([registration.unregister('here', headers), registration.register('here')]);
  const seen = ground.server.requests.filter(({ path }) => path.startsWith('MobileRegistration'));
  expect(seen.map(({ method, path, status }) => `${method} ${path} ${status}`)).toEqual([
    'POST MobileRegistration 200',
    'DELETE MobileRegistration/here 200',
    'POST MobileRegistration 200',
  ]);
  await ground.close();
});
