/*
 * Checks how two people's edits to one draft come together. A helper opens the same stored draft
 * twice, saves her edits, lets him take them in and submits his form; the cases give it a base and
 * two edits, then look at the answer sent, the news he gets and the files newly queued. Tests that
 * must change the template or the stored rows midway go through the steps themselves.
 */
import { getAssetProfileData } from '@/app/create/assetProfile/assetProfileData';
import { tables } from '@/KorvaneLib/Database/registry';
import { always, ask, choices, machine, openForm, queued, sentAnswers, storeTemplate } from '@/testing/forms';
import type { FormItemRow } from '@/KorvaneLib/Database/tables/forms/FormItemTable';
import { withDatabase } from '@/testing/withDatabase';
import type { AnswerChange } from './answers';
import { createPost } from './createPost';
import type { LiveForm } from './LiveForm';
import { takeOthersAnswers } from './openForm';
import { withReviewedProfile } from './reviewedProfile';

const reviewed = { ...machine, dropdown: { source: 'Assets', assetProfileReview: true } };
const brakes = ask('brakes', 'input', { file: always, workOrder: always });
const tools = ask('tools', 'select_button', { multiSelect: true, options: choices('Wrench', 'Saw', 'File') });
const verdict = ask('verdict', 'select_button', { options: choices('Pass', 'Fail') });
const crates = ask('crates', 'input', { inputType: 'continuousScan' });
const sign = ask('sign', 'signature', { file: always });

withDatabase();
beforeEach(() => storeTemplate([[brakes, tools, verdict, crates, sign, reviewed]]));

/**
 * The IDs given are the whole list, so a photo of the base that is to stay must be named again.
 */
const photo = (...fileIDs: string[]): AnswerChange => ({
  attachments: fileIDs.map((fileID) => ({ fileID })),
  hasAttachment: true,
});

/** The same draft on two phones: hers is saved, his learns of it, and what he would submit is given. */
async function together(base: AnswerChange, hers: AnswerChange, his: AnswerChange, of = brakes) {
  const first = await openForm();
  first.updateItem(of, base);
  const { formSubmissionID } = await createPost(first.submission, false);
  // Both open before either edits, so that the two edits start from the same base.
  const [she, he] = [await openForm({ formSubmissionID }), await openForm({ formSubmissionID })] as [
    LiveForm,
    LiveForm,
  ];
  he.updateItem(of, his);
  she.updateItem(of, hers);
  await createPost(she.submission, false);
  // His edits are still in memory while hers are stored, so this is where the two meet; his submit
  // has to follow it.
  await takeOthersAnswers(he);
  const told = he.readNews().map(({ componentID, value }) => [componentID, value]);
  // Counted before his submit, so that files queued by the base and by her save drop out of
  // newFiles.
  const files = (await queued()).filter(({ entityType }) => entityType === 'File').length;
  await createPost(he.submission, true);
  const newFiles = (await queued()).filter(({ entityType }) => entityType === 'File').length - files;
  return { sent: (await sentAnswers())[of.componentID], told, newFiles };
}

// In the first case his value is as in the base, so hers is taken; in the second she has left it
// alone and his own stands, with the task description that neither has changed.
test.each([
  ['her value, his photo', { value: 'Pass' }, { value: 'Fail', taskDesc: 'Disc' }, photo('his')],
  ['his value, her photo', { value: 'Pass', taskDesc: 'Disc' }, photo('hers'), { value: 'Fail' }],
])('of one answer, each keeps what the other left alone: %s', async (_, base, hers, his) => {
  const { sent, told } = await together(base, hers, his);
  expect(sent).toMatchObject({ value: 'Fail', taskDesc: 'Disc', fileIDs: [expect.any(String)] });
  expect(told).toEqual([['brakes', 'Fail']]);
});

