import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { APPROVED } from '@/app/constants/timers';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { currentAlert } from '@/platform/alerts';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { EditAssignmentTimers } from './EditAssignmentTimers';

withDatabase();

test('an edited timer that was approved while the editor was open stops the save', async () => {
  await storeJobWork();
  const stored = await tables.Timers.getTimerViewsByAssignment('weld');
  const open = stored.find(({ status }) => status !== APPROVED)!;
  const onSave = jest.fn();
  render(
    <Provider store={store}>
      <EditAssignmentTimers
        title="Welding"
        timers={[{ ...open, edited: true }]}
        assignment={{ assignmentID: 'weld', jobID: 'job' }}
        onCancelPressed={jest.fn()}
        onSavePressed={onSave}
      />
    </Provider>,
  );
  await screen.findByText(open.employeeName!);
  await tables.Timers.changeEntity(open.timerID!, { status: APPROVED });

  fireEvent.press(screen.getByText(/^save$/i));
  await waitFor(() => expect(JSON.stringify(currentAlert())).toMatch(/approved/i));
  expect(onSave).not.toHaveBeenCalled();
});
