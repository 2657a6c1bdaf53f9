import { act, render } from '@testing-library/react-native';
import { createElement } from 'react';

import { openFormToFill } from '@/app/forms/engine/openForm';
import { FormSections } from '@/app/forms/questions/FormSections';
import { always, ask, choices, storeTemplate, when } from '@/testing/forms';
import { withDatabase } from '@/testing/withDatabase';
import { compareMeasured, time } from './compare';

withDatabase();

/**
 * A form in which every other question shows when the one before it fails. Gives the milliseconds for answering the
 * first, with no other form open: every answer is told to all that is drawn.
 */
async function formOf(questions: number): Promise<() => Promise<number>> {
  const pairs = Array.from({ length: questions / 2 }, (_, index) => [
    ask(`Check ${index}`, 'select_button', { options: choices('Pass', 'Fail'), required: always }),
    ask(`Why ${index}`, 'input', {
      visible: when(`Check ${index}`, 'any', { options: ['Fail'] }),
      required: always,
    }),
  ]);
  await storeTemplate([pairs.flat()]);
  const opened = await openFormToFill({ formId: 'check' });
  if (typeof opened === 'string') throw new Error(opened);
  const { form } = opened;
  const answer = async () => {
    for (const value of ['Fail', 'Pass'])
      act(() => form.updateItem({ componentID: 'Check 0' }, { value: [value] }));
  };
  return async () => {
    const { sections } = form;
    const drawn = render(
      createElement(FormSections, { form, sections, updateReferenceList: () => () => undefined }),
    );
    await answer();
    const taken = await time(answer);
    drawn.unmount();
    return taken;
  };
}

test('one answer in a long form', async () => {
  await compareMeasured('An answer that shows a question and one that hides it, 300 questions against 10', {
    ours: await formOf(300),
    bare: await formOf(10),
    goal: 2,
    rounds: 31,
  });
});
