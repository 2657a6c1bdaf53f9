/*
 * Runs AssetJobsNavigator against a real test database and store, inside a small stack that stands
 * in for the asset screen. The rows are saved before the render, then the test walks from the list
 * to the info of one job.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { AssetDetailsRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { noHeader } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { AssetJobsNavigator } from './AssetJobsNavigator';

withDatabase();

const { Navigator, Screen } = createStack();

test('the jobs that use an asset are listed once each, and open with their first three documents', async () => {
  // createdOn rises with the ID, from 1 May for file 1 to 4 May for file 4, so the newest three
  // are Plans 4, 3 and 2.
  const fileIDs = ['1', '2', '3', '4'];
  await tables.File.saveEntitiesLocally(
    fileIDs.map((fileID) => ({ fileID, name: `Plan ${fileID}`, createdOn: `2024-05-0${fileID}T08:00:00Z` })),
  );
  await tables.Jobs.saveEntitiesLocally([
    { jobID: 'trench', name: 'Trench', fileIDs },
    { jobID: 'survey', name: 'Survey' },
  ]);
  // Two assignments tie the digger to Trench, which must still give one row. The sole assignment
  // of Survey is cancelled, so that job must stay off the list.
  await tables.Assignments.saveEntitiesLocally([
    { assignmentID: 'a', jobID: 'trench', assetID: 'digger', cancelled: 0 },
    { assignmentID: 'b', jobID: 'trench', assetID: 'digger', cancelled: 0 },
    { assignmentID: 'c', jobID: 'survey', assetID: 'digger', cancelled: 1 },
  ]);
  render(
    <Provider store={store}>
      <StackWindow onClose={() => undefined}>
        <Navigator screenOptions={noHeader}>
          <Screen
            name={AssetDetailsRoute.ASSET_JOBS_NAVIGATOR}
            component={AssetJobsNavigator}
            initialParams={{ asset: { assetID: 'digger' }, onModalClose: () => undefined }}
          />
        </Navigator>
      </StackWindow>
    </Provider>,
  );
  // findByText fails on more than one match, so this also proves that Trench is not listed twice.
  const job = await screen.findByText('Trench');
  expect(screen.queryByText('Survey')).not.toBeOnTheScreen();

  fireEvent.press(job);
  await screen.findByText('Plan 4');
  // Plan 1 is the oldest of the four and appears after the button has been pressed.
  expect(screen.queryByText('Plan 1')).not.toBeOnTheScreen();
  fireEvent.press(screen.getByTestId('DocumentsShowMoreButton'));
  await screen.findByText('Plan 1');
});
