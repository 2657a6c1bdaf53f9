/*
 * Runs `readJobInfo` and `readAssignment` against records saved locally, and checks what they
 * leave out. The first half covers a job's contacts, locations and service tickets, the second the
 * forms that an assignment requires. The second half builds on the job saved in the first, so the
 * order of the steps matters.
 */
import { readAssignment } from '@/app/jobs/assignment/readAssignment';
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { readJobInfo } from './readJobInfo';

withDatabase();

test('what the office has withdrawn is neither shown as valid nor asked for again', async () => {
  // The job names its contact and location in capitals while their own records use small letters,
  // so the test also proves that IDs match whatever their case.
  await tables.Jobs.saveEntityLocally({
    jobID: 'job',
    name: 'Culvert',
    contactIDs: ['ANN'],
    locationIDs: ['SITE'],
  });
  await tables.Contacts.saveEntityLocally({ contactID: 'ann' });
  await tables.JobLocations.saveEntityLocally({ jobLocationID: 'site' });
  // The tickets differ only in `deleted`, so the flag alone must keep 'void' out of the result.
  await tables.ServiceTickets.saveEntitiesLocally([
    { serviceTicketID: 'valid', jobID: 'job' },
    { serviceTicketID: 'void', jobID: 'job', deleted: true },
  ]);
  const { serviceTickets, contacts, locations } = await readJobInfo((await tables.Jobs.getEntity('job'))!);
  expect([contacts, locations]).toMatchObject([[{ contactID: 'ann' }], [{ jobLocationID: 'site' }]]);
  expect(serviceTickets.map(({ serviceTicketID }) => serviceTicketID)).toEqual(['valid']);

  // 'By a Colleague' stands for a form that is completed but has no submission stored here. Its
  // case differs from the required ID on purpose.
  await tables.Assignments.saveEntityLocally({
    assignmentID: 'line',
    jobID: 'job',
    requiredFormIDs: ['done', 'missing', 'by a colleague', 'draft'],
    completedFormTemplateIDs: ['By a Colleague'],
  });
  // All four templates are deleted, so what is expected below holds for withdrawn templates.
  await tables.FormTemplate.saveEntitiesLocally(
    ['done', 'missing', 'by a colleague', 'draft'].map((formTemplateID) => ({
      formTemplateID,
      name: formTemplateID,
      deleted: true,
    })),
  );
  await tables.FormSubmission.saveEntitiesLocally(
    ['done', 'draft'].map((formTemplateID) => ({
      formSubmissionID: `${formTemplateID} form`,
      formTemplateID,
      assignmentID: 'line',
      isSubmitted: formTemplateID === 'done',
    })),
  );
  const line = await readAssignment({ assignmentID: 'line' });
  // Matching an array checks its length and order too: 'by a colleague' must be absent, and
  // 'missing' must come before the forms that have a submission.
  expect(line!.inspections).toMatchObject([
    { formTemplateID: 'missing' },
    { formTemplateID: 'done', formSubmissionID: 'done form' },
    { formTemplateID: 'draft', formSubmissionID: 'draft form' },
  ]);
});
