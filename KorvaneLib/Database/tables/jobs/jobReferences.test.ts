/*
 * Checks the reads and writes of job locations, job templates and line item comments against a
 * real database file, created once and deleted at the end. The tests share it and clear nothing,
 * so each fills tables of its own. The last one counts the posts of the whole queue, so the tests
 * before it must save with the local calls, which queue none.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { getJobLocationsSelectionListQuery } from './JobLocationsTable';
import { getListOfJobTemplatesQuery } from './JobTemplatesTable';

const { AssignmentComments, JobLocations, JobTemplates } = tables;

beforeAll(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'jobReferences.db' }));
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'jobReferences.db' });
});

test('a location is shown on its job without a state too, and offered only by its name', async () => {
  await tables.States.saveEntityLocally({ stateID: 'ab', name: 'Alberta', abbreviation: 'AB' });
  await JobLocations.saveEntitiesLocally([
    { jobLocationID: 'yard 2', name: 'yard', street: 'b', stateID: 'ab' },
    { jobLocationID: 'yard 1', name: 'Yard', street: 'A' },
    { jobLocationID: 'nameless', name: '' },
    { jobLocationID: 'deleted', name: 'A', deleted: 1 },
  ]);
  const rows = await JobLocations.getJobLocationsByLocationIDs(['yard 1', 'yard 2']);
  // Sorting compares null as the text "null", which comes after "AB"; the order of the rows
  // themselves isn't checked.
  expect(rows.map((row) => row.abbreviation).sort()).toEqual(['AB', null]);
  const offered = await JobLocations.db.getData2('JobLocations', getJobLocationsSelectionListQuery());
  expect(offered.map((row) => [row.jobLocationID, row.state])).toEqual([
    ['yard 1', null],
    ['yard 2', 'Alberta'],
  ]);
  expect(await JobLocations.getSelectionListItems()).toHaveLength(2);
});

test('a template without anything in it is not offered', async () => {
  await JobTemplates.saveEntitiesLocally(
    ['b', 'A', 'empty', 'withdrawn'].map((name) => ({ jobTemplateID: name, name })),
  );
  await tables.BillAsTypes.saveEntitiesLocally(
    [0, 1].map((isActive) => ({ billAsTypeID: isActive ? 'crane' : 'old', isActive })),
  );
  // The template b has two rows and must still be offered once, empty has none, and withdrawn has
  // just one of the inactive type.
  await tables.JobTemplateBillAsTypes.saveEntitiesLocally(
    ['A', 'b', 'b', 'withdrawn'].map((jobTemplateID, index) => ({
      jobTemplateBillAsTypeID: `${index}`,
      jobTemplateID,
      billAsTypeID: jobTemplateID === 'withdrawn' ? 'old' : 'crane',
    })),
  );
  const offered = await JobTemplates.db.getData2('JobTemplates', getListOfJobTemplatesQuery());
  expect(offered.map((row) => row.name)).toEqual(['A', 'b']);
});

test('comments are saved once, all or none', async () => {
  await tables.Employee.saveEntityLocally({ employeeID: 'bo', firstName: 'Bo' });
  const write = async (comment: string, createdOn: string) => ({
    ...(await AssignmentComments.getNewRecord()),
    assignmentID: 'item',
    employeeID: 'bo',
    comment,
    createdOn,
  });
  const [first, second] = [await write('"First"', '2024-01-01'), await write('Second', '2024-01-02')];
  await AssignmentComments.saveAssignmentComments([first]);
  // The first comment has its row already, so the whole call fails. That the second can be saved
  // afterwards shows that the failed call left no row of it behind.
  await expect(AssignmentComments.saveAssignmentComments([second, first])).rejects.toThrow('not setup');
  const third = { ...(await write('Of the office', '2024-01-03')), employeeID: null };
  await AssignmentComments.saveAssignmentComments([second, third]);
  const comments = await AssignmentComments.getAssignmentCommentViews('item');
  expect(comments.map((row) => [row.comment, row.employeeFirstName])).toEqual([
    ['Of the office', null],
    ['Second', 'Bo'],
    ['"First"', 'Bo'],
  ]);
  // One post for each of the three comments: the failed call queued nothing.
  expect((await databaseService.getPostables()).posts).toHaveLength(3);
});
