import { useEffect, useEffectEvent } from 'react';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { useRead } from '@/app/kit/hooks/useRead';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import { textsOf } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';

const text = textsOf('scenes.forms.draftsactionsheet');

interface FormDraftsActionSheetProps {
  formTemplateID: string;
  title: string;
  /** Gets nothing when no draft was chosen. */
  onActionButtonPress: (draft?: FormSubmissionRow) => void;
}

/** Offers the drafts of a template by the time of their last change. */
export function FormDraftsActionSheet({
  formTemplateID,
  title,
  onActionButtonPress,
}: FormDraftsActionSheetProps) {
  const { value: drafts, error } = useRead(
    () => tables.FormSubmission.getFormSubmissionDraftsByTemplate(formTemplateID),
    [formTemplateID],
  );
  const hasNothing = Boolean(error) || drafts?.length === 0;
  const giveUp = useEffectEvent(() => {
    if (error) tellReadFailure();
    onActionButtonPress();
  });
  useEffect(() => {
    if (hasNothing) giveUp();
  }, [hasNothing]);

  if (!drafts || hasNothing) return null;
  return (
    <ActionSheet
      title={text('drafts', { title })}
      options={[
        ...drafts.map(({ updatedOn, createdOn }) =>
          formatDate(updatedOn ?? createdOn, DATE_TIME_FORMATS.LONG_DATE_TIME),
        ),
        text('cancel'),
      ]}
      cancelButtonIndex={drafts.length}
      onPress={(index) => onActionButtonPress(drafts[index])}
    />
  );
}
