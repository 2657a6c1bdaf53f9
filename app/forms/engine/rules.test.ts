/*
 * Checks the rules of single questions without opening a whole form. Rules go straight to
 * `evaluate`, while the validity cases pass one component and its answer through `judge` and hand
 * the verdict to `formItemValid`. The remaining tests pin down how number ranges pick a result and
 * how stored text is split back into options. Answers start from `createFormItem`, so a case names
 * just the fields in which it differs from a new answer.
 */
import { trackedEvents } from '@/platform/analytics';
import { always, ask, choices, when } from '@/testing/forms';
import { createFormItem, type Answer, type AnswerChange, type AnswerValue } from './answers';
import { autoResponse } from './derivedAnswers';
import { evaluate } from './evaluate';
import { splitChoices } from './hydrateFormItems';
import type { FormComponent, Rule } from './template';
import { judge } from './questionState';
import { formItemValid } from './validateForm';

/**
 * The question is judged alone, with its own answer as the sole one in the context. One component
 * goes in, so the first place is its verdict.
 */
const isValid = (component: FormComponent, answer: Answer) => {
  const context = { answers: { q: answer }, employee: null, selectedEntities: new Map(), readOnly: false };
  const { places } = judge([component], answer, { ...context, stored: null });
  return formItemValid({ ...places[0]!.verdict, answer });
};

const answerTo = async (component: FormComponent, change: AnswerChange) => ({
  ...(await createFormItem(component, 'form', 'check')),
  ...change,
});

// Columns: rule, related answer, own answer, outcome. Note that `false` counts as an answer, so
// "none" fails on it and "any" holds. "specific" ignores case, but without a selected condition
// 'Yes' and 'yes' differ. For "any", the own answer `['B']` helps when the related one is empty,
// not when it is 'A'.
test.each<[Rule, AnswerValue, AnswerValue, boolean]>([
  [when('other', 'none'), '', '', true],
  [when('other', 'none'), false, '', false],
  [when('other', 'specific', { value: 'YES' }), 'yes', '', true],
  [when('other', 'specific', { value: true }), true, '', true],
  [when('other', 'any', { options: ['b'] }), ['A', 'B'], '', true],
  [when('other', 'any', { options: ['b'] }), 'A', ['B'], false],
  [when('other', 'any', { options: ['b'] }), '', ['B'], true],
  [when('other', 'any'), false, '', true],
  [when('other', 'any'), null, '', false],
  [when('other', 'all', { options: ['a', 'b'] }), ['C', 'B', 'A'], '', true],
  [when('other', 'all', { options: ['a', 'b'] }), ['A', 'B'], ['A'], false],
  [when('other', 'all', { options: [] }), '', '', true],
  [when('other', 'all', { options: [] }), 'A', '', false],
  [when('other', undefined, { value: true }), 'text', '', true],
  [when('other', undefined, { value: 'Yes' }), 'yes', '', false],
  [{ ...when('other', undefined, { value: 'Yes' }), selectedCondition: null }, 'Yes', '', false],
  [when('missing', 'none'), 'A', '', true],
  [{ condition: 'For' }, '', '', true],
  [{ condition: 'For', selectedEmployees: [{ employeeID: 'bo' }] }, '', '', false],
  [{ condition: 'For', selectedEmployeeRoles: [{ employeeRoleID: 'fitter' }] }, '', '', true],
])('%j with the related answer %j and the own answer %j: %j', async (rule, value, own, holds) => {
  // The answer is filed under `other`, so the rule about `missing` finds nothing there and its
  // "none" holds.
  const other = await answerTo(ask('other', 'input'), { value });
  expect(evaluate(rule, own, { other }, { employeeID: 'ann', employeeRoles: '["FITTER"]' })).toBe(holds);
});

const input = (inputType: string, own: Partial<FormComponent> = {}) =>
  ask('q', 'input', { inputType, ...own });
const reviewed = ask('q', 'dropdown', { dropdown: { source: 'Assets', assetProfileReview: true } });

test.each<[string, FormComponent, AnswerChange, boolean]>([
  ['an unticked required box', ask('q', 'checkbox', { required: always }), {}, false],
  [
    'a hidden required question',
    input('text', { required: always, visible: { condition: 'Never' } }),
    {},
    true,
  ],
  ['a missing attachment', input('text', { file: { ...always, isRequired: true } }), {}, false],
  [
    'a task without its text',
    input('text', { workOrder: { ...always, explicitDescription: true } }),
    {},
    false,
  ],
  ['a word for a number', input('number'), { value: 'ten' }, false],
  ['a tag in other letters', input('tag', { regex: '^SN' }), { value: 'sn1' }, true],
  ['a foreign tag', input('tag', { regex: '^SN' }), { value: 'XSN' }, false],
  ['too few scans', input('continuousScan', { minimumScans: '3' }), { value: 'a,b' }, false],
  ['scans that differ', input('continuousScan', { valuesMustMatch: true }), { value: 'a,a,b' }, false],
  ['an asset that nobody has reviewed', reviewed, { value: 'pump' }, false],
])('%s', async (_, component, change, valid) => {
  const q = await answerTo(component, change);
  expect(isValid(component, q)).toBe(valid);
});

test('a broken pattern asks for nothing, and is reported', async () => {
  const tag = input('tag', { regex: '(' });
  const q = await answerTo(tag, { value: 'any' });
  // `new RegExp('(')` throws, so the pattern is kept as null and any text passes. The event is
  // sent at the first use of a pattern, so no earlier case may use this one.
  expect(isValid(tag, q)).toBe(true);
  expect(trackedEvents.at(-1)).toMatchObject({ name: 'form_settings_error', properties: { regex: '(' } });
});

test('a range holds its minimum but not its maximum', () => {
  const answerRanges = [{ minimumValue: '0', maximumValue: 10, result: 'Low' }];
  const target = ask('q', 'select_button', { autoResponses: { answerRanges, defaultValue: 'Other' } });
  // Spaces around a number do no harm, but '5 bar' is no number. The empty text must not turn into
  // 0, as `Number('')` would make it, or it would land in 'Low'.
  const results = ['0', ' 9.99 ', '10', '', '5 bar'].map((value) => autoResponse(target, value).value);
  expect(results).toEqual([['Low'], ['Low'], ['Other'], ['Other'], ['Other']]);
});

test('options that hold a comma come back whole', () => {
  const buttons = ask('q', 'select_button', { options: choices('Yes', 'Yes, later', 'No') });
  // A plain split at commas would tear 'Yes, later' into two. 'gone' is no option, yet it is kept,
  // without its spaces.
  expect(splitChoices('No,Yes, later, gone ,Yes', buttons)).toEqual(['No', 'Yes, later', 'gone', 'Yes']);
});
