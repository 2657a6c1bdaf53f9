import { useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { RecentCell, type RecentForm } from '@/app/widgets/cells/RecentCell';
import { RequiredInspectionCell } from '@/app/widgets/cells/RequiredInspectionCell';
import { tables } from '@/KorvaneLib/Database/registry';
import type { SavedSubmission } from './engine/createPost';
import type { FormLinks } from './engine/createSubmission';
import type { FormContext } from './engine/preFill';
import { FormChangeTypes, type FormClosed } from './FormChangeTypes';
import { FormWindow } from './FormWindow';

export interface FormTemplateSubmissionObject {
  formTemplate: { formTemplateID: string | null; name?: string | null; title?: string | null };
  /** Counts only with a `formSubmissionID`. */
  formSubmission?: RecentForm | null;
}

export interface FormEvents {
  onFormSubmittedEvent?: (submission: SavedSubmission) => void;
  /** A draft was saved. */
  onFormEditedEvent?: (submission: SavedSubmission) => void;
  onFormDeletedEvent?: (submission: SavedSubmission) => void;
}

interface FormTemplateCellProps extends FormTemplateSubmissionObject, FormEvents, FormLinks, FormContext {
  required?: boolean;
}

async function findAsset({ taskID, assignmentID }: FormLinks) {
  if (taskID) return tables.Asset.getAssetByTask(taskID);
  return assignmentID ? tables.Asset.getAssetByAssignment(assignmentID) : null;
}

/** A template that something asks for, or the form that was begun from it. It opens either by itself. */
export function FormTemplateCell({
  formTemplate,
  formSubmission,
  required = true,
  onFormSubmittedEvent,
  onFormEditedEvent,
  onFormDeletedEvent,
  ...context
}: FormTemplateCellProps) {
  const begun = formSubmission?.formSubmissionID ? formSubmission : null;
  const [opened, setOpened] = useState<Pick<FormContext, 'asset'> | null>(null);
  const [open] = useAction(
    'FormTemplateCell.open',
    async () => setOpened({ asset: context.asset ?? (await findAsset(context)) }),
    tellReadFailure,
  );

  const closed: FormClosed = (change, saved) => {
    setOpened(null);
    if (!saved) return;
    if (change === FormChangeTypes.SUBMITTED) onFormSubmittedEvent?.(saved);
    else if (change === FormChangeTypes.UPDATED) onFormEditedEvent?.(saved);
    else onFormDeletedEvent?.(saved);
  };

  const { formTemplateID, title, name } = formTemplate;
  return (
    <>
      {begun ? (
        <RecentCell item={begun} required={required} onPress={() => open()} />
      ) : (
        <RequiredInspectionCell item={formTemplate} required={required} onPress={() => open()} />
      )}
      {opened ? (
        <FormWindow
          {...context}
          asset={opened.asset}
          entry={{ ...begun, formTemplateID, name: title || name }}
          onClose={closed}
        />
      ) : null}
    </>
  );
}
