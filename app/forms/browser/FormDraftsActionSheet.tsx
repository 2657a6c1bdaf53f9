/*
 * Reads the drafts of a template and lets the user choose one from an action sheet. Each outcome
 * is told through `onActionButtonPress`: with the chosen row, or with nothing after a cancel, an
 * empty read or a failed one. Nothing here remembers that the sheet was answered, so the caller
 * has to stop drawing it then.
 */
import { useEffect, useEffectEvent } from 'react';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { useRead } from '@/app/kit/hooks/useRead';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { fullName } from '@/app/widgets/people/names';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BegunDraft, FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';

const text = textsOf('scenes.forms.draftsactionsheet');

interface FormDraftsActionSheetProps {
  formTemplateID: string;
  title: string;
  /** Gets nothing when no draft was chosen. */
  onActionButtonPress: (draft?: FormSubmissionRow) => void;
}

/** Whose it is comes first: a colleague's draft is finished in the colleague's name. */
const labelOf = ({ firstName, lastName, createdBy, updatedOn, createdOn }: BegunDraft) =>
  [
    fullName({ firstName, lastName }).trim() || createdBy,
    formatDate(updatedOn ?? createdOn, DATE_TIME_FORMATS.SHORT_DATE_SHORT_TIME),
  ]
    .filter(Boolean)
    .join(', ');

/** Offers the drafts of a template by who has begun them and the time of their last change. */
export function FormDraftsActionSheet({
  formTemplateID,
  title,
  onActionButtonPress,
}: FormDraftsActionSheetProps) {
  const userID = useAppSelector((state) => state.currentUser.userID);
  const { value: drafts, error } = useRead(
    () => tables.FormSubmission.getFormSubmissionDraftsByTemplate(formTemplateID, userID),
    [formTemplateID, userID],
  );
  // While `drafts` is still undefined the comparison is false, so a read under way isn't taken for
  // an empty one.
  const hasNothing = Boolean(error) || drafts?.length === 0;
  // An effect event sees the latest `error` and callback without making the effect depend on them.
  // `FormList` passes a new callback at each render.
  const giveUp = useEffectEvent(() => {
    if (error) tellReadFailure();
    onActionButtonPress();
  });
  useEffect(() => {
    if (hasNothing) giveUp();
  }, [hasNothing]);

  if (!drafts || hasNothing) return null;
  // Cancel comes after the last draft: with two drafts its index is 2, and `drafts[2]` is
  // undefined, which means no choice.
  return (
    <ActionSheet
      title={text('drafts', { title })}
      options={[...drafts.map(labelOf), text('cancel')]}
      cancelButtonIndex={drafts.length}
      onPress={(index) => onActionButtonPress(drafts[index])}
    />
  );
}
