/*
 * Opens the support menu without and with a session, presses its first button each time, and reads
 * the support mail back out of the link that `Linking.openURL` was given.
 */
import { Linking } from 'react-native';
import { filter, firstValueFrom } from 'rxjs';

import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { uploadDelay } from '@/KorvaneLib/server/uploadTrigger';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { keyValueStore } from '@/platform/keyValueStore';
import { openSupportMenu } from './openSupportMenu';

uploadDelay.milliseconds = 1;

const state = { stateData: { authState: 'AUTHENTICATED', connected: false }, contentReady: false } as const;

/**
 * Gives the labels of the buttons, after pressing the first one, which writes the mail.
 */
async function offered(): Promise<string[]> {
  await openSupportMenu(state);
  const alert = currentAlert()!;
  answerAlert(alert, alert.buttons[0]!);
  return alert.buttons.map(({ text }) => text);
}

test('support gets to know how far the app came; the rest is for whoever is signed in', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  // Goes on only when the subject holds null, that is, when nobody is signed in.
  await firstValueFrom(currentSessionSubject.pipe(filter((session) => session === null)));
  expect(await offered()).toEqual(['Contact Support']);

  // The data of whoever has just come in couldn't be opened: nothing is noted of him.
  await keyValueStore.set('INSTALLATION_ID', 'i1');
  currentSessionSubject.next({ userID: 'u1', shardID: '7', userName: 'tech@sample.test' } as Session);
  // Leaves the second mail as `calls[0]`.
  open.mockClear();
  expect(await offered()).toEqual(['Contact Support', 'Sync Now', 'Logout']);
  // The button doesn't wait for its mail, which is put together from several asynchronous reads.
  await new Promise((resolve) => setTimeout(resolve, 20));
  const [, subject, body] = /\?subject=(.*)&body=(.*)$/.exec(String(open.mock.calls[0]![0]))!;
  expect(decodeURIComponent(subject!)).toBe('Korvane Mobile Customer Support (Android)');
  const lines = decodeURIComponent(body!).split('\n');
  expect(lines[0]).toMatch(/^InstallationID: .+/);
  // The installation ID brings a line break of its own, hence the empty line; an unknown value is
  // written as "none".
  expect(lines.slice(1, -1)).toEqual([
    '',
    'Connected: false',
    'Authentication: AUTHENTICATED',
    'DB Version: none',
    'shardID: 7',
    'userID: u1',
    'contentReady: false',
    'email: tech@sample.test',
  ]);
  expect(lines.at(-1)).toMatch(/^Master DB Steps: connect to master,/);
});
