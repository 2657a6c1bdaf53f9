/*
 * Runs the form tables against a database that gets three templates before each test and is
 * deleted after it. The first tests follow a form through saving, merging with later changes, and
 * expiry; the others cover the lists it appears in, the templates with their categories, and the
 * tasks that forms raise. Submissions are built with readable IDs, and ids reduces results to
 * these, so that an expectation states the order as well as the content.
 */
import dayjs from 'dayjs';

import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { updateFormSubmissionForJob } from './linkFormSubmission';

const { Assignments, CertificationInstancesTable, FormItem, FormSubmission, FormTemplate, User } = tables;

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'formSubmissions.db' });
  // One template has a category, one has none, and one is deleted. The quotes, the percent sign
  // and the accent in check have to survive the JSON text that the submission queries build.
  await FormTemplate.saveData([
    { formTemplateID: 'check', name: 'b "check" 100%', title: 'É', formTemplateCategoryID: 'daily' },
    { formTemplateID: 'loose', name: 'A loose one' },
    { formTemplateID: 'old', name: 'c', deleted: 1 },
  ]);
});
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'formSubmissions.db' });
});

/**
 * Counted from now because the lists of recent forms compare with the current date; fixed times
 * would drop out of them sooner or later.
 */
const daysAgo = (days: number) => dayjs().subtract(days, 'day').format();
/**
 * Without other values this is a submitted form of check, three days old. It has no updatedOn, so
 * its age is judged by createdOn.
 */
const submission = (formSubmissionID: string, values: object = {}) => ({
  formSubmissionID,
  formTemplateID: 'check',
  name: formSubmissionID,
  createdOn: daysAgo(3),
  isSubmitted: 1,
  ...values,
});
const ids = (rows: readonly { formSubmissionID: string | null }[]) => rows.map((row) => row.formSubmissionID);

test('each save sends the whole form with all its answers', async () => {
  const form = {
    ...(await FormSubmission.getNewRecord()),
    formTemplateID: 'check',
    formSubmissionSettings: [],
  };
  const { formSubmissionID } = form;
  await FormSubmission.saveEntity(form, undefined, true);
  const answer = { formSubmissionID, componentType: 'input' };
  // Each answer tries one conversion. A checkbox with null is sent as 'false' and one with 1 as
  // 'true', while the text 'True' stays as it is; an array becomes JSON text, and an input with
  // null becomes empty text. The sixth answer belongs to another form and must not be sent.
  await FormItem.saveEntitiesLocally([
    { ...answer, formItemID: '1', componentType: 'checkbox', value: null, isVisible: true },
    { ...answer, formItemID: '2', componentType: 'checkbox', value: 1 as never },
    { ...answer, formItemID: '3', componentType: 'checkbox', value: 'True' },
    { ...answer, formItemID: '4', value: ['a', 'b'] as never, fileIDs: ['f'] },
    { ...answer, formItemID: '5', value: null, signatureData: 'data:', formItemRelatedEntityValues: '[{}]' },
    { ...answer, formItemID: '6', formSubmissionID: 'another' },
  ]);
  // The creation is still queued, so this save adds neither a second post nor a patch. The one
  // post carries the form as it is now, with its five answers.
  await FormSubmission.saveEntity({ ...form, isSubmitted: true }, undefined, true);

  const { posts, patches } = await databaseService.getPostables();
  expect([posts.length, patches.length]).toEqual([1, 0]);
  const body = JSON.parse(String(posts[0]!.postBody));
  expect(body).toMatchObject({
    type: 'create-formsubmission',
    id: formSubmissionID,
    formSubmissions: [{ formSubmissionID, isSubmitted: true, deleted: false, formSubmissionSettings: [] }],
    formItems: [
      { value: 'false', isVisible: true, isRequired: false, fileIDs: null },
      { value: 'true' },
      { value: 'True' },
      { value: '["a","b"]', fileIDs: ['f'] },
      { value: '', formItemRelatedEntityValues: [{}] },
    ],
  });
  // The match above ignores extra properties, so what has to stay out of the body is checked
  // separately.
  expect(body.formSubmissions[0]).not.toHaveProperty('patchID');
  expect(body.formItems[4]).not.toHaveProperty('signatureData');

  await FormItem.deleteFormItemsByFormSubmission(formSubmissionID!);
  // The answer left over is the one of the other form.
  expect(await FormItem.db.getData2('FormItem', FormItem.getSelectionListItemsQuery())).toHaveLength(1);
  // A post whose form isn't stored has to fail with an error instead of giving a body.
  await expect(
    FormSubmission.getPostBody({ postID: 'x', entityID: 'x', entityType: 'FormSubmission', modDate: 0 }),
  ).rejects.toThrow('no row x');
});

