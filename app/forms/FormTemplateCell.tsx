/*
 * Draws a row for a template or for the form begun from it, and opens that form in a window.
 * `useFormWindow` keeps the opened entry and returns the function that opens one together with the
 * window's element, so a caller can draw the window apart from the rows. `FormTemplateCell` pairs
 * one row with its own window, while a list can share one among its rows.
 */
import { useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { RecentCell, type RecentForm } from '@/app/widgets/cells/RecentCell';
import { RequiredInspectionCell } from '@/app/widgets/cells/RequiredInspectionCell';
import { tables } from '@/KorvaneLib/Database/registry';
import type { SavedSubmission } from './engine/createPost';
import type { FormLinks } from './engine/createSubmission';
import type { FormContext } from './engine/initializeFormData';
import { FormChangeTypes, type FormClosed } from './FormChangeTypes';
import { FormWindow, type InspectionEntry } from './FormWindow';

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

/**
 * The task goes first when both IDs are given. With neither there is no asset, and the result is
 * null.
 */
async function findAsset({ taskID, assignmentID }: FormLinks) {
  if (taskID) return tables.Asset.getAssetByTask(taskID);
  return assignmentID ? tables.Asset.getAssetByAssignment(assignmentID) : null;
}

/** Opens the form of a row and reports what became of it. The window outlives its row, which a download may replace. */
export function useFormWindow(inputs: FormEvents & FormLinks & FormContext) {
  const { onFormSubmittedEvent, onFormEditedEvent, onFormDeletedEvent, ...context } = inputs;
  const [opened, setOpened] = useState<{ entry: InspectionEntry; asset: FormContext['asset'] } | null>(null);
  // The window opens only after the asset is found, so a lookup that throws leaves it closed. An
  // asset in the context saves the lookup. An empty title gives way to the name.
  const [open] = useAction(
    'FormTemplateCell.open',
    async ({ formTemplate: { formTemplateID, title, name }, formSubmission }: FormTemplateSubmissionObject) =>
      setOpened({
        entry: { ...formSubmission, formTemplateID, name: title || name },
        asset: context.asset ?? (await findAsset(context)),
      }),
    tellReadFailure,
  );
  // Removes the window in any case, but calls an event only for a saved submission. Whatever is
  // neither SUBMITTED nor UPDATED ends in the last branch and counts as deleted.
  const closed: FormClosed = (change, saved) => {
    setOpened(null);
    if (!saved) return;
    if (change === FormChangeTypes.SUBMITTED) onFormSubmittedEvent?.(saved);
    else if (change === FormChangeTypes.UPDATED) onFormEditedEvent?.(saved);
    else onFormDeletedEvent?.(saved);
  };
  // `opened` is spread after `context`, so the asset determined on opening wins over the one in
  // the context.
  return [open, opened ? <FormWindow {...context} {...opened} onClose={closed} /> : null] as const;
}

interface FormTemplateRowProps extends FormTemplateSubmissionObject {
  required: boolean;
  onPress: () => void;
}

/** A template that something asks for, or the form that was begun from it. */
export const FormTemplateRow = ({ formTemplate, formSubmission, required, onPress }: FormTemplateRowProps) =>
  formSubmission?.formSubmissionID ? (
    <RecentCell item={formSubmission} required={required} onPress={onPress} />
  ) : (
    <RequiredInspectionCell item={formTemplate} required={required} onPress={onPress} />
  );

/** Such a row that opens its form by itself. */
export function FormTemplateCell({
  formTemplate,
  formSubmission,
  required = true,
  ...inputs
}: FormTemplateCellProps) {
  const [open, formWindow] = useFormWindow(inputs);
  const row = { formTemplate, formSubmission };
  return (
    <>
      <FormTemplateRow {...row} required={required} onPress={() => open(row)} />
      {formWindow}
    </>
  );
}
