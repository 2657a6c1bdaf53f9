/*
 * Opens the details of one made-up employee from a button, inside the wrapper that prepares the
 * sample rows.
 */
import { useState } from 'react';

import { Button } from '../../controls/Button';
import { EmployeeDetailsModalScreen } from '../../people/EmployeeDetailsModalScreen';
import { Example } from '../Example';
import { WithSampleRows } from '../WithSampleRows';

const employee = { employeeID: 'ana', firstName: 'Ana', lastName: 'Núñez', phone: '555 0100', email: '' };

export function People() {
  // The window is mounted only while this is true, so each opening starts with fresh state inside
  // it.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <WithSampleRows>
      <Example state="A person to call, without a mail address">
        <Button text="Ana Núñez" onPress={() => setIsOpen(true)} />
        {isOpen ? (
          <EmployeeDetailsModalScreen employee={employee} onBackPressed={() => setIsOpen(false)} />
        ) : null}
      </Example>
    </WithSampleRows>
  );
}
