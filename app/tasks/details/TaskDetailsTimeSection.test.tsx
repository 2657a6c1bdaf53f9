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
const enter = (text: string) =>
  act(async () => {
    fireEvent.changeText(screen.getByTestId('Actual Duration'), text);
    fireEvent(screen.getByTestId('Actual Duration'), 'blur');
  });

test('a duration shows what a download has brought, and is never below nothing', async () => {
  render(section(10));
  await enter('20');
  expect(onChange.mock.calls).toEqual([[20]]);
  screen.rerender(section(20));
  screen.rerender(section(45));
  expect(shown()).toBe('45');

  await enter('-30');
  expect([onChange.mock.calls.length, shown()]).toEqual([1, '45']);
  expect(currentAlert()?.message).toBe("'-30' is not valid");
});