test('the save of a form that was open for long keeps what has become of its row meanwhile', async () => {
  // This object plays the copy that is held while the form is open: it keeps the name Old and
  // knows no job, whatever becomes of the row.
  const form = { ...(await FormSubmission.getNewRecord()), formSubmissionID: 'open', name: 'Old' };
  await FormSubmission.saveEntity(form, undefined, true);
  const meanwhile = { jobID: 'job', name: 'New', firstSubmittedOn: '2026-01-01T00:00:00Z' };
  await FormSubmission.changeEntity('open', meanwhile);
  const now = '2026-02-02T00:00:00Z';
  // The whole outdated copy is saved, with a first submission time of its own that competes with
  // the one already in the row.
  const submitted = { ...form, isSubmitted: true, firstSubmittedOn: now, lastSubmittedOn: now };
  await FormSubmission.saveEntity(submitted, undefined, true);

  // The job and the new name survive because the copy hadn't changed them. The first submission
  // keeps its earlier time although the copy brings another, and only the last one moves to now.
  const expected = { ...meanwhile, lastSubmittedOn: now };
  // The row holds isSubmitted as 1, whereas the body below has to carry true.
  expect(await FormSubmission.getEntity('open')).toMatchObject({ ...expected, isSubmitted: 1 });
  const [post] = (await databaseService.getPostables()).posts;
  expect(JSON.parse(String(post?.postBody)).formSubmissions).toMatchObject([
    { ...expected, isSubmitted: true },
  ]);
});

test('a form fetched to be looked at goes after a week, unless it was worked on', async () => {
  // Saved without the second argument, so this form is not merely fetched. Fetching it again below
  // must not make it expire.
  await FormSubmission.saveEntityLocally(submission('own'));
  // Sets the clock back eight days during the fetches, so that a lifetime of one week is over once
  // the clock is restored.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 8 * 86_400_000);
  await FormSubmission.saveEntitiesLocally(
    ['own', 'seen', 'edited', 'linked'].map((id) => submission(id)),
    true,
  );
  const answer = (id: string) => ({ formItemID: id, formSubmissionID: id, value: 'x' });
  // The last answer has fileIDs that aren't valid JSON. It must neither stop the others from being
  // stored nor escape the removal.
  await FormItem.saveEntitiesLocally(
    [answer('seen'), answer('edited'), { ...answer('seen'), formItemID: 'broken', fileIDs: '[' }],
    true,
  );
  clock.mockRestore();

  const edited = (await FormSubmission.getEntity('edited'))!;
  // Saving again without the second argument counts as work on the form. It clears the answer's
  // expiry, as the null at the end of the test shows.
  await FormItem.saveEntitiesLocally([(await FormItem.getEntity('edited'))!]);
  await FormSubmission.saveEntity(edited, undefined, true);
  // Taken before the description changes, so the form is linked to the job from an outdated copy.
  // The patch has to hold the jobID alone, or the old description would go out with it.
  const [picked] = await FormSubmission.getFormSubmissionsByIDs(['linked']);
  await FormSubmission.saveEntityLocally({ ...picked!, description: 'Newer' }, true);
  await updateFormSubmissionForJob({ formSubmission: picked! }, 'job');
  const { patches } = await databaseService.getPostables();
  expect(patches.map((patch) => JSON.parse(String(patch.changes)).patch.changes)).toEqual([{ jobID: 'job' }]);
  // With both queues empty, a form that survives the removal can't owe it to something that still
  // waits to be sent.
  await databaseService.deleteEntitiesByQuery({ tableName: 'POST', query: 'DELETE FROM POST' });
  await databaseService.deleteEntitiesByQuery({ tableName: 'PATCH', query: 'DELETE FROM PATCH' });

  // Set up after the two deletions above, so that it records only those of the removal. It still
  // lets them run.
  const deletions = jest.spyOn(databaseService, 'deleteEntitiesByQuery');
  await Database.removeAllExpiredData();
  // It runs at each start, and there are answers by the hundred thousand.
  for (const [{ tableName, query, values }] of deletions.mock.calls) {
    // Asks SQLite how it would run the deletion, without running it again. The first step has to
    // name the index on expirationDate.
    const plan = await databaseService.getEntitiesByQuery({
      tableName,
      query: `EXPLAIN QUERY PLAN ${query}`,
      values,
    });
    expect(plan[0]?.detail).toContain(`${tableName}_with_expirationDate`);
  }
  // The loop would also pass if nothing had been deleted, so this makes sure that it had something
  // to check.
  expect(deletions).toHaveBeenCalled();
  deletions.mockRestore();
  // The forms come back by name, not in the order asked for. Only seen is gone, and both of its
  // answers with it.
  expect(ids(await FormSubmission.getFormSubmissionsByIDs(['seen', 'own', 'linked', 'edited']))).toEqual([
    'edited',
    'linked',
    'own',
  ]);
  expect(await FormItem.getEntity('seen')).toBeNull();
  expect(await FormItem.getEntity('broken')).toBeNull();
  expect(await FormItem.getEntity('edited')).toMatchObject({ value: 'x', expirationDate: null });
});

