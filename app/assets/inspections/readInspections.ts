import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import Korvane from '@/KorvaneLib/server/Korvane';

/**
 * The server's first page for the period, after what the server hasn't got yet. Without an answer, all that the device
 * knows of the asset.
 */
export async function readInspections(
  assetID: string,
  days: number,
  isOnline: boolean,
): Promise<FormSubmissionRow[]> {
  const { FormSubmission } = tables;
  if (!isOnline) return FormSubmission.getFormSubmissionsByAssetOffline(assetID);
  // Before the server is asked: it may get them meanwhile.
  const unsent = await FormSubmission.getFormSubmissionsByAssetOffline(assetID, true);
  const answer = await Korvane.getOnlineData(days, 'formSubmissions', null, { assetID });
  if (!answer) return FormSubmission.getFormSubmissionsByAssetOffline(assetID);
  const submissions = (answer.formSubmissions ?? []) as FormSubmissionRow[];
  await FormSubmission.saveEntitiesLocally(submissions, true);
  const unsentIDs = new Set(unsent.map(({ formSubmissionID }) => formSubmissionID?.toLowerCase()));
  return [...unsent, ...submissions.filter((row) => !unsentIDs.has(row.formSubmissionID?.toLowerCase()))];
}
