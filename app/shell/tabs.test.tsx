/*
 * Checks the start of the app and the choice of its tabs. The first test renders the whole app and
 * looks at which folders were loaded on the way to the home screen. The table after it sends
 * rights, device and stored settings through `configureTabItemsData` into the store, and the
 * result through `visibleTabs`, so that the menu and the bar are checked together.
 */
import { render, screen, waitFor } from '@testing-library/react-native';
import { dirname, relative } from 'node:path';

import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { uploadDelay } from '@/KorvaneLib/server/uploadTrigger';
import { getDeviceType } from '@/platform/device';
import { keyValueStore } from '@/platform/keyValueStore';
import { TabRoute } from '@/app/constants/routes';
import {
  type CurrentUser,
  type FeaturePermissions,
  type ResourceGroupPermissions,
  setCurrentUser,
  setCurrentUserPermissions,
  setUserResourceGroupPermissions,
} from '@/app/store/currentUser';
import { createMobileAppVersionData } from '@/app/store/mobileAppVersion';
import { store } from '@/app/store/store';
import { configureTabItemsData } from './configureTabItemsData';
import { RNKorvaneApp } from './RNKorvaneApp';
import { visibleTabs } from './tabs';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
// Only the type of device is replaced, so that a case can choose between phone and tablet.
jest.mock('@/platform/device', () => ({
  ...jest.requireActual('@/platform/device'),
  getDeviceType: jest.fn(async () => 'PHONE'),
}));

uploadDelay.milliseconds = 1;

test('the start to the home screen loads nothing of another area', async () => {
  // A session is put in only after the subject has settled on null.
  await waitFor(() => expect(currentSessionSubject.value).toBeNull());
  currentSessionSubject.next({ userID: 'u1', shardID: '7', issued: '', expires: '' } as Session);
  store.dispatch(setCurrentUser({ userID: 'u1' }));
  store.dispatch(setCurrentUserPermissions([]));
  store.dispatch(setUserResourceGroupPermissions([]));
  store.dispatch(createMobileAppVersionData({ version: null }));
  render(<RNKorvaneApp />);
  expect(await screen.findByTestId('hometab')).toBeSelected();

  // The parent of this folder, `app`; its direct subfolders are the areas and what they share.
  const app = dirname(__dirname);
  const loaded = Object.keys(require.cache).filter((file) => file.startsWith(app));
  const folders = new Set(loaded.map((file) => relative(app, file).split('/')[0]));
  // The list is exact: an import that pulls in one more folder at the start fails here, even if
  // the screen looks the same.
  expect([...folders].sort()).toEqual(['constants', 'home', 'kit', 'shell', 'store', 'strings', 'widgets']);
  screen.unmount();
});

type Rights = FeaturePermissions & ResourceGroupPermissions;

/**
 * The type demands every right, so a new one has to be added here, and `none` then takes it over.
 */
const all: Rights = {
  hasAccessToReliability: true,
  hasAccessToProduction: true,
  hasAccessToForms: true,
  hasAccessToFileManager: true,
  hasAccessToReports: true,
  hasAccessToAssets: true,
  canCreateProductionJobs: true,
  canViewProducts: true,
  canCreateProducts: true,
  canUpdateProducts: true,
  canViewEmployees: true,
  canViewAssets: true,
  canEditCertifications: true,
  canCreateAssets: true,
  canDeleteAssets: true,
  canUpdateAssets: true,
};
/**
 * `Object.fromEntries` forgets which keys it was given; the cast brings them back.
 */
const none = Object.fromEntries(Object.keys(all).map((right) => [right, false])) as Record<
  keyof Rights,
  boolean
>;

/**
 * What a case leaves out stands for no rights, the employee `e1`, a phone, and no stored order or
 * count.
 */
interface Case {
  rights?: Partial<Rights>;
  user?: Partial<CurrentUser>;
  device?: 'TABLET';
  order?: string;
  count?: string;
  /**
   * All areas in order, those beyond the bar included.
   */
  menu: string;
  /**
   * Without the tools tab, which the test adds to each case.
   */
  bar: string[];
}

