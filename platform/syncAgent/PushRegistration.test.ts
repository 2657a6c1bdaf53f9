import { TestGround } from '@/testing/agentGround';
import { PushRegistration } from './PushRegistration';

test('an installation can still be signed off when its session is gone', async () => {
  const ground = await TestGround.open();
  let token: string | null = null;
  const registration = new PushRegistration(async () => token);
  await registration.register('here');
  token = 'token';
  await expect(registration.register('here')).rejects.toThrow('Nobody is signed in.');

  registration.getHeaders = async () => ground.configuration.headers;
  await registration.register('here');
  registration.getHeaders = () => Promise.reject(new Error('signed out'));
  await registration.unregister('here');
  const seen = ground.server.requests.filter(({ path }) => path.startsWith('MobileRegistration'));
  expect(seen.map(({ method, path, status }) => `${method} ${path} ${status}`)).toEqual([
    'POST MobileRegistration 200',
    'DELETE MobileRegistration/here 200',
  ]);
  await ground.close();
});
