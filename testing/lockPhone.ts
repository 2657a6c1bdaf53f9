import { AppState, type AppStateStatus } from 'react-native';

const enter = (state: AppStateStatus) =>
  jest.mocked(AppState.addEventListener).mock.calls.forEach(([, listener]) => listener(state));

/** As Android does it: the app's timers stand still; those of the test's server and of `until` run on. */
export function lockPhone(): void {
  const running = setTimeout;
  const isOfTheApp = () =>
    !/devserver|signedInSession/.test(new Error().stack!.split('\n').slice(0, 8).join());
  const stopped = (work: () => void, delay: number) => running(isOfTheApp() ? () => undefined : work, delay);
  jest.spyOn(globalThis, 'setTimeout').mockImplementation(stopped as typeof setTimeout);
  enter('background');
}

export function unlockPhone(): void {
  jest.mocked(setTimeout).mockRestore?.();
  enter('active');
}
