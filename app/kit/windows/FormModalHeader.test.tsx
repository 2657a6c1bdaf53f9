/*
 * Checks which handlers the controls of `FormModalHeader` call, and that a control is replaced
 * when its label changes. `RenderSaveHeaderPage` is tested on top of it, for what a caller may
 * override through `formModalHeaderProps`.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { FormModalHeader, type FormModalHeaderProps } from './FormModalHeader';

// Each row holds a name, the props, and the handlers heard when the buttons are pressed in tree
// order. The last row expects none, because the right side stays empty without `labelRight`.
test.each<[string, FormModalHeaderProps, string[]]>([
  ['one label', { labelRight: 'Save' }, ['submit']],
  ['two labels', { labelRight: 'Edit', labelRight2: 'Done' }, ['edit', 'submit']],
  ['an icon', { iconRight: 'plus' }, ['submit']],
  ['an icon and a label', { iconRight: 'plus', labelRight: 'Edit', labelRight2: 'Done' }, ['submit', 'edit']],
  ['a second label alone', { labelRight2: 'Done' }, []],
])('the right side with %s', (_, props, expected) => {
  const heard: string[] = [];
  render(
    <FormModalHeader
      {...props}
      leftView={<></>}
      isRightEnabled
      onSubmit={() => heard.push('submit')}
      onEdit={() => heard.push('edit')}
    />,
  );
  screen.queryAllByRole('button').forEach((control) => fireEvent.press(control));
  expect(heard).toEqual(expected);
});

test('the header of a page to save keeps its title and its actions, whatever else is changed', () => {
  const onCancelPressed = jest.fn();
  const onSavePressed = jest.fn();
  const page = (saveEnabled: boolean) => (
    <RenderSaveHeaderPage
      title="Edit asset"
      onCancelPressed={onCancelPressed}
      onSavePressed={onSavePressed}
      saveEnabled={saveEnabled}
      formModalHeaderProps={{
        label: 'Other',
        labelRight: 'Add',
        isRightEnabled: true,
        // This and `label` must lose to the page's own, while `labelRight` does take effect: the
        // save button is found as "Add".
        onCancel: () => undefined,
      }}
    />
  );
  const { rerender } = render(page(false));
  expect(screen.getByRole('heading')).toHaveTextContent('Edit asset');
  // `isRightEnabled` is true above, yet `saveEnabled` decides, so this press must do nothing.
  fireEvent.press(screen.getByTestId('Add'));
  expect(onSavePressed).not.toHaveBeenCalled();
  rerender(page(true));
  fireEvent.press(screen.getByTestId('Add'));
  fireEvent.press(screen.getByTestId('CANCEL'));
  // `[[]]` means one call without arguments: the press event must not reach `onCancelPressed`.
  expect([onSavePressed.mock.calls.length, onCancelPressed.mock.calls]).toEqual([1, [[]]]);
});

test('a link in the place of another is a new one: a double tap on the first must not press it', () => {
  const header = (labelLeft: string) => <FormModalHeader isLeftEnabled labelLeft={labelLeft} />;
  const { rerender } = render(header('Cancel'));
  const before = screen.getByRole('button');
  rerender(header('Done'));
  expect(screen.getByRole('button')).not.toBe(before);
});
