/*
 * Registers one concurrent test for each run, a mix of user, device, language, company and
 * connection. Each opens the app, signs in, waits for the data, then lets a Walker roam from a tab
 * or follow the user's listed paths. With TO set, a single run follows just those steps. When all
 * tests have ended, the lists of places they reached are merged, and the known places missing from
 * them are written to a file.
 */
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { MenuSettingIDs } from '@/app/constants/tabs';
import { sampleAccounts } from '@/devserver/people';
import { App } from '@/e2e/appTest';
import { hasAllData, signIn } from '@/e2e/signIn';
import { paths } from './paths';
import { places } from './source';
import { RESULTS, Walker } from './Walker';

const devices = {
  phone: { width: 360, height: 740 },
  turned: { width: 740, height: 360 },
  tablet: { width: 800, height: 1100 },
};
const companies = { sample: 'Alder Ridge Field Services', empty: 'Empty company', large: 'Large company' };
const locales = { en: 'en-US', es: 'es-MX', fr: 'fr-CA' };

/** The steps to the one screen that is to be looked at. */
const wanted = process.env.TO?.split(' > ');

type Run = readonly [
  user: string,
  device: keyof typeof devices,
  language: keyof typeof locales,
  company: keyof typeof companies,
  connection: 'online' | 'offline',
  start: string,
];

/** Every value of every factor, and the pairs that are most likely to go wrong. Last, the tab to begin with, or the user's paths. */
const all: readonly Run[] = [
  ['lead', 'phone', 'fr', 'sample', 'online', 'time'],
  ['tech', 'phone', 'es', 'sample', 'offline', 'maintenance'],
  ['lead', 'tablet', 'en', 'sample', 'online', 'tools'],
  ['admin', 'phone', 'en', 'empty', 'offline', 'tools'],
  ['admin', 'tablet', 'es', 'large', 'online', 'maintenance'],
  ['tech', 'phone', 'fr', 'sample', 'online', 'paths'],
  ['lead', 'phone', 'es', 'sample', 'online', 'paths'],
  ['plant', 'phone', 'es', 'sample', 'online', 'paths'],
  ['lead', 'turned', 'en', 'sample', 'online', 'tools'],
  ['tech', 'turned', 'en', 'sample', 'online', 'paths'],
  ['lead', 'turned', 'en', 'sample', 'online', 'paths'],
  ['plant', 'turned', 'en', 'sample', 'online', 'maintenance'],
];
const runs: readonly Run[] = wanted ? [['lead', 'phone', 'en', 'sample', 'online', 'paths']] : all;

/**
 * In milliseconds: without MINUTES, 40 * 60,000 = 2,400,000. It limits the roaming alone, so the
 * test's own timeout adds ten minutes for signing in and loading.
 */
const LONGEST_WALK = Number(process.env.MINUTES ?? 40) * 60_000;

const AFTER_A_PATH = wanted ? 180_000 : 30_000;

/** Only a stored order of tabs leads there. */
async function offerPMSetup(app: App, userName: string): Promise<void> {
  // Throws for a user without a sample account, so each user in the runs needs one.
  const { userID } = sampleAccounts(false).find((account) => account.userName === userName)!;
  const stored = [
    `${AsyncStorageKeys.TAB_MENU_ORDER}-${userID}`,
    JSON.stringify(Object.values(MenuSettingIDs)),
  ];
  // The callback runs in the page and can't see this function's variables, so key and order are
  // handed over as an argument.
  await app.page.evaluate(([key, order]) => localStorage.setItem(key!, order!), stored);
}

for (const run of runs) {
  const [user, device, language, company, connection, start] = run;
  const name = run.join('-');
  test.concurrent(
    name,
    async () => {
      const app = await App.open({
        viewport: devices[device],
        locale: locales[language],
        scale: company === 'large',
        dist: join(RESULTS, '..', 'named'),
      });
      try {
        await app.context.grantPermissions(['geolocation', 'clipboard-read', 'clipboard-write']);
        await app.context.setGeolocation({ latitude: 47.6, longitude: -122.3 });
        await offerPMSetup(app, `${user}@sample.test`);
        const walker = new Walker(app, name);
        await walker.begin();
        await app.byID('username').waitFor();
        await walker.glance();
        await signIn(app, `${user}@sample.test`);
        // The admin has to choose a company after signing in, and that list is looked at before
        // the tap leaves it.
        if (user === 'admin') {
          await app.byID(companies[company]).waitFor();
          await walker.glance();
          await app.byID(companies[company]).click();
        }
        await hasAllData(app, 400_000);
        // Cut off only once all data is there, since the wait above needs the connection.
        if (connection === 'offline') await app.goOffline();
        // 'time' becomes the test id 'timetab'. The deadline counts from here, so a slow sign-in
        // takes nothing from the walk.
        if (start !== 'paths') await walker.walk(`${start}tab`, Date.now() + LONGEST_WALK);
        else for (const path of wanted ? [wanted] : paths[user]!) await walker.follow(path, AFTER_A_PATH);
      } finally {
        await app.close();
      }
    },
    LONGEST_WALK + 600_000,
  );
}

afterAll(() => {
  // A walk that ended before it wrote its list is skipped, so its places may count as missed.
  const lists = readdirSync(RESULTS)
    .map((run) => join(RESULTS, run, 'reached.txt'))
    .filter(existsSync);
  const reached = new Set(lists.flatMap((list) => readFileSync(list, 'utf8').split('\n')));
  const missed = places.filter((place) => !reached.has(place));
  writeFileSync(
    join(RESULTS, 'never reached.txt'),
    `${missed.length} of ${places.length}\n${missed.join('\n')}\n`,
  );
});
