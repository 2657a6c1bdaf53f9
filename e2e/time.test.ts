/*
 * Follows one shift from the first press of Clock In to its approval, while the app is ended twice
 * on the way. An unsaved entry must survive the first end, and a running timer must count on
 * through the second. Then the shift is split, submitted, approved by the server and fetched back,
 * and at last the strip of days is turned by finger and by mouse. Both the cards on the screen and
 * the rows on the server are found by the note "Pump house".
 */
import type { Locator } from 'playwright-core';

import { APPROVED } from '@/app/constants/timers';
import { appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';
import { drag } from './steps/gestures';
import { press, typeInto } from './steps/screen';
import { aboutNoon, clockOut, todayTab } from './steps/time';

/** Towards the side of the strip that has more room. */
const wayToTurn = async (day: Locator) => ((await day.boundingBox())!.x > 180 ? -200 : 200);

appTest(
  'a shift is punched across the end of the app, split, submitted and approved',
  async (app) => {
    // Reads the rows anew at each call, since the waits below are for changes in them.
    const shift = () =>
      app.server
        .company('1002')
        .rows('timers')
        .filter(({ notes }) => notes === 'Pump house');
    // With no delay before the review, the approval can be there by the next sync.
    app.server.transfers.reviewAfter = 0;
    await signIn(app, 'admin@sample.test');
    await press(app, 'North Plant');
    await hasAllData(app);
    await press(app, 'timetab');
    // The list starts at today, above the week's total.
    await app.until(async () => (await app.byID(todayTab).boundingBox())!.y < 590);
    expect(await flawsOf(app)).toEqual([]);
    await app.goOffline();
    await app.byID(todayTab).getByTestId('ADD TIME').click();
    await press(app, 'Clock In');
    await app.byID('Clock Out').waitFor();

    // The phone goes into the pocket before anything is saved.
    await app.killAndReopen();
    await app.sees(/your times are still here/i);
    await press(app, 'OK');
    await typeInto(app.page.getByRole('textbox').first(), 'Pump house');
    await press(app, 'Save');
    await press(app, 'timetab');
    await app.sees(/Running Timer: 00:0\d:/);

    // The timer was saved while offline. Its display must go from 0x to 1x minutes, so the time is
    // reckoned from the start and not from how long the app ran.
    await app.kill();
    await app.goOnline();
    await app.context.clock.setSystemTime(Date.now() + 10 * 60_000);
    await app.killAndReopen();
    await press(app, 'timetab');
    await app.sees(/Running Timer: 00:1\d:/);
    await clockOut(app);
    await press(app, 'Split Time');
    await app.byID('Show Details').waitFor();
    expect(await flawsOf(app)).toEqual([]);
    await press(app, 'Save');
    const cards = app.byID('Timer Card').filter({ hasText: 'Pump house' });
    await app.until(async () => (await cards.count()) === 2);

    await press(app, 'Submit');
    // Planned time that nobody has punched may stay behind.
    await app.byID('DONE').or(app.byID('OK')).waitFor();
    await app.byID('DONE').or(app.byID('OK')).click();
    // Any status will do here, because the review may already have replaced the submitted one.
    await app.until(() => shift().length === 2 && shift().every(({ status }) => status));
    // ISO times sort correctly as text. The split must leave neither a gap nor an overlap between
    // the halves.
    const [first, second] = shift().sort((one, other) =>
      String(one.start).localeCompare(String(other.start)),
    );
    expect(first!.end).toBe(second!.start);

    await press(app, 'toolstab');
    await app.page.getByText('Sync Now').click();
    // First the server approves; the cards can show it only after that.
    await app.until(() => shift().every(({ status }) => status === APPROVED));
    await press(app, 'timetab');
    await app.until(async () => (await cards.filter({ hasText: 'approved' }).count()) === 2);

    // This is the UTC date, so the lookup needs a time zone in which the local day is the same
    // one.
    const today = app.byID(new Date().toISOString().slice(0, 10));
    for (const kind of ['finger', 'mouse'] as const) {
      // A day whose left edge is at 250 is dragged from 20 to -180, one at 100 from 20 to 220,
      // both counted from its own corner.
      await drag(today, [20, 20], [20 + (await wayToTurn(today)), 20], { kind });
      await app.byID(todayTab).waitFor({ state: 'detached' });
      // Until the strip has come to rest.
      await app.page.waitForTimeout(600);
      await press(app, 'Today');
      await cards.first().waitFor();
    }
  },
  { timezoneId: aboutNoon },
  120_000,
);
