import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  setTimerConfigurationModalHelper,
  TimerConfigurationModalHelper,
} from '@/app/constants/timerConfiguration';
import { APPROVED } from '@/app/constants/timers';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { EditAssignmentTimers } from './EditAssignmentTimers';

withDatabase();
doubleTap.interval = 0;

const onSave = jest.fn();

/** Opens the editor of Bob's timer, which the office then approves. */
async function openAndApprove(edited: boolean) {
  await storeJobWork();
  setTimerConfigurationModalHelper(
    new TimerConfigurationModalHelper({
      value: { associations: { [EntityTypeID.JOBS]: { visible: true } } },
    }),
  );
  const stored = await tables.Timers.getTimerViewsByAssignment('weld');
  const open = stored.find(({ status }) => status !== APPROVED)!;
  render(
    <Provider store={store}>
      <EditAssignmentTimers
        title="Welding"
        timers={[{ ...open, edited }]}
        assignment={{ assignmentID: 'weld', jobID: 'job' }}
        onCancelPressed={jest.fn()}
        onSavePressed={onSave}
      />
    </Provider>,
  );
  await screen.findByText(open.employeeName!);
  await tables.Timers.changeEntity(open.timerID!, { status: APPROVED });
  fireEvent.press(screen.getByText(/^save$/i));
}

test('a timer that was approved while the editor was open stops the save once, if it was edited', async () => {
  await openAndApprove(true);
  await waitFor(() => expect(JSON.stringify(currentAlert())).toMatch(/approved/i));
  expect(onSave).not.toHaveBeenCalled();
  answerAlert(currentAlert()!, null);
  fireEvent.press(screen.getByText(/^save$/i));
  await waitFor(() => expect(onSave.mock.lastCall?.[0]).toMatchObject([{ edited: false }]));
  onSave.mockClear();
  screen.unmount();

  await openAndApprove(false);
  await waitFor(() => expect(onSave).toHaveBeenCalled());
  await tables.Timers.saveTimerEmployeeAssociationViews(onSave.mock.lastCall[0]);
  expect(await tables.TimerAssociations.getTimerAssociationsByTimerID("bob's", EntityTypeID.JOBS)).toEqual(
    [],
  );
});
