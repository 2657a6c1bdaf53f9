/*
 * Drives the hook with promises that each test settles by hand, so answers can arrive in any
 * order. `search` draws the hook and hands back `asked`, where the open questions lie under their
 * text. A rerender with another text asks anew, and settling happens inside `act` so that the
 * resulting state is drawn before it is checked.
 */
import { act, render, renderHook, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { memoRow } from '@/app/kit/lists/memoRow';
import { useRead } from './useRead';

interface Question {
  answer: (rows: string[]) => void;
  fail: (error: Error) => void;
}

function search(first: string) {
  const asked: Record<string, Question> = {};
  const read = (text: string) =>
    new Promise<string[]>((answer, fail) => {
      // Asking the same text twice replaces the entry, so after `again()` the name `valve` stands
      // for the new question and no longer for the failed one.
      asked[text] = { answer, fail };
    });
  // eslint-disable-next-line own/read-inputs -- `asked` is made once, outside the hook
  const hook = renderHook(({ text }: { text: string }) => useRead(() => read(text), [text]), {
    initialProps: { text: first },
  });
  return { ...hook, asked };
}

test('a slow answer to an older question never replaces the newer one', async () => {
  const { result, rerender, asked } = search('pu');
  expect(result.current).toMatchObject({ value: undefined, reading: true });
  rerender({ text: 'pump' });
  await act(async () => asked.pump!.answer(['Pump']));
  // This question had turn 1 and the newest is 2, so its two rows are dropped.
  await act(async () => asked.pu!.answer(['Pump', 'Punch']));
  expect(result.current).toMatchObject({ value: ['Pump'], reading: false });
});

test('a failure leaves what was shown, and can be tried again', async () => {
  const { result, rerender, asked } = search('pump');
  await act(async () => asked.pump!.answer(['Pump']));
  rerender({ text: 'valve' });
  await act(async () => asked.valve!.fail(new Error('busy')));
  expect(result.current).toMatchObject({ value: ['Pump'], reading: false, error: new Error('busy') });
  act(() => result.current.again());
  expect(result.current).toMatchObject({ reading: true, error: undefined });
  await act(async () => asked.valve!.answer(['Valve']));
  expect(result.current).toMatchObject({ value: ['Valve'], error: undefined });
});

test('a remembered row reads for the inputs that it has now', async () => {
  const Row = memoRow(function Row({ id }: { id: string }) {
    // A reader kept from the first drawing would find 'Read of the first' again.
    const { value } = useRead(async () => `Read of ${id}`, [id]);
    return <Text>{value}</Text>;
  });
  render(<Row id="the first" />);
  await screen.findByText('Read of the first');
  screen.rerender(<Row id="the second" />);
  await screen.findByText('Read of the second');
});
