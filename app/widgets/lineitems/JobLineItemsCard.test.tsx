/*
 * Stores an assignment with its form submissions, reads it back as a labour card and checks the
 * count of open forms that the card shows.
 */
import { render, screen } from '@testing-library/react-native';

import { tables } from '@/KorvaneLib/Database/registry';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { JobLineItemsCard } from './JobLineItemsCard';

withDatabase();

test('a required form counts as done as soon as it was filled in here, and not as a draft', async () => {
  await storeJobWork();
  const weld = await tables.Assignments.getEntity('weld');
  // Of four required forms one is done by the server's list and one by the submission below;
  // 'draft' and 'never' stay open, hence '2 Forms'.
  await tables.Assignments.saveEntityLocally({
    ...weld,
    requiredFormIDs: ['by the server', 'here', 'draft', 'never'],
    completedFormTemplateIDs: ['by the server'],
  });
  await tables.FormSubmission.saveEntitiesLocally(
    ['here', 'draft'].map((formTemplateID) => ({
      formSubmissionID: formTemplateID,
      formTemplateID,
      assignmentID: 'weld',
      isSubmitted: formTemplateID === 'here',
    })),
  );
  // Read through the query, so that the submissions stored here count.
  const [card] = await tables.Assignments.getLaborCards('job', {});
  render(<JobLineItemsCard lineItem={card!} />);
  expect(screen.getByText('2 Forms')).toBeTruthy();
});
