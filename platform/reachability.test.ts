/*
 * Drives the reachability logic with fake timers, a `fetch` that the tests answer by hand, and the
 * listener that the module gave to NetInfo. Requests collect in `questions`, changes of
 * reachability in `heard`. The module keeps its state and its timers from one test to the next, so
 * the tests build on each other's outcome and need their order.
 */
import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';

import {
  addLineListener,
  addReachabilityListener,
  forceReachable,
  getConnection,
  isReachable,
  noteArrival,
} from './reachability';

/**
 * The module registers its listener while it is imported, so the call is already recorded here.
 */
const network = jest.mocked(NetInfo.addEventListener).mock.calls[0]![0];
/** Whatever the phone thinks of it. */
const report = (type: string) =>
  network({ type, isConnected: type !== 'none', isInternetReachable: false } as NetInfoState);

/** The app's questions to the server, each with what answers it. */
const questions: { signal: AbortSignal; answer: () => void; fail: () => void }[] = [];
const heard: boolean[] = [];
const pass = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds);

beforeAll(() => {
  jest.useFakeTimers();
  globalThis.fetch = jest.fn(
    (_address, { signal }: RequestInit) =>
      new Promise<Response>((resolve, reject) =>
        questions.push({ signal: signal!, answer: () => resolve({} as Response), fail: reject }),
      ),
  ) as typeof fetch;
  addReachabilityListener((reachable) => heard.push(reachable));
});

beforeEach(() => {
  // Emptied in place, because the mocked `fetch` and the listener go on pushing into these same
  // arrays.
  questions.length = 0;
  heard.length = 0;
});

test('at the start the server is asked, and what it says counts, not what the phone does', async () => {
  const asked = getConnection();
  report('wifi');
  expect(isReachable()).toBeNull();
  questions[0]!.answer();
  expect(await asked).toEqual({ isInternetReachable: true, type: 'wifi' });
  report('wifi');
  expect(heard).toEqual([true]);
});

test('nobody asks while something arrives, and in silence the line is found dead, and back', async () => {
  // The question after the last word of the network.
  await pass(2000);
  questions.length = 0;
  // Had less than 2000 ms passed since the last report, this arrival would be ignored and the
  // silence wouldn't be counted from here.
  noteArrival();
  // Every arrival restarts the wait of 60 seconds, so gaps of 50 never use it up, though 250 pass
  // in all.
  for (let minute = 0; minute < 5; minute += 1) {
    await pass(50_000);
    noteArrival();
  }
  expect(questions).toHaveLength(0);
  await pass(60_000);
  expect(questions).toHaveLength(1);
  // A question left open for 15 seconds counts as failed and is aborted. The next one follows
  // after a pause of 5 seconds.
  await pass(15_000);
  expect(heard).toEqual([false]);
  await pass(5000);
  expect(questions.map(({ signal }) => signal.aborted)).toEqual([true, false]);
  questions[1]!.fail();
  await pass(5000);
  questions[2]!.answer();
  await pass(0);
  expect(heard).toEqual([false, true]);
});

test('from one network to the next nobody is offline, and a question on the old one ends', async () => {
  const lines: string[] = [];
  const subscription = addLineListener(() => lines.push('new'));
  await pass(60_000);
  report('none');
  expect(questions.map(({ signal }) => signal.aborted)).toEqual([true]);
  // Less than the 2000 ms that the app may be without a network before it counts as offline.
  await pass(1500);
  report('cellular');
  await pass(0);
  // The mock doesn't react to the abort, so this failure comes late. It must not count against the
  // new line.
  questions[0]!.fail();
  questions[1]!.answer();
  await pass(0);
  expect([heard, lines]).toEqual([[], ['new']]);
  subscription.remove();

  report('none');
  noteArrival();
  await pass(2000);
  expect(heard).toEqual([false]);
  // Still the two from before: with the type `none` the check fails at once and sends no request.
  expect(questions).toHaveLength(2);

  noteArrival();
  // A browser may only say that the network is another one. The first question over it is easily lost.
  report('unknown');
  // Ignored, as it comes right after the report. Otherwise it would break off the question that
  // has just gone out.
  noteArrival();
  // The third question is the first over the new line, so its failure only leads to a fourth. When
  // that fails too, the app is offline.
  for (const count of [3, 4]) {
    expect(heard).toEqual([false, true]);
    expect(questions).toHaveLength(count);
    questions.at(-1)!.fail();
    await pass(0);
  }
  expect(heard).toEqual([false, true, false]);
  // Leaves the server reachable for the next test, which expects `true` once nothing is forced.
  noteArrival();
});

test('a test can cut the connection and hand it back to the network', () => {
  forceReachable(false);
  noteArrival();
  forceReachable(null);
  expect(heard).toEqual([false, true]);
});