// Without an employee, `rm3` and `tm2` fall out of the stored order, so `fm6` moves up and fills
// the single place. With the order `flm9 sm8 hm1`, a count of 2 and no rights, `flm9` stays in the
// menu at place 0 but isn't shown, which leaves the scanner; at place 1 with a count of 1 it is
// dropped. Of the unreadable orders, the first isn't JSON, the second is no array and the third
// names no known area; "many" gives no number, so the default count applies.
test.each<[string, Case]>([
  [
    'everything, on a phone',
    {
      rights: all,
      menu: 'hm1 tm2 rm3 pm4 dm5 fm6 dcm7 sm8 rm10 certifications12 commshub14 assets15 assetmap16 people17 inventory18 flm9',
      bar: [TabRoute.HOME, TabRoute.TIME, TabRoute.RELIBILITY, TabRoute.JOBS],
    },
  ],
  [
    'maintenance, on a tablet',
    {
      rights: { hasAccessToReliability: true },
      device: 'TABLET',
      order: '["pmc11","pmsetup13"]',
      menu: 'pmc11 pmsetup13 hm1 rm3 dcm7 sm8 commshub14',
      bar: [TabRoute.PM_CHARTING, TabRoute.PM_SETUP, TabRoute.HOME, TabRoute.RELIBILITY],
    },
  ],
  [
    'no employee',
    {
      rights: all,
      user: { employeeID: null },
      order: '["rm3","tm2","fm6"]',
      count: '1',
      menu: 'fm6 hm1 dm5 dcm7 sm8 rm10 certifications12 commshub14 assets15 assetmap16 people17 inventory18 flm9',
      bar: [TabRoute.FORMS],
    },
  ],
  [
    'the file manager alone',
    {
      rights: { hasAccessToFileManager: true },
      menu: 'hm1 dcm7 sm8 commshub14',
      bar: [TabRoute.HOME, TabRoute.DOCUMENTS, TabRoute.SCANNER, 'Communication Hub'],
    },
  ],
  [
    'an area that may no longer be opened keeps its place',
    {
      order: '["flm9","sm8","hm1"]',
      count: '2',
      menu: 'flm9 sm8 hm1 dcm7 commshub14',
      bar: [TabRoute.SCANNER],
    },
  ],
  [
    'but is gone from the tools',
    { order: '["sm8","flm9","hm1"]', count: '1', menu: 'sm8 hm1 dcm7 commshub14', bar: [TabRoute.SCANNER] },
  ],
  ...['{broken', '"sm8"', '["gone"]'].map((order): [string, Case] => [
    `an order that can't be read: ${order}`,
    {
      order,
      count: 'many',
      menu: 'hm1 dcm7 sm8 commshub14',
      bar: [TabRoute.HOME, TabRoute.DOCUMENTS, TabRoute.SCANNER, 'Communication Hub'],
    },
  ]),
])('%s', async (_name, { rights, user, device, order, count, menu, bar }) => {
  // Has to be set first: `configureTabItemsData` begins by having the type of device determined.
  jest.mocked(getDeviceType).mockResolvedValue(device ?? 'PHONE');
  // Both keys are written each time, as all cases share the user `u1` and none may take over the
  // settings of another.
  await keyValueStore.set('TAB_MENU_ORDER-u1', order ?? '');
  await keyValueStore.set('TAB_MENU_COUNT-u1', count ?? '');
  // `user` is spread after the employee, so that a case can set it to null. Both groups of rights
  // get the same flags, as the code under test merges them into one object.
  const currentUser: CurrentUser = {
    userID: 'u1',
    employeeID: 'e1',
    ...user,
    permissions: { ...none, ...rights },
    UserResourceGroupPermissions: { ...none, ...rights },
  };
  await configureTabItemsData(currentUser, store.dispatch);
  const { menuSettings } = store.getState();
  expect(menuSettings.menuItems.join(' ')).toBe(menu);
  const names = visibleTabs(menuSettings, currentUser, Boolean(device)).map(({ name }) => name);
  expect(names).toEqual([...bar, TabRoute.TOOLS]);
});
