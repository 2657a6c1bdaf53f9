/*
 * Presses two buttons in turn and checks which taps reach their handlers. A save draws the screen
 * again with new handlers, so the guard has to go by the control and not by the function.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { Button } from '@/app/kit/controls/Button';
import { doubleTap, preventDoubleTap } from './preventDoubleTap';

const saves: string[] = [];

/** Draws itself anew with each save, and so makes its handlers anew. */
function Screen() {
  const [count, setCount] = useState(0);
  const save = (name: string) =>
    preventDoubleTap(() => {
      saves.push(name);
      setCount(count + 1);
    });
  return (
    <>
      <Button text="Save" onPress={save('save')} />
      {/* As in a list whose rows guard themselves. */}
      <Button text="Next" onPress={preventDoubleTap(save('next'))} />
    </>
  );
}

test('a second tap on the same control is ignored for a moment, one on another control is not', () => {
  jest.useFakeTimers();
  render(<Screen />);
  const press = (name: string) => fireEvent.press(screen.getByTestId(name));
  press('Save');
  press('Save');
  press('Next');
  press('Save');
  expect(saves).toEqual(['save', 'next', 'save']);
  // The faked clock stands still between presses, so only this step moves it: 500 ms after the
  // last Save the difference is no longer below the interval.
  jest.advanceTimersByTime(doubleTap.interval);
  press('Save');
  expect(saves).toHaveLength(4);
});
