/*
 * Opens the details of a sample employee in a modal screen from a button, within the sample rows.
 */
import { useState } from 'react';

import { Example } from '@/app/gallery/Example';
import { WithSampleRows } from '@/app/gallery/WithSampleRows';
import { Button } from '@/app/kit/controls/Button';
import { EmployeeDetailsModalScreen } from '@/app/widgets/people/EmployeeDetailsModalScreen';

const employee = { employeeID: 'ana', firstName: 'Ana', lastName: 'Núñez', phone: '555 0100', email: '' };

export function People() {
  // The screen is mounted just while this is true, so each opening starts afresh, and going back
  // removes it.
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
