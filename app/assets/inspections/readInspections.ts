import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import Korvane from '@/KorvaneLib/server/Korvane';

/** The server's first page for the period. Without an answer, all that the device knows of the asset. */
export async function readInspections(
  assetID: string,
  days: number,
  isOnline: boolean,
): Promise<FormSubmissionRow[]> {
  const answer = isOnline ? await Korvane.getOnlineData(days, 'formSubmissions', null, { assetID }) : null;
  if (!answer) return tables.FormSubmission.getFormSubmissionsByAssetOffline(assetID);
  const submissions = (answer.formSubmissions ?? []) as FormSubmissionRow[];
  await tables.FormSubmission.saveEntitiesLocally(submissions, true);
  return submissions;
}
