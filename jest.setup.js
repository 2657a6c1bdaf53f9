jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
// Without the phone's generator every new identifier would be the same.
jest.mock('expo-crypto', () => ({
  ...jest.requireActual('expo-crypto'),
  getRandomValues: (array) => require('node:crypto').webcrypto.getRandomValues(array),
}));
// Tests say themselves whether there is a connection: see `forceReachable`.
jest.mock('@react-native-community/netinfo', () =>
  require('@react-native-community/netinfo/jest/netinfo-mock'),
);
// The phone's notifications don't load without a phone.
jest.mock('expo-notifications', () => ({
  registerTaskAsync: jest.fn(async () => null),
  addNotificationResponseReceivedListener: jest.fn(() => ({ remove: () => undefined })),
  getLastNotificationResponse: jest.fn(() => null),
  clearLastNotificationResponse: jest.fn(),
  dismissAllNotificationsAsync: jest.fn(async () => undefined),
}));
// Icons would wait for their font, and draw themselves again when a test is long over.
jest.mock('expo-font', () => ({ ...jest.requireActual('expo-font'), isLoaded: () => true }));
// Doors to other apps and to the phone's readers, which don't load without a phone either.
jest.mock('expo-intent-launcher', () => ({ startActivityAsync: jest.fn() }));
jest.mock('expo-media-library', () => ({
  requestPermissionsAsync: jest.fn(async () => ({ granted: false })),
}));
jest.mock('react-native-nfc-manager', () => ({
  __esModule: true,
  default: { isSupported: jest.fn(async () => false) },
  NfcTech: {},
}));
jest.mock('react-native-ble-manager', () => ({
  __esModule: true,
  default: { checkState: jest.fn(async () => 'unsupported') },
  BleState: { On: 'on', Unsupported: 'unsupported' },
  BleScanMode: { LowLatency: 2 },
}));
jest.mock('react-native-webview', () => ({ WebView: () => null }));
jest.mock('@react-native-community/datetimepicker', () => ({
  DateTimePickerAndroid: { open: jest.fn(), dismiss: jest.fn() },
}));
jest.mock('react-native-maps', () => ({
  __esModule: true,
  default: ({ children }) => children,
  Marker: ({ children }) => children,
  Polyline: () => null,
}));
// Movement runs on a thread of the phone's own.
jest.mock('react-native-worklets', () => require('react-native-worklets/src/mock'));
jest.mock('@gorhom/bottom-sheet', () => ({ __esModule: true, ...require('@gorhom/bottom-sheet/mock') }));
// Every window has a root for gestures; the rest takes seconds to load, and does so only for those who use it.
require('react-native-gesture-handler/jestSetup');
jest.mock('react-native-gesture-handler', () => {
  const own = { __esModule: true, GestureHandlerRootView: require('react-native').View };
  return new Proxy(own, {
    get: (_, name) => own[name] ?? jest.requireActual('react-native-gesture-handler')[name],
  });
});
// Nothing is laid out here, so a list would never get beyond its first rows.
jest.mock('@/app/kit/lists/drawnRows', () => ({ drawnRows: { initialNumToRender: 200, windowSize: 3 } }));
// A screen loads its modules when it is first drawn, which takes its time on a busy machine.
require('@testing-library/react-native/build/config').configure({ asyncUtilTimeout: 20_000 });
// As in the app: routes carry callbacks and rows on purpose.
const { warn } = console;
console.warn = (...args) => {
  if (!String(args[0]).startsWith('Non-serializable values were found in the navigation state'))
    warn(...args);
};
