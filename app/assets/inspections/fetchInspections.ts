import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import Korvane from '@/KorvaneLib/server/Korvane';

export interface Inspections {
  rows: FormSubmissionRow[];
  /** The server should have told of those of others, and gave no answer. */
  lacksOthers: boolean;
}

/**
 * The server's first page for the period, after what the server hasn't got yet. Without an answer, all that the device
 * knows of the asset.
 */
export async function readInspections(
  assetID: string,
  days: number,
  isOnline: boolean,
): Promise<Inspections> {
  const { FormSubmission } = tables;
  const readStored = async (lacksOthers: boolean) => ({
    rows: await FormSubmission.getFormSubmissionsByAssetOffline(assetID),
    lacksOthers,
  });
  if (!isOnline) return readStored(false);
  // Before the server is asked: it may get them meanwhile.
  const unsent = await FormSubmission.getFormSubmissionsByAssetOffline(assetID, true);
  const answer = await Korvane.getOnlineData(days, 'formSubmissions', null, { assetID });
  if (!answer) return readStored(true);
  const submissions = (answer.formSubmissions ?? []) as FormSubmissionRow[];
  await FormSubmission.saveEntitiesLocally(submissions, true);
  const unsentIDs = new Set(unsent.map(({ formSubmissionID }) => formSubmissionID?.toLowerCase()));
  const sent = submissions.filter((row) => !unsentIDs.has(row.formSubmissionID?.toLowerCase()));
  return { rows: [...unsent, ...sent], lacksOthers: false };
}