test('photos, ticks and codes are joined one by one, and a single choice is one', async () => {
  // The base has old and gone. She drops gone and he still lists it, yet it stays out, while one
  // photo from each is added.
  const photos = await together(photo('old', 'gone'), photo('old', 'hers'), photo('old', 'gone', 'his'));
  expect(photos).toMatchObject({ sent: { fileIDs: ['old', 'hers', 'his'] }, newFiles: 1 });
  const ticked = (...value: string[]) => ({ value });
  // She adds Wrench to Saw, he swaps Saw for File: his removal of Saw holds against her list,
  // which leaves Wrench and File.
  const ticks = await together(ticked('Saw'), ticked('Saw', 'Wrench'), ticked('File'), tools);
  expect(ticks.sent?.value).toBe('Wrench,File');
  const scans = await together({ value: 'a' }, { value: 'a,b' }, { value: 'a,c' }, crates);
  expect(scans.sent?.value).toBe('a,b,c');
  // Both have chosen, so his Pass is sent, and he is told of the Fail that it overrules.
  const choice = await together({ value: '' }, ticked('Fail'), ticked('Pass'), verdict);
  expect(choice).toMatchObject({ sent: { value: 'Pass' }, told: [['verdict', ['Fail']]] });
  const alike = await together({ value: '' }, ticked('Pass'), ticked('Pass'), verdict);
  expect(alike.told).toEqual([]);
});

test('a signature stays with its picture, whoever adds a photo to it', async () => {
  const signed = (value: string) => ({ value, signatureFileUri: '' });
  const hers = await together({ value: '' }, signed('aGVycw=='), photo('his'), sign);
  expect(hers.sent).toMatchObject({ value: 'signed', fileIDs: [expect.any(String), 'his'] });
  expect(hers.newFiles).toBe(1);
  // He signs anew over a stored signature while she adds a photo. Exactly two files may remain,
  // one picture and her photo: the old picture must not travel along.
  const anew = await together(signed('b2xk'), photo('hers'), signed('bmV3'), sign);
  expect(anew.sent).toMatchObject({ value: 'signed', fileIDs: [expect.any(String), 'hers'] });
  expect(anew.newFiles).toBe(1);
});

test('a question that the template has gained since is answered once', async () => {
  await storeTemplate([[brakes]]);
  const { formSubmissionID } = await createPost((await openForm()).submission, false);
  await storeTemplate([[brakes, tools]]);
  // No row for tools is stored yet, so each form makes an answer of its own. His must take over
  // the ID of her row, or his submit would add a second one.
  const [she, he] = [await openForm({ formSubmissionID }), await openForm({ formSubmissionID })] as const;
  she.updateItem(tools, { value: ['Saw'] });
  await createPost(she.submission, false);
  await takeOthersAnswers(he);
  await createPost(he.submission, true);
  const rows = await tables.FormItem.getFormItems(formSubmissionID);
  expect(rows.filter(({ componentID }) => componentID === 'tools')).toMatchObject([{ value: 'Saw' }]);
});

test('what comes back from the server in small letters is no news', async () => {
  const first = await openForm();
  first.updateItem(sign, { value: 'c2lnbg==', signatureFileUri: '', ...photo('PHOTO') });
  first.updateItem(reviewed, { value: 'PUMP' });
  const { formSubmissionID } = await createPost(first.submission, false);
  const form = await openForm({ formSubmissionID });
  const rows = JSON.stringify(await tables.FormItem.getFormItems(formSubmissionID));
  const lowered = rows.replaceAll(/PHOTO|PUMP|[\dA-F]{8}(-[\dA-F]{4}){3}-[\dA-F]{12}/g, (id) =>
    id.toLowerCase(),
  );
  // Without this, a pattern that matched nothing would let the test pass on unchanged rows.
  expect(lowered).not.toBe(rows);
  await tables.FormItem.saveEntitiesLocally(JSON.parse(lowered) as FormItemRow[]);
  await takeOthersAnswers(form);
  expect(form.readNews()).toEqual([]);
});

test('a machine comes with its name and what was looked over in it', async () => {
  const pumps = ['p1', 'p2'].map((assetID) => ({ assetID, unitID: assetID, description: 'Pump' }));
  await tables.Asset.saveData(pumps);
  const pick = async (assetID: string, description: string): Promise<AnswerChange> => {
    const profile = { ...(await getAssetProfileData(assetID)), description };
    return {
      value: assetID,
      display: assetID,
      ...withReviewedProfile({ formItemRelatedEntityValues: null }, assetID, profile, ['description']),
    };
  };
  // He has left p1 alone, so her p2 comes with its display and its reviewed description. The
  // submit writes New to p2, while the Old that the base had for p1 is dropped along with that
  // choice.
  const { sent } = await together(await pick('p1', 'Old'), await pick('p2', 'New'), photo('his'), reviewed);
  expect(sent).toMatchObject({ value: 'p2', display: 'p2', fileIDs: ['his'] });
  expect(await tables.Asset.getEntity('p1')).toMatchObject({ description: 'Pump' });
  expect(await tables.Asset.getEntity('p2')).toMatchObject({ description: 'New' });
});
