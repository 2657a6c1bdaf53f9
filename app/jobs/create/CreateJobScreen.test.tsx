import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { withDatabase } from '@/testing/withDatabase';
import { CreateJobNavigator } from './CreateJobNavigator';

withDatabase();
doubleTap.interval = 0;

test('a new description leaves the client, the contacts and the sites that the office names meanwhile', async () => {
  await tables.Client.saveEntitiesLocally([
    { clientID: 'MILLS', name: 'Mills' },
    { clientID: 'port', name: 'Port' },
  ]);
  const chosen = { jobStatusID: 'open', regionID: 'north', ownerID: 'ann' };
  const job = { jobID: 'job', name: 'Yard', clientID: 'mills', contactIDs: ['mia'], locationIDs: ['mill'] };
  await tables.Jobs.saveEntityLocally({ ...job, ...chosen });
  const close = jest.fn();
  const view = (row: JobRow) => (
    <Provider store={store}>
      <CreateJobNavigator data={{ jobData: row }} onModalClose={close} />
    </Provider>
  );
  render(view((await tables.Jobs.getEntity('job'))!));
  fireEvent.changeText(await screen.findByLabelText(/^Job Description/), 'Dig');

  const news = { clientID: 'PORT', contactIDs: '["pat"]', locationIDs: '["quay"]' };
  await tables.Jobs.saveEntityLocally({
    ...(await tables.Jobs.getEntity('job')),
    ...news,
  } as Partial<JobRow>);
  screen.rerender(view((await tables.Jobs.getEntity('job'))!));
  fireEvent.press(screen.getByText('NEXT'));
  fireEvent.press(await screen.findByText('SAVE'));
  await waitFor(() => expect(close).toHaveBeenCalled());
  expect(await tables.Jobs.getEntity('job')).toMatchObject({ ...news, description: 'Dig' });
});
