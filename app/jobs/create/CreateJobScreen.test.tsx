/*
 * Drives the whole create-job window through CreateJobNavigator against a test database, from
 * typing in the form to saving in the builder. Before each test a job and two clients are stored,
 * the window is drawn for that job and a description is typed, so both tests start with one
 * unsaved edit. One test follows that edit into the database, the other follows the back key out
 * of the window.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Modal } from 'react-native';
import { Provider } from 'react-redux';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { withDatabase } from '@/testing/withDatabase';
import { CreateJobNavigator } from './CreateJobNavigator';

withDatabase();
doubleTap.interval = 0;
const close = jest.fn();
const view = (row: JobRow) => (
  <Provider store={store}>
    <CreateJobNavigator data={{ jobData: row }} onModalClose={close} />
  </Provider>
);

beforeEach(async () => {
  close.mockClear();
  // The client's id is stored as 'MILLS' while the job below refers to 'mills', so the form opens
  // on ids that differ in case.
  await tables.Client.saveEntitiesLocally([
    { clientID: 'MILLS', name: 'Mills' },
    { clientID: 'port', name: 'Port' },
  ]);
  const chosen = { jobStatusID: 'open', regionID: 'north', ownerID: 'ann' };
  const job = { jobID: 'job', name: 'Yard', clientID: 'mills', contactIDs: ['mia'], locationIDs: ['mill'] };
  await tables.Jobs.saveEntityLocally({ ...job, ...chosen });
  render(view((await tables.Jobs.getEntity('job'))!));
  fireEvent.changeText(await screen.findByLabelText(/^Job Description/), 'Dig');
});

test('a new description leaves the client, the contacts and the sites that the office names meanwhile', async () => {
  // Stored after the form was opened: the form still holds the old client, contact and site, and
  // saving must not write these back.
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

test('the back key leads from the builder to the form, and asks before it drops what was typed there', async () => {
  // The innermost window is the last Modal in the tree, and requestClose is the event that
  // Android's back key raises on it.
  const back = () => fireEvent(screen.UNSAFE_getAllByType(Modal).at(-1)!, 'requestClose');
  fireEvent.press(screen.getByText('NEXT'));
  await screen.findByText('SAVE');
  back();
  expect(screen.queryByText('SAVE')).not.toBeOnTheScreen();
  back();
  expect([close.mock.calls, currentAlert()?.title]).toEqual([[], 'Unsaved Changes']);
  // Until this answer `close` has not been called; the second button is the one that lets the
  // window go.
  answerAlert(currentAlert()!, currentAlert()!.buttons[1]!);
  expect(close).toHaveBeenCalledTimes(1);
});
