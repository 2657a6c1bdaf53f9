/*
 * Types into a small editor under fake timers and checks when the text arrives in `written`,
 * filled by the hook's write, and in `saved`, filled by the Save button. Both arrays live for the
 * whole module, so they are emptied before each test. The button saves the state of its last
 * drawing, so it sees only what was already delivered.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { TextInput } from 'react-native';

import { Button } from '@/app/kit/controls/Button';
import { flushPendingWrites, usePendingWrite } from './usePendingWrite';

const written: string[] = [];
const saved: string[] = [];

beforeEach(() => {
  jest.useFakeTimers();
  written.length = 0;
  saved.length = 0;
});

function Editor() {
  const [name, setName] = useState('');
  const { change } = usePendingWrite((text: string) => {
    written.push(text);
    setName(text);
  }, 400);
  return (
    <>
      <TextInput testID="name" onChangeText={change} />
      <Button text="Save" onPress={() => saved.push(name)} />
    </>
  );
}

const type = (text: string) => fireEvent.changeText(screen.getByTestId('name'), text);

test('writes the newest text once, after a pause', () => {
  render(<Editor />);
  type('P');
  type('Pump');
  expect(written).toEqual([]);
  act(() => void jest.advanceTimersByTime(400));
  expect(written).toEqual(['Pump']);
});

test('nothing typed is lost: not to a save, not to a screen that closes, not to whoever asks', async () => {
  const { unmount } = render(<Editor />);
  type('Pump');
  // The finger goes down, and the screen is drawn with what was typed before it is lifted again.
  fireEvent(screen.getByTestId('Save'), 'pressIn');
  fireEvent.press(screen.getByTestId('Save'));
  expect(saved).toEqual(['Pump']);

  type('Pump 2');
  await act(flushPendingWrites);
  type('Pump 3');
  unmount();
  // Runs out what is left of the timers: a delay not cancelled by the write on closing would add
  // 'Pump 3' a second time.
  jest.runAllTimers();
  expect(written).toEqual(['Pump', 'Pump 2', 'Pump 3']);
});
