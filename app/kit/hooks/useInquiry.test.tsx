/*
 * Puts questions whose promises are settled by hand, and checks that answers and failures reach
 * only whoever still waits. `waiting` keeps them in the order asked, so its length tells how many
 * were really put.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useInquiry } from './useInquiry';

test('an answer or a failure reaches only who still waits, and a press while one waits asks nothing more', async () => {
  const shown: string[] = [];
  const tell = jest.fn();
  const waiting: { answer: (value: string) => void; fail: (error: Error) => void }[] = [];
  const question = (_signal: AbortSignal, _name: string) =>
    new Promise<string>((answer, fail) => void waiting.push({ answer, fail }));
  const { result, unmount } = renderHook(() =>
    useInquiry('test', question, (answer, name) => shown.push(`${name}: ${answer}`), tell),
  );
  const ask = (name: string) => act(() => result.current.ask(name));
  const settle = (how: () => void) => act(async () => how());

  ask('photo');
  ask('photo');
  expect([waiting.length, result.current.isAsking]).toEqual([1, true]);
  await settle(() => waiting[0]!.answer('here'));
  expect([shown, result.current.isAsking]).toEqual([['photo: here'], false]);

  ask('plan');
  act(() => result.current.stop());
  expect(result.current.isAsking).toBe(false);
  ask('ticket');
  // The answer to the stopped plan comes while the ticket is asked for: it isn't shown, and
  // mustn't end the newer waiting either.
  await settle(() => waiting[1]!.answer('late'));
  expect([shown.length, result.current.isAsking]).toEqual([1, true]);
  await settle(() => waiting[2]!.fail(new Error('away')));
  expect([tell.mock.calls.length, result.current.isAsking]).toEqual([1, false]);

  ask('report');
  unmount();
  // After the unmount the failure is dropped, so both counts stay at 1.
  await settle(() => waiting[3]!.fail(new Error('away')));
  expect([shown.length, tell.mock.calls.length]).toEqual([1, 1]);
});
