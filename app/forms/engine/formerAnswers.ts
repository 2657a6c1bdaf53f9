import { isSet } from '@/KorvaneLib/Database/conversions';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { FormItemRow } from '@/KorvaneLib/Database/tables/forms/FormItemTable';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import { withToldProfile } from './reviewedProfile';

/** The person can't see it before the submit: it is kept with its files, but raises nothing and changes no asset. */
const hidden = (row: FormItemRow): FormItemRow => ({
  ...row,
  isVisible: false,
  isRequired: false,
  shouldSendWorkOrder: false,
  shouldSendNotification: false,
  formItemRelatedEntityValues: null,
});

/**
 * The stored answers whose questions the office has taken out of the template since travel with every submit of their
 * form. `stored` is the form as it was, and `isWaiting` tells that the server doesn't have that yet.
 */
export async function settleFormerAnswers(
  current: readonly FormItemRow[],
  stored: FormSubmissionRow | null,
  isWaiting: boolean,
  { FormItem, FormSubmission }: Tables,
): Promise<void> {
  if (!stored) return;
  const idOf = ({ formItemID }: FormItemRow) => formItemID?.toLowerCase();
  const known = new Set(current.map(idOf));
  const rows = await FormItem.getFormItems(FormSubmission.getEntityID(stored));
  const former = rows.filter((row) => !known.has(idOf(row)));
  if (!isSet(stored.isSubmitted)) await FormItem.saveEntitiesLocally(former.map(hidden));
  else if (!isWaiting) await FormItem.saveEntitiesLocally(former.map((row) => withToldProfile(row, true)));
}
