/*
 * Tests the screen of one line item against a test database, together with the rule that says why
 * a timer is closed. Each screen test stores its row and renders through open, acts on the fields,
 * and then checks the stored row instead of the screen alone. Changes made elsewhere in the
 * meantime are played by writing to the tables directly.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { JobsRoute } from '@/app/constants/routes';
import { BILL_AS_TYPE_ID_ON_SITE_PURCHASE } from '@/app/constants/seededIDs';
import { APPROVED, SUBMITTED } from '@/app/constants/timers';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { createStack } from '@/app/kit/navigation/createStack';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { store } from '@/app/store/store';
import { translator } from '@/app/strings/translator';
import { whyClosed } from '@/app/widgets/lineitems/whyClosed';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import { currentAlert } from '@/platform/alerts';
import { withDatabase } from '@/testing/withDatabase';
import { AssignmentDetail } from './AssignmentDetail';
import type { AssignmentDetailParams } from './AssignmentDetailParams';

withDatabase();
// Turns off the wait between taps, so that quick presses in a row, such as the two on Save below,
// are not swallowed.
doubleTap.interval = 0;

const { Navigator, Screen } = createStack();
const stored = () => tables.Assignments.getEntity('line');

/**
 * Stores the unit and the line item before it renders, so the screen finds them on its first read.
 * Fields in lineItem win over the defaults, and params win over the plain assignmentID.
 */
async function open(lineItem: Partial<AssignmentRow>, params: AssignmentDetailParams = {}) {
  await tables.BillingUnitsOfMeasure.saveEntityLocally({ billingUnitOfMeasureID: 'hour', name: 'Hour' });
  await tables.Assignments.saveEntityLocally({
    assignmentID: 'line',
    billingUnitOfMeasureID: 'hour',
    quantity: 2,
    ...lineItem,
  });
  render(
    <Provider store={store}>
      <StackWindow onClose={() => undefined}>
        <Navigator>
          <Screen
            name={JobsRoute.ASSIGNMENT_DETAILS}
            component={AssignmentDetail}
            initialParams={{ assignmentID: 'line', ...params }}
          />
        </Navigator>
      </StackWindow>
    </Provider>,
  );
  // Waits until the screen has loaded its row; without this a test could look for fields that are
  // not there yet.
  await screen.findByTestId('Add Instructions');
}

// An emptied field must be stored as null, not as 0.
test.each([
  ['3.5', 3.5],
  ['', null],
])(
  'a quantity of "%s" that is still being typed is stored when the screen closes',
  async (typed, quantity) => {
    await open({});
    fireEvent.changeText(screen.getByTestId('Hour'), typed);
    // Closes the screen with no blur or submit before it, so the text has to be stored by the
    // unmount itself. The write finishes later, hence the waitFor.
    screen.unmount();
    await waitFor(async () => expect(await stored()).toMatchObject({ quantity, userModifiedQuantity: 1 }));
  },
);

test('a quantity is stored in the unit that stood there at its first key', async () => {
  await tables.BillingUnitsOfMeasure.saveEntityLocally({ billingUnitOfMeasureID: 'day', name: 'Day' });
  await open({}, { lineItem: { assignmentID: 'line' }, billAsType: { name: 'Welder' } });
  const officeChooses = (billingUnitOfMeasureID: string) =>
    act(() => tables.Assignments.changeEntity('line', { billingUnitOfMeasureID }));
  // Before any typing the field follows the database: its test ID changes from Hour to Day. The
  // first key, "6", then fixes the unit. When the office goes back to hours the field is still
  // found as Day, and 6.5 is stored as days, as 6.5 hours would be a different amount.
  await officeChooses('day');
  fireEvent.changeText(await screen.findByTestId('Day'), '6');
  await officeChooses('hour');
  fireEvent.changeText(screen.getByTestId('Day'), '6.5');
  screen.unmount();
  await waitFor(async () =>
    expect(await stored()).toMatchObject({ quantity: 6.5, billingUnitOfMeasureID: 'day' }),
  );
});

test('the editor of a purchase refuses an empty cost, and leaves alone what has changed under it', async () => {
  const part = { id: BILL_AS_TYPE_ID_ON_SITE_PURCHASE, name: 'Purchase' };
  await open({ specialInstructions: 'Rope', costPerUnit: 4, rate: 4 }, { part });
  fireEvent.press(screen.getByRole('button', { name: /Purchase/ }));
  const cost = await screen.findByTestId(translator('scenes.jobs.joblineitems.onsitepurchase.cost'));

  // An empty cost brings up the alert and leaves the editor open, so the same field can be filled
  // in afterwards.
  fireEvent.changeText(cost, '');
  fireEvent.press(screen.getByTestId('Save'));
  await waitFor(() => expect(currentAlert()?.title).toBe('Validation Error'));

  // Changes the instructions while the editor is open. The save that follows must write the new
  // cost to both costPerUnit and rate but keep "Long rope", so it may not write back the "Rope" it
  // was opened with.
  await act(() => tables.Assignments.setSpecialInstructions('line', 'Long rope'));
  fireEvent.changeText(cost, '12.5');
  fireEvent.press(screen.getByTestId('Save'));
  await screen.findByText('$ 12.50');
  expect(await stored()).toMatchObject({ costPerUnit: 12.5, rate: 12.5, specialInstructions: 'Long rope' });
});

// Each row gives status, owner, the two rights and the expected reason, where null means that the
// timer is open. An approved timer is closed even with both rights. For a submitted one, just the
// right that fits its owner counts: the last two rows show that lacking the other right does no
// harm.
test.each([
  [APPROVED, 'me', true, true, 'timerdisabledapprovedmessage'],
  [SUBMITTED, 'other', true, false, 'timerdisabledcoworkermessage'],
  [SUBMITTED, 'me', false, true, 'timerdisabledmessage'],
  [SUBMITTED, 'me', true, false, null],
  [SUBMITTED, 'other', false, true, null],
])(
  'a timer of status %s of %s, own ones open: %s, those of others: %s',
  (status, employeeID, own, others, reason) => {
    const rights = { isCurrentEmployeeTimersEditable: own, isCoworkerTimersEditable: others };
    expect(whyClosed({ status, employeeID }, { ...rights, currentEmployee: { employeeID: 'me' } })).toBe(
      reason,
    );
  },
);
