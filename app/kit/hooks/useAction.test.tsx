import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { Modal, TextInput } from 'react-native';

import { Refusal } from '@/app/constants/refusal';
import { Button } from '@/app/kit/controls/Button';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { trackedEvents } from '@/platform/analytics';
import { doubleTap } from './preventDoubleTap';
import { useAction } from './useAction';
import { usePendingWrite } from './usePendingWrite';

function Editor({ store }: { store: (name: string) => unknown }) {
  const [name, setName] = useState('');
  const { change } = usePendingWrite(setName, 60_000);
  const [save, busy] = useAction('Editor.save', () => store(name));
  return (
    <RenderModalView onBackPressed={() => store(name)}>
      <TextInput testID="name" onChangeText={change} onSubmitEditing={save} />
      <Button testID="save" text={busy ? 'Saving' : 'Save'} onPress={save} />
    </RenderModalView>
  );
}

const press = () => act(async () => fireEvent.press(screen.getByTestId('save')));

test.each([
  ['the button', () => fireEvent.press(screen.getByTestId('save'))],
  ['the enter key', () => fireEvent(screen.getByTestId('name'), 'submitEditing')],
  ['the back key', () => fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose')],
])('%s sees the typing that still waited', async (_, trigger) => {
  const store = jest.fn();
  render(<Editor store={store} />);
  fireEvent.changeText(screen.getByTestId('name'), 'Pump');
  trigger();
  await waitFor(() => expect(store.mock.calls).toEqual([['Pump']]));
});

test('a double tap saves once, however quick the save is', async () => {
  doubleTap.interval = 60_000;
  const store = jest.fn();
  render(<Editor store={store} />);
  await press();
  await screen.findByText('Save');
  await press();
  expect(store).toHaveBeenCalledTimes(1);
});

test('a slow save runs once; its failure is reported and told, and it can be tried again; a refusal is only told', async () => {
  doubleTap.interval = 0;
  let fail!: (error: Error) => void;
  const store = jest.fn().mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  render(<Editor store={store} />);
  await press();
  await press();
  expect(screen.getByText('Saving')).toBeTruthy();
  expect(store).toHaveBeenCalledTimes(1);

  await act(async () => fail(new Error('disk full')));
  expect(trackedEvents.at(-1)?.properties).toMatchObject({ place: 'Editor.save', errorMessage: 'disk full' });
  expect(currentAlert()?.title).toBe('Save Error');
  answerAlert(currentAlert()!, null);
  const reported = trackedEvents.length;
  store.mockRejectedValueOnce(new Refusal('Timer Disabled', 'It is approved'));
  await press();
  expect(currentAlert()).toMatchObject({ title: 'Timer Disabled', message: 'It is approved' });
  expect(trackedEvents).toHaveLength(reported);
});

test('it runs when its screen has closed, as a menu has by the time its question is answered', async () => {
  const work = jest.fn();
  const { result, unmount } = renderHook(() => useAction('Menu.ignore', work));
  unmount();
  result.current[0]();
  await waitFor(() => expect(work).toHaveBeenCalledTimes(1));
});
