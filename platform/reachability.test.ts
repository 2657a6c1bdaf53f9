import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';

import { addReachabilityListener, forceReachable, getConnection, isReachable } from './reachability';

const network = jest.mocked(NetInfo.addEventListener).mock.calls[0]![0];
const report = (isInternetReachable: boolean | null, type = 'wifi') =>
  network({ isInternetReachable, type } as NetInfoState);

test('nothing is known at the start, then every change is told once', async () => {
  const heard: boolean[] = [];
  const subscription = addReachabilityListener((reachable) => heard.push(reachable));
  const asked = getConnection();
  report(null);
  expect(isReachable()).toBeNull();
  expect(heard).toEqual([]);

  report(true);
  expect(await asked).toEqual({ isInternetReachable: true, type: 'wifi' });
  report(true, 'cellular');
  report(false, 'none');
  // The server is being asked again: still offline.
  report(null, 'none');
  expect(heard).toEqual([true, false]);
  expect(await getConnection()).toEqual({ isInternetReachable: false, type: 'none' });

  const late: boolean[] = [];
  addReachabilityListener((reachable) => late.push(reachable)).remove();
  subscription.remove();
  report(true);
  expect([heard, late]).toEqual([[true, false], [false]]);
});

test('a test can cut the connection and hand it back to the network', () => {
  const heard: boolean[] = [];
  report(true);
  const subscription = addReachabilityListener((reachable) => heard.push(reachable));
  forceReachable(false);
  report(true);
  forceReachable(null);
  expect(heard).toEqual([true, false, true]);
  subscription.remove();
});
