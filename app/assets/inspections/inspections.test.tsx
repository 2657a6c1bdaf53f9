import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { withDatabase } from '@/testing/withDatabase';
import { type Inspections, readInspections } from './readInspections';

withDatabase();

test("an inspection that waits for its upload stands above the server's", async () => {
  const { FormItem, FormSubmission, FormTemplate } = tables;
  await FormTemplate.saveEntityLocally({ formTemplateID: 'check', name: 'Check' });
  const inspect = async (formSubmissionID: string, createdOn: string, isSent = false) => {
    const form = {
      ...(await FormSubmission.getNewRecord()),
      formSubmissionID,
      formTemplateID: 'check',
      createdOn,
    };
    await (isSent
      ? FormSubmission.saveEntityLocally(form)
      : FormSubmission.saveEntity(form, undefined, true));
    await FormItem.saveEntityLocally({ formItemID: formSubmissionID, formSubmissionID, value: 'PUMP' });
    return form;
  };
  const sent = await inspect('sent', '2024-05-07', true);
  await inspect('just done', '2024-05-08');
  const corrected = await inspect('corrected', '2024-05-06');
  jest.spyOn(Korvane, 'getOnlineData').mockResolvedValue({ formSubmissions: [sent, corrected] });

  const idsOf = ({ rows }: Inspections) => rows.map(({ formSubmissionID }) => formSubmissionID);
  const shown = await readInspections('pump', 30, true);
  expect(idsOf(shown)).toEqual(['just done', 'corrected', 'sent']);
  expect(shown.lacksOthers).toBe(false);

  jest.spyOn(Korvane, 'getOnlineData').mockResolvedValue(null);
  const left = await readInspections('pump', 30, true);
  expect(idsOf(left)).toContain('just done');
  expect(left.lacksOthers).toBe(true);
});
