/*
 * Tests the figures of the home cards and the strip of announcements. The counts run through
 * readHomeCount, once against a mocked timer query and once against rows saved in the tables. The
 * announcement tests render the strip with the real store, one fed by a saved row while the clock
 * moves, the other by a dispatched list. Fake timers and the changed locale are put back at the
 * end of the tests that use them.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import dayjs from 'dayjs';
import { Provider } from 'react-redux';

import { APPROVED, REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { overdueFilters } from '@/app/maintenance/workOrderCounts';
import { countedFromToday } from '@/app/store/dateWindows';
import { setAppAnnouncementData, type Announcement } from '@/app/store/appAnnouncements';
import type { CurrentUser } from '@/app/store/currentUser';
import { store } from '@/app/store/store';
import { updateLocale } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { AnnouncementStrip } from './AnnouncementStrip';
import { HomeItemIDs } from './getHomeScreenData';
import { readHomeCount } from './readHomeCount';

withDatabase();

const user = { userID: 'u1', employeeID: 'e1' } as CurrentUser;

test("the week is the user's own, from the company's first day on, and in hours", async () => {
  // This is Sunday, late in the evening. nextTick and setImmediate stay real, so that work queued
  // through them still runs while the clock stands still.
  jest.useFakeTimers({ now: new Date('2024-06-09T23:30:00+02:00'), doNotFake: ['nextTick', 'setImmediate'] });
  const timer = (status: number, minutes: number) => ({
    status,
    start: '2024-06-04T06:00:00Z',
    end: dayjs('2024-06-04T06:00:00Z').add(minutes, 'minute').toISOString(),
  });
  const read = jest.spyOn(tables.Timers, 'getWeeklyTimersData').mockResolvedValue([
    timer(SUBMITTED, 400),
    timer(SUBMITTED, 50),
    timer(APPROVED, 480),
    timer(REJECTED, 20),
    timer(UNSUBMITTED, 999),
    // An end alone says nothing of the time between.
    { ...timer(APPROVED, 60), start: null },
  ] as never);
  // With Monday as the first day, Sunday 9 June closes the week that began on 3 June. With Sunday
  // first, a new week would have begun that very day.
  updateLocale(1);
  const hours = await readHomeCount(HomeItemIDs.WEEKLY_HOURS_ID, user);
  // 400 + 50 minutes are 7.5 hours, 480 are 8 and 20 are 0.33. The 999 unsubmitted minutes are in
  // none of the sums, and the timer without a start adds nothing to the approved ones.
  expect(hours).toEqual({ submitted: 7.5, approved: 8, rejected: 0.33 });
  // Local midnight of Monday 3 June is 22:00 UTC on the day before, so these bounds hold only
  // where the tests run in a zone two hours ahead of UTC in June.
  expect(read).toHaveBeenCalledWith('e1', '2024-06-02T22:00:00+00:00', '2024-06-09T21:59:59+00:00');
  updateLocale();
  jest.useRealTimers();
});

test('the card of unfinished work orders counts those that its list holds', async () => {
  const board = { boardID: 'board', name: 'Board', deleted: 0 };
  await tables.Boards.saveEntityLocally(board);
  const due = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD');
  const orders = { 'long ago': -60, yesterday: -1, today: 0, ahead: 9 };
  await tables.WorkOrders.saveEntitiesLocally(
    Object.entries(orders).map(([name, days]) => ({
      workOrderID: name,
      name,
      boardID: 'board',
      closed: 0,
      deleted: 0,
      nextDue: due(days),
    })),
  );
  // The list and the card are held against the same rows: what is due today isn't overdue yet,
  // which leaves two of the four.
  const filters = countedFromToday(overdueFilters());
  const { workOrders } = await tables.WorkOrders.getWorkOrderListPage('board', null, null, filters, {});
  expect(workOrders.map(({ name }) => name).sort()).toEqual(['long ago', 'yesterday']);
  expect(await readHomeCount(HomeItemIDs.UNFINISHED_WORK_ORDERS_ID, user)).toBe(2);
});

test('what was published ahead shows on its day, in an app that is never closed either', async () => {
  jest.useFakeTimers({ now: new Date('2027-05-10T12:00:00'), doNotFake: ['nextTick', 'setImmediate'] });
  const row = {
    webAppNotificationID: 'ahead',
    title: 'Safety day',
    publishDateStart: '2027-05-11T00:00:00Z',
  };
  await tables.WebAppNotifications.saveEntityLocally(row);
  render(
    <Provider store={store}>
      <AnnouncementStrip />
    </Provider>,
  );
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(screen.queryByText('Safety day')).not.toBeOnTheScreen();
  // Noon, one second and twelve hours make 00:00:01 on 11 May, the day on which the announcement
  // starts. Nothing is saved or rendered anew in between, so the change of day alone has to bring
  // it up.
  await act(() => jest.advanceTimersByTimeAsync(12 * 60 * 60 * 1000));
  expect(await screen.findByText('Safety day')).toBeTruthy();
  jest.useRealTimers();
});

test('announcements go one by one, and their window with the last that has details', () => {
  const announcement = (id: string, useModal: number): Announcement => ({
    webAppNotificationID: id,
    dismissed: 0,
    publishDateStart: dayjs().format(),
    title: id,
    useModal,
    modalTitle: `More about ${id}`,
  });
  store.dispatch(
    setAppAnnouncementData([
      announcement('gloves', 1),
      announcement('picnic', 0),
      // It was read while it was still to be shown.
      { ...announcement('over', 1), publishDateStart: '2020-01-01', publishDateEnd: '2020-01-02' },
      announcement('keys', 1),
    ]),
  );
  render(
    <Provider store={store}>
      <AnnouncementStrip />
    </Provider>,
  );
  // Gloves and keys have details; picnic has none, and the window of 'over' closed in 2020.
  expect(screen.getAllByText('View Details')).toHaveLength(2);
  fireEvent.press(screen.getAllByText('View Details')[1]!);
  expect(screen.getByText('BACK')).toBeTruthy();
  expect(screen.getByText('Done')).toBeTruthy();
  expect(screen.queryByText('More about picnic')).not.toBeOnTheScreen();

  // The last Dismiss in the tree is the one inside the window while that is open, and the strip's
  // own once it has closed.
  const dismissInside = () => fireEvent.press(screen.getAllByText('Dismiss').at(-1)!);
  // Keys was the last of the two with details, so the window steps back to gloves. Dismissing that
  // one too leaves nothing to show in it, and it closes, though picnic is still in the strip.
  act(dismissInside);
  expect(screen.getByText('More about gloves')).toBeTruthy();
  act(dismissInside);
  expect(screen.queryByText(/More about/)).not.toBeOnTheScreen();
  expect(screen.getByText('picnic')).toBeTruthy();
  act(dismissInside);
  expect(screen.queryByText('Dismiss')).not.toBeOnTheScreen();
});
