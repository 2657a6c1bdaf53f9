/*
 * Checks the inspection list of an asset against a database and a server whose answer the test
 * holds back. Three inspections are stored, one as already sent and two as unsent, and the list
 * must show them while the request is still open. The answer is then released with two known rows
 * and a new one, and the merged order is checked.
 */
import { render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import Korvane from '@/KorvaneLib/server/Korvane';
import { forceReachable } from '@/platform/reachability';
import { withDatabase } from '@/testing/withDatabase';
import { InspectionHistoryNavigator } from './InspectionHistoryNavigator';

withDatabase();

test("stored inspections wait for nobody, and an unsent one stands above the server's", async () => {
  const { FormItem, FormSubmission, FormTemplate } = tables;
  await FormTemplate.saveEntityLocally({ formTemplateID: 'check', name: 'Check' });
  // The name doubles as the ID. A sent row is stored with saveEntityLocally, an unsent one goes
  // through saveEntity.
  const inspect = async (name: string, createdOn: string, isSent = false): Promise<FormSubmissionRow> => {
    const formSubmissionID = name;
    const form = {
      ...(await FormSubmission.getNewRecord()),
      formSubmissionID,
      formTemplateID: 'check',
      name,
      createdOn,
      isSubmitted: name !== 'Just begun',
    };
    await (isSent
      ? FormSubmission.saveEntityLocally(form)
      : FormSubmission.saveEntity(form, undefined, true));
    // The item's value is what ties the inspection to the asset. It is in upper case while the
    // screen gets 'pump', so the lookup has to ignore case.
    await FormItem.saveEntityLocally({ formItemID: formSubmissionID, formSubmissionID, value: 'PUMP' });
    return form;
  };
  const sent = await inspect('Sent', '2024-05-07', true);
  await inspect('Just begun', '2024-05-08');
  const corrected = await inspect('Corrected', '2024-05-06');
  forceReachable(true);
  // Does nothing until the mock below puts the resolve function of the pending request here, so
  // the test must not call it before the request is made.
  let answer = (_: { formSubmissions: FormSubmissionRow[] } | null) => {};
  jest
    .spyOn(Korvane, 'getOnlineData')
    .mockImplementation(() => new Promise((resolve) => (answer = resolve as typeof answer)));

  render(
    <Provider store={store}>
      <InspectionHistoryNavigator asset={{ assetID: 'pump' }} onModalClose={jest.fn()} />
    </Provider>,
  );
  const shown = () =>
    screen.queryAllByText(/^(Sent|Just begun|Corrected|Another)$/).map((one) => one.children[0]);
  await screen.findByText('Sent');
  // The request is still pending, so these rows can come from the device alone. They are sorted
  // because their order isn't checked at this stage.
  expect(shown().sort()).toEqual(['Corrected', 'Just begun', 'Sent']);
  answer({ formSubmissions: [sent, corrected, { ...sent, formSubmissionID: 'other', name: 'Another' }] });
  await screen.findByText('Another');
  // Corrected is older than Sent but stands above it, because unsent rows come first. The server's
  // copy of Corrected is left out, and its other rows keep the order of the answer.
  expect(shown()).toEqual(['Just begun', 'Corrected', 'Sent', 'Another']);
  // Just begun is the one row with isSubmitted false.
  expect(screen.getAllByText('Draft')).toHaveLength(1);
});