test('submissions are found by what they belong to, unless they are gone', async () => {
  await User.saveData([{ userID: 'u', firstName: 'Zoë', lastName: "O'Neil" }]);
  // The assignment names its template in capitals, so the match has to ignore letter case.
  await Assignments.saveData([{ assignmentID: 'item', jobID: 'job', requiredFormIDs: ['CHECK', 'old'] }]);
  await CertificationInstancesTable.saveData([
    { certificationInstanceID: 'c', nextSubmittedFormIDs: ['of task', 'gone'] },
  ]);
  // The ages lie on both sides of a month. The form of item was made 40 days ago but changed
  // yesterday, so it counts as recent; long ago was never changed, and its 33 days are more than
  // the longest month.
  await FormSubmission.saveData([
    submission('of job', { jobID: 'job', updatedOn: daysAgo(2), createdOn: daysAgo(2) }),
    submission('of item', { assignmentID: 'item', updatedOn: daysAgo(1), createdOn: daysAgo(40) }),
    submission('of task', { taskID: 'task', createdByUserID: 'u' }),
    submission('free', { createdOn: daysAgo(27) }),
    submission('long ago', { createdOn: daysAgo(33) }),
    submission('gone', { taskID: 'task', deleted: 1 }),
    submission('begun on an old one', {
      ...{ jobID: 'old job', formTemplateID: 'old', isSubmitted: 0, createdOn: daysAgo(35) },
    }),
    submission('on an old one', { jobID: 'old job', formTemplateID: 'old', createdOn: daysAgo(40) }),
  ]);
  // Two answers of one form name the asset, and the form must still be listed once.
  await FormItem.saveData(
    ['1', '2'].map((formItemID) => ({ formItemID, formSubmissionID: 'free', value: 'ASSET' })),
  );

  // The deleted form has the same task, so an empty rest shows that it was left out.
  const [view, ...others] = await FormSubmission.getFormSubmissionViewsByTask('task');
  expect(others).toEqual([]);
  expect(view).toMatchObject({ formSubmissionID: 'of task', userID: 'u', firstName: 'Zoë' });
  expect(JSON.parse(view!.FormTemplate)).toEqual({
    formTemplateID: 'check',
    name: 'b "check" 100%',
    title: 'É',
  });

  // The form of item has no job of its own and is found through its assignment. It comes first
  // because this list goes by the last change: yesterday against two days ago.
  expect(ids(await FormSubmission.getFormSubmissionsByJob('job'))).toEqual(['of item', 'of job']);
  expect(ids(await FormSubmission.getFormSubmissionsByJob('old job'))).toEqual([
    ...['begun on an old one', 'on an old one'],
  ]);
  expect(ids(await FormSubmission.getFormSubmissionViewsByAssignmentQuery('item'))).toEqual(['of item']);
  expect(ids(await FormSubmission.getFormSubmissionsByAssetOffline('asset'))).toEqual(['free']);
  // The instance also names the deleted form, which is not returned.
  expect(ids(await FormSubmission.getFormSubmissionsForCertificationInstance('c'))).toEqual(['of task']);
  // Chosen by the last change but sorted by creation: 2, 3, 27 and 40 days ago.
  expect(ids(await FormSubmission.getFormSubmissionViewsRecents(true, false))).toEqual([
    ...['of job', 'of task', 'free', 'of item'],
  ]);
  // The other three recent forms have a job, a task or an assignment.
  expect(ids(await FormSubmission.getFormSubmissionViewsRecents(true, true))).toEqual(['free']);
  // The one open form is 35 days old and no user is given whose old drafts would count, so nothing
  // is left.
  expect(await FormSubmission.getFormSubmissionViewsRecents(false, false)).toEqual([]);

  // A template that was deleted since is still required. Sorting makes the check independent of
  // the order of the rows.
  const required = await FormTemplate.getFormTemplatesRequiredByAssignment('item');
  expect(required.map((template) => template.formTemplateID).sort()).toEqual(['check', 'old']);
});

