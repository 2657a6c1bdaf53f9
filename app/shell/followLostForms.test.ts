/*
 * Stores the input of one person's open form, brings in a second person while it is being rescued,
 * and checks in whose database the draft ends up.
 */
import { formToKeep } from '@/app/forms/engine/keptForms';
import type { DevServer } from '@/devserver/startServer';
import { tables } from '@/KorvaneLib/Database/registry';
import { _KorvaneAPI } from '@/KorvaneLib/server/KorvaneAPI';
import Korvane from '@/KorvaneLib/server/Korvane';
import { uploadDelay } from '@/KorvaneLib/server/uploadTrigger';
import { databaseService } from '@/platform/database';
import { ask, openForm, storeTemplate } from '@/testing/forms';
import { closeTestServer, openTestServer, signIn } from '@/testing/signedInSession';
import { followLostForms } from './followLostForms';

let server: DevServer;
beforeEach(async () => void (server = await openTestServer()));
afterEach(() => closeTestServer(server));

test('a lost form becomes a draft of who filled it in, also when somebody else comes in meanwhile', async () => {
  // With a minute before any upload, what the draft puts into `POST` is still there to be counted.
  uploadDelay.milliseconds = 60_000;
  await signIn('tech@sample.test');
  await storeTemplate([[ask('note', 'input')]]);
  const form = await openForm();
  form.updateItem({ componentID: 'note' }, { value: 'Leaks' });
  await databaseService.updateEntitiesByQuery({
    tableName: 'KeptInput',
    query: 'INSERT INTO KeptInput VALUES (?, ?)',
    values: [form.submission.formSubmissionID, JSON.stringify(formToKeep(form))],
  });
  const { data } = await _KorvaneAPI.login('lead@sample.test', 'sample');

  // On a slow phone.
  const slow = new Promise<null>((resolve) => setTimeout(() => resolve(null), 1000));
  jest.spyOn(tables.FormSubmission, 'getEntity').mockReturnValueOnce(slow);
  // The subject hands its present session to a new subscriber, so the first rescue is queued here,
  // before `updateSession` asks for its turn.
  const stop = followLostForms();
  await Korvane.updateSession(data);
  await slow;
  // The new session sets off a rescue of its own, which gets 200 ms before the count.
  await new Promise((resolve) => setTimeout(resolve, 200));
  stop();
  // Counted as the second person; the draft shows up once the first is back.
  expect(await tables.POST.count()).toBe(0);
  await signIn('tech@sample.test');
  expect(await tables.POST.count()).toBe(1);
});
