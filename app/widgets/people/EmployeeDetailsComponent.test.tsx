/*
 * Checks with stored records which contact details are shown and what pressing them opens, for an
 * employee whose phone is null and whose email is an empty string.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';

import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { EmployeeDetailsComponent } from './EmployeeDetailsComponent';

beforeAll(async () => {
  // A database file of its own, closed and deleted after the tests, so its people don't turn up
  // elsewhere.
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'people.db' });
  await tables.User.saveData([{ userID: 'u', employeeID: 'e', phoneNumber: '5550100', email: 'ana@a.test' }]);
  await tables.Employee.saveData([{ employeeID: 'e', firstName: 'Ana', phone: null, email: '' }]);
});
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'people.db' });
});

test("the user's number stands in for a missing one of the employee, not for one that was emptied", async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  // Just the employee is given, so the number can come from nowhere but the user record that is
  // looked up by `employeeID`.
  render(<EmployeeDetailsComponent employee={{ employeeID: 'e', phone: null, email: '' }} />);
  fireEvent.press(await screen.findByText('5550100'));
  expect(screen.getByText('No email address')).toBeTruthy();
  fireEvent.press(screen.getByTestId('email'));
  // Lets promise callbacks that are already queued run, so that a call started by the email press
  // could still be recorded.
  await Promise.resolve();
  // The whole list of calls is compared: the phone was opened once and the empty email opened
  // nothing.
  expect(open.mock.calls).toEqual([['tel:5550100']]);
});
