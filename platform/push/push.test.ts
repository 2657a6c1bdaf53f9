import * as Notifications from 'expo-notifications';
import * as TaskManager from 'expo-task-manager';
import { AppState } from 'react-native';

import { addMessageListener, addOpenedListener, setBackgroundMessageHandler, type PushMessage } from '.';

test('a message reaches the handler of the state that the app is in; a tap is no message', async () => {
  const define = jest.spyOn(TaskManager, 'defineTask').mockImplementation(() => undefined);
  const background: PushMessage[] = [];
  const foreground: PushMessage[] = [];
  setBackgroundMessageHandler((message) => background.push(message));
  addMessageListener((message) => foreground.push(message));
  const deliver = (data: unknown) => define.mock.calls[0]![1]({ data } as TaskManager.TaskManagerTaskBody);

  AppState.currentState = 'background';
  await deliver({ data: { NotificationType: '2', dataString: null }, notification: null, messageId: 'm1' });
  AppState.currentState = 'active';
  await deliver({
    data: { dataString: null },
    notification: { title: 'Hello', body: 'New post', tag: null },
  });
  await deliver({ actionIdentifier: 'tap', notification: {} });

  expect(background).toEqual([{ data: { NotificationType: '2' } }]);
  expect(foreground).toEqual([{ data: {}, notification: { title: 'Hello', body: 'New post' } }]);
});

test('the tap that started the app is told once, though the system reports it twice', () => {
  const tap = { notification: { request: { identifier: 'm1', content: { title: 'Hello', body: null } } } };
  const response = tap as unknown as Notifications.NotificationResponse;
  jest.mocked(Notifications.getLastNotificationResponse).mockReturnValue(response);
  const opened: PushMessage[] = [];
  addOpenedListener((message) => opened.push(message));
  jest.mocked(Notifications.addNotificationResponseReceivedListener).mock.calls[0]![0](response);
  expect(opened).toEqual([{ notification: { title: 'Hello', body: undefined } }]);
});
