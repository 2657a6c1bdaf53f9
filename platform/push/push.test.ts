/*
 * Plays the system's part towards the push handlers. The tests catch the function that is handed
 * to `TaskManager.defineTask`, set `AppState.currentState` by hand and call that function with
 * made-up payloads. They then look at what the handlers received, or at whether a write to the
 * database got through.
 */
import * as Notifications from 'expo-notifications';
import * as TaskManager from 'expo-task-manager';
import { AppState } from 'react-native';

import { openDatabase } from '@/platform/database';
import { addMessageListener, addOpenedListener, setBackgroundMessageHandler, type PushMessage } from '.';

test('a message reaches the handler of the state that the app is in; a tap is no message', async () => {
  const define = jest.spyOn(TaskManager, 'defineTask').mockImplementation(() => undefined);
  const background: PushMessage[] = [];
  const foreground: PushMessage[] = [];
  setBackgroundMessageHandler((message) => background.push(message));
  addMessageListener((message) => foreground.push(message));
  // `defineTask` takes the task's name and then the function to run, hence the index 1. The spy
  // has to be in place before a handler is set, or there is no call to read here.
  const deliver = (data: unknown) => define.mock.calls[0]![1]({ data } as TaskManager.TaskManagerTaskBody);

  AppState.currentState = 'background';
  await deliver({ data: { NotificationType: '2', dataString: null }, notification: null, messageId: 'm1' });
  AppState.currentState = 'active';
  await deliver({
    data: { dataString: null },
    notification: { title: 'Hello', body: 'New post', tag: null },
  });
  // The app still counts as active here, so a tap taken for a message would show up as a second
  // entry in `foreground`.
  await deliver({ actionIdentifier: 'tap', notification: {} });

  // Fields that are null are left out, and so is `messageId`.
  expect(background).toEqual([{ data: { NotificationType: '2' } }]);
  expect(foreground).toEqual([{ data: {}, notification: { title: 'Hello', body: 'New post' } }]);
});

test('between its last message and its first screen the app writes nothing: it may be ended in the middle', async () => {
  const define = jest.spyOn(TaskManager, 'defineTask').mockImplementation(() => undefined);
  const database = await openDatabase('push.db');
  const write = (value: number) => database.execute({ sql: 'INSERT INTO told VALUES (?)', values: [value] });
  const told = async () => (await database.execute({ sql: 'SELECT * FROM told' })).length;
  AppState.currentState = 'background';
  // Each test step that sets a new background handler may define the task anew, so the latest
  // definition is the one to call.
  const deliver = () =>
    define.mock.lastCall![1]({ data: { data: {} } } as unknown as TaskManager.TaskManagerTaskBody);
  setBackgroundMessageHandler(() => database.execute({ sql: 'CREATE TABLE told (value)' }));
  await deliver();

  setBackgroundMessageHandler(() => write(1));
  await Promise.all([deliver(), deliver()]);
  const late = jest.fn();
  const writing = write(2).then(late);
  // Time enough for a write that isn't held back. That `late` is still silent shows that the write
  // of 2 waits for the next message.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(late).not.toHaveBeenCalled();
  await deliver();
  await writing;

  // Asked before the app becomes active, so this reading has to wait as well, until the listeners
  // below hear of the change.
  const next = told();
  for (const [event, hear] of jest.mocked(AppState.addEventListener).mock.calls) {
    if (event === 'change') hear('active');
  }
  // Two rows from the pair of messages, the held 2, and one from the message that let it through.
  expect(await next).toBe(4);
  await deliver();
  expect(await told()).toBe(5);
});

test('the tap that started the app is told once, though the system reports it twice', () => {
  const tap = { notification: { request: { identifier: 'm1', content: { title: 'Hello', body: null } } } };
  const response = tap as unknown as Notifications.NotificationResponse;
  jest.mocked(Notifications.getLastNotificationResponse).mockReturnValue(response);
  const opened: PushMessage[] = [];
  addOpenedListener((message) => opened.push(message));
  // The same response comes a second time, now through the listener. Both carry the identifier
  // `m1`, and `opened` must still hold one entry.
  jest.mocked(Notifications.addNotificationResponseReceivedListener).mock.calls[0]![0](response);
  expect(opened).toEqual([{ notification: { title: 'Hello', body: undefined } }]);
});
