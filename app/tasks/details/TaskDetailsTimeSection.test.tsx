/*
 * Runs the duration field through one continuous story: typing, a stored value coming back, a
 * later download, two unit switches and a refused number. The steps build on each other, because
 * the component stays mounted and the calls of onChange add up, so their order matters.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { currentAlert } from '@/platform/alerts';
import { TaskDetailsTimeSection } from './TaskDetailsTimeSection';

const onChange = jest.fn();
const section = (minutes: number) => (
  <TaskDetailsTimeSection
    estimatedDurationMinutes={0}
    actualTaskDurationMinutes={minutes}
    isWorkedDurationMinutes={1}
    onChange={onChange}
  />
);
const shown = () => screen.getByTestId('Actual Duration').props.value;
/**
 * The blur after the typing makes the field hand on its pending text at once. The async act lets
 * the promises that follow settle before anything is checked.
 */
const enter = (text: string) =>
  act(async () => {
    fireEvent.changeText(screen.getByTestId('Actual Duration'), text);
    fireEvent(screen.getByTestId('Actual Duration'), 'blur');
  });

test('a duration shows what a download has brought, and is never below nothing', async () => {
  render(section(10));
  await enter('20');
  expect(onChange.mock.calls).toEqual([[20]]);
  // The first rerender brings back the 20 that was typed, the second a newer 45, which must then
  // replace the typed text.
  screen.rerender(section(20));
  screen.rerender(section(45));
  expect(shown()).toBe('45');

  // Nobody has typed the 45: in the other unit it is the same time. A typed number counts in the new one.
  const switchUnit = () => act(async () => fireEvent.press(screen.getByLabelText(/^(hrs|mins)$/)));
  await switchUnit();
  expect([onChange.mock.calls.length, shown()]).toEqual([1, '0.75']);
  // 2 typed in hours is stored as 120; after the switch the same 2 counts as minutes and is stored
  // as 2.
  await enter('2');
  await switchUnit();
  expect([onChange.mock.calls.slice(1), shown()]).toEqual([[[120], [2]], '2']);
  screen.rerender(section(2));
  screen.rerender(section(45));

  await enter('-30');
  expect([onChange.mock.calls.length, shown()]).toEqual([3, '45']);
  expect(currentAlert()?.message).toBe("'-30' is not valid");
});
