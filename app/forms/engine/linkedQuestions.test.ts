/*
 * Checks that answers taken from the last form of a machine come and go with that machine, while
 * those of the person stay. `pick` chooses a machine, the mocked `getFormLinkedData` looks it up
 * in `lastForms`, and `said` reads back the state, the pressure and its files. A machine without
 * an entry there stands for a server out of reach, so tests add entries to bring the line back.
 * All tests share `lastForms`, so an added entry has to be deleted again.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { linkedDataOf } from '@/app/forms/questions/scanning';
import { takePick } from '@/app/forms/questions/takePick';
import { always, ask, choices, machine, openForm, reopened, storeTemplate } from '@/testing/forms';
import { withDatabase } from '@/testing/withDatabase';
import type { LinkedAnswer } from '@/KorvaneLib/server/KorvaneAPI';
import type { LiveForm } from './LiveForm';

withDatabase();
afterEach(() => jest.restoreAllMocks());

const source = { formTemplateID: 'check', sourceLinkComponentID: 'machine', sourceComponentID: 'same' };
const questionSourceInfo = { ...source, targetLinkComponentID: 'machine', targetAction: 'update' };
const linked = (name: string, type: string, own = {}) => ask(name, type, { questionSourceInfo, ...own });
const state = linked('state', 'radio_button', { options: choices('Pass', 'Fail') });
/**
 * Only this question takes files. The answers for `state` therefore carry none.
 */
const pressure = linked('pressure', 'input', { file: always });

/** What the last form of each machine says. No other can be asked about. */
const lastForms: Record<string, LinkedAnswer[]> = {
  rusty: [
    { componentID: 'state', sourceAnswer: 'Fail' },
    { componentID: 'pressure', sourceAnswer: '3.5', attachedFiles: ['rust'] },
  ],
  clean: [{ componentID: 'pressure', sourceAnswer: '4' }],
  odd: [
    { componentID: 'state', sourceAnswer: 'Broken' },
    { componentID: 'pressure', sourceAnswer: '5', attachedFiles: ['odd'] },
  ],
};

async function pick(form: LiveForm, id: string): Promise<void> {
  await takePick(form, machine, { id, name: id });
  await form.settled();
}

const said = ({ answers }: LiveForm) => [
  answers.state?.value,
  answers.pressure?.value,
  answers.pressure?.attachments?.map(({ fileID }) => fileID) ?? [],
];

beforeEach(async () => {
  await tables.Asset.saveData(['rusty', 'clean', 'odd', 'far', 'seen'].map((assetID) => ({ assetID })));
  await storeTemplate([[machine, state, pressure]]);
  // Without a record from the server a file is attached by its id alone, which is all that `said`
  // looks at.
  jest.spyOn(Korvane, 'getFile').mockResolvedValue(null);
  // Looking at the first question is enough, as all questions of one lookup carry the same
  // `linkAnswer`.
  jest.spyOn(Korvane, 'getFormLinkedData').mockImplementation(async ([question]) => {
    const componentResults = lastForms[String(question!.linkAnswer)];
    return componentResults
      ? { responseCode: 1, message: null, componentResults }
      : { responseCode: -2, message: 'Offline', componentResults: [] };
  });
});

test('what the form of one machine has filled in goes with that machine', async () => {
  const form = await openForm();
  await pick(form, 'rusty');
  expect(said(form)).toEqual(['Fail', '3.5', ['rust']]);
  await pick(form, 'clean');
  // The form of 'clean' says nothing about the state, so that is reset, and 'rust' goes because
  // the new answer brings no files.
  expect(said(form)).toEqual(['', '4', []]);
  await pick(form, 'rusty');
  await pick(form, 'odd');
  // 'Broken' is none of the options of `state`. The question gets the error mark and no value, and
  // the 'Fail' of 'rusty' must not stay behind.
  expect(said(form)).toEqual(['', '5', ['odd']]);
  expect(form.answers.state?.formQuestionLinkedResult).toMatchObject({ error: true });
  await pick(form, 'rusty');
  await pick(form, 'far');
  expect(said(form)).toEqual(['', '', []]);
  // That nobody could be asked is no finding, so unlike 'odd' this leaves no error mark.
  expect(form.answers.pressure?.formQuestionLinkedResult).toBeUndefined();
  await pick(form, 'odd');
  expect(said(form)).toEqual(['', '5', ['odd']]);
});

