import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import Korvane from '@/KorvaneLib/server/Korvane';

/** The server's first page for the period, after what the server hasn't got yet. Null when it gives no answer. */
export async function fetchInspections(assetID: string, days: number): Promise<FormSubmissionRow[] | null> {
  const { FormSubmission } = tables;
  // Before the server is asked: it may get them meanwhile.
  const unsent = await FormSubmission.getFormSubmissionsByAssetOffline(assetID, true);
  const answer = await Korvane.getOnlineData(days, 'formSubmissions', null, { assetID });
  if (!answer) return null;
  const submissions = (answer.formSubmissions ?? []) as FormSubmissionRow[];
  await FormSubmission.saveEntitiesLocally(submissions, true);
  const isUnsent = ({ formSubmissionID: id }: FormSubmissionRow) =>
    unsent.some(({ formSubmissionID }) => isSameID(formSubmissionID, id));
  return [...unsent, ...submissions.filter((row) => !isUnsent(row))];
}
