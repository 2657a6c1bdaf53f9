/*
 * Drives `CustomFieldListView` by presses and typing and checks what reaches its caller. `Editor`
 * plays the screen that owns the values: it feeds each change back into the list and mirrors the
 * latest fields into `fields`, where the tests read them. The date dialog is mocked, so a test
 * answers it through the props captured last. The lookup test works on the database, from storing
 * one value to reading back the added one.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useEffect, useState } from 'react';

import type { DateTimeDialogProps } from '@/app/kit/dates/DateTimeDialog';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { tables } from '@/KorvaneLib/Database/registry';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { withDatabase } from '@/testing/withDatabase';
import { CustomFieldListView } from './CustomFieldListView';

const dialogs: DateTimeDialogProps[] = [];
// The mock draws nothing and records its props at each render, so the last entry of `dialogs`
// carries the current value and callback.
jest.mock('@/app/kit/dates/DateTimeDialog', () => ({
  DateTimeDialog: (props: DateTimeDialogProps) => void dialogs.push(props),
}));

withDatabase();
// The tests press in quick succession, which a longer interval could swallow.
doubleTap.interval = 0;

/**
 * The data type doubles as id and name, which is why the test ids read `date Value` or `list Tab`.
 */
const field = (dataType: string, value: string | null) =>
  ({
    customFieldID: dataType,
    name: dataType,
    dataType,
    customLookupID: 'colours',
    fieldValue: { customFieldID: dataType, value },
  }) as unknown as CustomFieldView;

let fields: CustomFieldView[] = [];
function Editor({ initial }: { initial: CustomFieldView[] }) {
  const [current, setCurrent] = useState(initial);
  useEffect(() => {
    fields = current;
  }, [current]);
  return (
    <CustomFieldListView
      customFieldData={current}
      fieldValueChangedEvent={({ customFieldID }, fieldValue) =>
        setCurrent((all) =>
          all.map((other) => (other.customFieldID === customFieldID ? { ...other, fieldValue } : other)),
        )
      }
    />
  );
}
const answer = (date: Date | null) => act(() => dialogs.at(-1)!.onAnswer(date));

test('dates and times keep their stored form; a dialog that is left changes nothing', () => {
  render(<Editor initial={[field('date', '12/31/2023'), field('time', null)]} />);
  fireEvent.press(screen.getByTestId('date Value'));
  expect(dialogs.at(-1)?.value).toEqual(new Date(2023, 11, 31));
  answer(new Date(2024, 2, 7));
  fireEvent.press(screen.getByTestId('time Value'));
  answer(null);
  expect(screen.getByText('Select Time')).toBeTruthy();
  fireEvent.press(screen.getByTestId('time Value'));
  answer(new Date(2024, 2, 7, 14, 5));
  // JavaScript counts months from 0, so month 2 is stored as `03`, and 14:05 is stored as `02:05
  // PM`.
  expect(fields.map(({ fieldValue }) => fieldValue)).toEqual([
    { customFieldID: 'date', value: '03/07/2024', edited: true },
    { customFieldID: 'time', value: '02:05 PM', edited: true },
  ]);
  expect(screen.getByText('Mar 7, 2024')).toBeTruthy();
});

test('a list can be added to, once with each text, and the new value is the answer', async () => {
  await tables.CustomLookupValues.saveData([
    {
      customLookupValueID: '1',
      customLookupID: 'colours',
      value: 'r',
      displayValue: 'Red ',
      displayOrder: 4,
    },
  ]);
  // The answer is `R` and the stored value `r`: the row must be found whatever the case.
  render(<Editor initial={[field('list', 'R')]} />);
  await screen.findByText('Red');
  fireEvent.press(screen.getByTestId('list Tab'));
  fireEvent.press(await screen.findByText('New'));

  const save = async (text: string) => {
    // Save stays disabled until the new record is prepared, so an earlier press would do nothing.
    await waitFor(() => expect(screen.getByTestId('Save')).toBeEnabled());
    fireEvent.changeText(screen.getByTestId('Value'), text);
    fireEvent.press(screen.getByTestId('Save'));
  };
  await save('red');
  await waitFor(() => expect(currentAlert()?.title).toBe('Duplicate Value'));
  answerAlert(currentAlert()!, null);
  await save('Violet');
  await waitFor(() => expect(screen.getByTestId('list Value')).toHaveTextContent('Violet'));

  const [stored] = await tables.CustomLookupValues.getSelectionListItems({
    filters: { customLookupID: 'colours' },
    searchString: 'violet',
  });
  // The new value follows the stored one in the order: 4 is taken, so it gets 5.
  expect(stored).toMatchObject({ displayValue: 'Violet', displayOrder: 5 });
  expect(fields[0]?.fieldValue.value).toBe(stored?.value);
});