test('templates stand in their categories with their drafts, and every save of a form tells the new number', async () => {
  const category = (id: string, categoryID: string | null = null) => ({
    formTemplateCategoryID: id,
    name: id,
    categoryID,
  });
  // The two children write their parent's ID in different letter case and have to meet under the
  // same one. At the top, daily counts because a template lies in it, while empty has neither
  // template nor child and is missing.
  await tables.FormTemplateCategories.saveData([
    category('daily'),
    category('Parent'),
    category('a', 'parent'),
    category('B', 'Parent'),
    category('empty'),
  ]);
  const named = (rows: readonly { name: string | null }[]) => rows.map((row) => row.name);
  expect(named(await tables.FormTemplateCategories.getFormTemplateCatagoriesByTopLevel())).toEqual([
    ...['Parent', 'daily'],
  ]);
  expect(named(await tables.FormTemplateCategories.getFormTemplateCatagoriesByCategoryID('parent'))).toEqual([
    ...['a', 'B'],
  ]);

  // Subscribes before the save so that its news can't be missed. Null and lists in which no
  // template has open forms are passed over, since they don't yet show the drafts.
  const published = new Promise((resolve) => {
    const subscription = FormTemplate.type.subject.subscribe((rows) => {
      if (!(rows as { count?: number }[] | null)?.some?.((row) => row.count)) return;
      subscription.unsubscribe();
      resolve(rows);
    });
  });
  const draft = { isSubmitted: 0, createdByUserID: 'u' };
  await FormSubmission.saveEntitiesLocally([
    submission('older', { ...draft, createdOn: daysAgo(9) }),
    submission('newer', draft),
    submission('deleted', { ...draft, deleted: 1 }),
    submission('sent', { createdByUserID: 'u' }),
  ]);
  // The submitted form isn't counted, but the deleted draft is. The order is by template name: A
  // loose one, b, c.
  expect(await published).toMatchObject([
    { formTemplateID: 'loose', count: 0 },
    { formTemplateID: 'check', formTemplateCategoryID: 'daily', count: 3 },
    { formTemplateID: 'old' },
  ]);
  expect(await FormTemplate.getFormTemplateDraftViewsByFormTemplateCategoryID('daily')).toMatchObject([
    { formTemplateID: 'check', draftCount: 2 },
  ]);
  // Without an argument the templates outside the categories are returned, the deleted one among
  // them.
  expect(await FormTemplate.getFormTemplateDraftViewsByFormTemplateCategoryID()).toMatchObject([
    { formTemplateID: 'loose', draftCount: 0 },
    { formTemplateID: 'old' },
  ]);
  // Two of these are past the month, but forgotten was begun by u and so stays in his recent
  // drafts, while the colleague's old one drops out of them.
  await FormSubmission.saveEntitiesLocally([
    submission('forgotten', { ...draft, createdOn: daysAgo(90), updatedOn: daysAgo(60) }),
    submission("a colleague's", { isSubmitted: 0, createdOn: daysAgo(12) }),
    submission("a colleague's old one", { isSubmitted: 0, createdOn: daysAgo(60) }),
    submission('withdrawn', { ...draft, formTemplateID: 'old', createdOn: daysAgo(5) }),
  ]);
  // One's own come first.
  expect(ids(await FormSubmission.getFormSubmissionDraftsByTemplate('CHECK', 'u'))).toEqual([
    ...['newer', 'older', 'forgotten', "a colleague's", "a colleague's old one"],
  ]);
  // Whoever is told of his drafts finds them all, and can finish those whose template was withdrawn.
  const own = ['newer', 'withdrawn', 'older', 'forgotten'];
  // SQLite takes a limit of -1 as no limit.
  const recent = async (onlyOwn: boolean) =>
    ids(await FormSubmission.getFormSubmissionViewsRecents(false, false, -1, 'u', onlyOwn));
  // Sorted by creation: 3, 5, 9, 12 and 90 days ago.
  expect(await recent(false)).toEqual(['newer', 'withdrawn', 'older', "a colleague's", 'forgotten']);
  expect(await recent(true)).toEqual(own);
  // This has to follow the comparison above, because sort reorders own in place.
  expect(ids(await FormSubmission.getDrafts('u')).sort()).toEqual(own.sort());
  expect(await FormSubmission.countDrafts('u')).toBe(own.length);
});