test('what the person has given or changed stays', async () => {
  const form = await openForm();
  await pick(form, 'rusty');
  form.updateItem(state, { value: 'Pass' });
  const attachments = [...form.answers.pressure!.attachments!, { fileID: 'mine' }];
  form.updateItem(pressure, { attachments, hasAttachment: true });
  await pick(form, 'far');
  // '3.5' and 'rust' came from 'rusty' and go with it. 'Pass' was chosen by hand, and 'mine' was
  // attached beside the linked file.
  expect(said(form)).toEqual(['Pass', '', ['mine']]);
  form.updateItem(pressure, { value: '7' });
  // The same machine once more: nobody can be asked, but what is there is its own.
  await pick(form, 'far');
  expect(said(form)).toEqual(['Pass', '7', ['mine']]);
});

test('what could not be asked is asked when the line is back, and leaves what was typed meanwhile', async () => {
  const form = await openForm();
  await pick(form, 'far');
  form.updateItem(pressure, { value: '7' });
  lastForms.far = lastForms.rusty!;
  await form.askAgain();
  // The typed '7' keeps out the whole linked answer, its file 'rust' included. `state` was left
  // alone and takes 'Fail'.
  expect(said(form)).toEqual(['Fail', '7', []]);
  form.updateItem(state, { value: 'Pass' });
  // The question has been answered by now, so asking again must not bring back 'Fail'.
  await form.askAgain();
  expect(said(form)).toEqual(['Pass', '7', []]);

  delete lastForms.far;
  const other = await openForm();
  await pick(other, 'far');
  // That a lookup is still owed has to outlast saving and reopening, or the draft would never be
  // filled in.
  const draft = await reopened(other);
  lastForms.far = lastForms.rusty!;
  await draft.askAgain();
  expect(said(draft)).toEqual(['Fail', '3.5', ['rust']]);
  delete lastForms.far;
});

test('a linked answer that comes late also replaces what the template suggests', async () => {
  const grade = linked('grade', 'select_button', { options: choices('A', 'B'), value: ['A'] });
  const time = linked('time', 'input', { inputType: 'time' });
  await storeTemplate([[machine, grade, time]]);
  const form = await openForm();
  await pick(form, 'far');
  // Moves the clock on by 300,000 ms, which is five minutes, so that a starting value taken from
  // the clock would no longer equal the one given at opening. The two functions left real let
  // awaited work go on.
  jest.useFakeTimers({ now: Date.now() + 300_000, doNotFake: ['nextTick', 'setImmediate'] });
  lastForms.far = [
    { componentID: 'grade', sourceAnswer: 'B' },
    { componentID: 'time', sourceAnswer: '6:15 AM' },
  ];
  await form.askAgain();
  jest.useRealTimers();
  delete lastForms.far;
  expect([form.answers.grade?.value, form.answers.time?.value]).toEqual([['B'], '6:15 AM']);
});

test('what somebody has put right in a draft stays when it is opened again', async () => {
  const suggested = { ...state, value: 'Pass' };
  const seen = linked('seen', 'checkbox');
  await storeTemplate([[machine, suggested, seen, pressure]]);
  lastForms.seen = [...lastForms.rusty!, { componentID: 'seen', sourceAnswer: 'true' }];
  const form = await openForm();
  await pick(form, 'seen');
  expect([form.answers.state?.value, form.answers.seen?.value]).toEqual(['Fail', true]);
  // This equals the template's own suggestion, and an unticked box looks like one never touched.
  // The draft must still know that both were put right by hand.
  form.updateItem(suggested, { value: 'Pass' });
  form.updateItem(seen, { value: false });
  const draft = await reopened(form);
  await draft.askAgain();
  expect([draft.answers.state?.value, draft.answers.seen?.value]).toEqual(['Pass', false]);
  delete lastForms.seen;
});

test('of several codes the last one counts', async () => {
  const scans = { ...machine, type: 'input', valueType: null, inputType: 'continuousScan' };
  await storeTemplate([[scans, state, pressure]]);
  const form = await openForm();
  // The lookup is made for the one code just scanned, while the answer holds all codes so far.
  const scan = async (code: string, value: string) =>
    form.updateItem(scans, { value }, (await linkedDataOf(form, scans, code))?.formItemChanges);
  await scan('clean', 'clean');
  await scan('rusty', 'clean,rusty');
  // The last code is 'rusty' before and after, so the link keeps its key and the linked answers
  // stay. Emptying the answer below changes the key to '', and they go.
  form.updateItem(scans, { value: 'rusty' });
  expect(said(form)).toEqual(['Fail', '3.5', ['rust']]);
  form.updateItem(scans, { value: '' });
  expect(said(form)).toEqual(['', '', []]);
});