test('a folder that the office has deleted stays for as long as it leads to a template that it has not', async () => {
  const { FormTemplateCategories } = tables;
  // Each folder is mapped to its parent: site holds safety and 'empty too', and the other two are
  // roots.
  const folders = { site: null, safety: 'site', 'empty too': 'site', empty: null, withdrawn: null };
  await FormTemplateCategories.saveData(
    Object.entries(folders).map(([id, categoryID]) => ({
      formTemplateCategoryID: id,
      name: id,
      categoryID,
      deleted: 1,
    })),
  );
  // The live template in safety keeps safety and, above it, site. The one in withdrawn is itself
  // deleted, so it keeps nothing.
  await FormTemplate.saveData([
    { formTemplateID: 'ladder', name: 'Ladder', formTemplateCategoryID: 'safety' },
    { formTemplateID: 'rope', name: 'Rope', formTemplateCategoryID: 'withdrawn', deleted: 1 },
  ]);
  expect(await FormTemplateCategories.getFormTemplateCatagoriesByTopLevel()).toMatchObject([
    { name: 'site' },
  ]);
  // The sibling 'empty too' leads to no template and stays hidden.
  expect(await FormTemplateCategories.getFormTemplateCatagoriesByCategoryID('site')).toMatchObject([
    { name: 'safety' },
  ]);
});

test('a task raised by a form names who filled it, by the employee or else by the user', async () => {
  await User.saveData([{ userID: 'u', firstName: 'Zoë', lastName: 'User' }]);
  await tables.Employee.saveData([{ employeeID: 'e', firstName: 'Zoé' }]);
  const raised = { taskID: 'task', formName: 'Check', createdByID: 'u' };
  // The first row finds both people and the second only the user. The third names no employee and
  // a user who isn't stored, and the fourth is deleted.
  await tables.FormTasks.saveData([
    { ...raised, formTaskID: '1', createdByEmployeeID: 'e' },
    { ...raised, formTaskID: '2', createdByEmployeeID: 'unknown' },
    { ...raised, formTaskID: '3', createdByID: 'unknown' },
    { ...raised, formTaskID: '4', deleted: 1 },
  ]);
  const views = await tables.FormTasks.getFormTaskViewsByTaskID('task');
  // The employee has no last name, so the first row takes it from the user. The query sets no
  // order, which is why the result is sorted here.
  expect(views.map((view) => [view.formTaskID, view.userID, view.firstName, view.lastName]).sort()).toEqual([
    ['1', 'u', 'Zoé', 'User'],
    ['2', 'u', 'Zoë', 'User'],
    ['3', null, null, null],
  ]);
});
