/*
 * Shows forms as a card of rows under a header, with a button for adding another. The rows share
 * one window, and what becomes of their forms goes straight to the owner's events. Forms from "Add
 * Form" come back through `added` instead, which reports a saved draft by an event of its own. The
 * rows are taken from the props, so a new form shows up only when the owner passes it in.
 */
import { Fragment, useState } from 'react';

import { CardNarrow, Section } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { translator } from '@/app/strings/translator';
import { ShowMoreLink } from '@/app/widgets/comments/ShowMoreLink';
import { holdsID } from '@/KorvaneLib/Database/conversions';
import type { FormSubmissionView } from '@/KorvaneLib/Database/tables/forms/formSubmissionQueries';
import { AddFormFlow } from './AddFormFlow';
import type { SavedSubmission } from './engine/createPost';
import type { FormLinks } from './engine/createSubmission';
import type { FormContext } from './engine/initializeFormData';
import { FormChangeTypes, type FormClosed } from './FormChangeTypes';
import {
  FormTemplateRow,
  useFormWindow,
  type FormEvents,
  type FormTemplateSubmissionObject,
} from './FormTemplateCell';

export interface FormTemplateSectionProps extends FormEvents, FormLinks, FormContext {
  formTemplateSubmissionObjects?: readonly FormTemplateSubmissionObject[];
  /**
   * Only marks the rows that exist: an ID without a row adds none.
   */
  requiredFormTemplateIDs?: readonly (string | null)[];
  headerText?: string;
  showAddFormButton?: boolean;
  /** A recent form was picked under "Add Form". */
  onFormSubmissionSelected?: (submission: FormSubmissionView) => void;
  /** A form that was begun under "Add Form" was saved as a draft. */
  onNewFormDraftCreatedEvent?: (submission: SavedSubmission) => void;
  /** How many rows show until "Show More" is pressed. */
  maxLength?: number;
  /** Takes the place of showing all rows. */
  onShowMorePressed?: () => void;
}

/** The forms of a task or a certification. It holds nothing itself: its owner hears of every change. */
export function FormTemplateSection({
  formTemplateSubmissionObjects: rows = [],
  requiredFormTemplateIDs = [],
  headerText = translator('scenes.certifications.certification.forms'),
  showAddFormButton = true,
  onFormSubmissionSelected,
  onNewFormDraftCreatedEvent,
  onFormSubmittedEvent,
  onFormEditedEvent,
  onFormDeletedEvent,
  maxLength,
  onShowMorePressed,
  ...context
}: FormTemplateSectionProps) {
  // `AddFormFlow` is drawn only while this is true and keeps the user's choice in its own state,
  // so each press on the button starts again from the first question.
  const [isAdding, setIsAdding] = useState(false);
  const [isExpanded, setIsExpanded] = useState(false);
  // A `maxLength` of 0 means no limit. With 3 and five rows, three are shown and the link appears,
  // as 3 is less than 5. If the owner handles the press itself, `isExpanded` stays false and the
  // rows stay cut.
  const shown = maxLength && !isExpanded ? rows.slice(0, maxLength) : rows;
  const [open, formWindow] = useFormWindow({
    ...context,
    onFormSubmittedEvent,
    onFormEditedEvent,
    onFormDeletedEvent,
  });

  // Picking a recent form calls this without arguments before the entry is reported, so it merely
  // ends the flow. A deletion raises no event here.
  const added: FormClosed = (change, saved) => {
    setIsAdding(false);
    if (saved && change === FormChangeTypes.SUBMITTED) onFormSubmittedEvent?.(saved);
    if (saved && change === FormChangeTypes.UPDATED) onNewFormDraftCreatedEvent?.(saved);
  };

  // The window stands outside the card, because the card vanishes with the last row and would take
  // an open form with it. A row's key is its submission's ID where there is one, so two forms
  // begun from the same template don't collide.
  return (
    <Section>
      <SectionHeader
        sectionHeaderTitle={headerText}
        actionTitle={
          showAddFormButton ? translator('scenes.certifications.certification.addform') : undefined
        }
        actionTitleClickedEvent={() => setIsAdding(true)}
      />
      {rows.length > 0 ? (
        <CardNarrow>
          {shown.map(({ formTemplate, formSubmission }, index) => (
            <Fragment key={formSubmission?.formSubmissionID ?? formTemplate.formTemplateID}>
              {index > 0 ? <Divider /> : null}
              <FormTemplateRow
                onPress={() => open({ formTemplate, formSubmission })}
                formTemplate={formTemplate}
                formSubmission={formSubmission}
                required={holdsID(requiredFormTemplateIDs, formTemplate.formTemplateID)}
              />
            </Fragment>
          ))}
          {shown.length < rows.length ? (
            <>
              <Divider />
              <ShowMoreLink
                linkText={translator('global.showmore')}
                sectionName="Inspection"
                accessibilityLabel="InspectionsShowMoreButton"
                onShowMoreLinkPress={() => (onShowMorePressed ? onShowMorePressed() : setIsExpanded(true))}
              />
            </>
          ) : null}
        </CardNarrow>
      ) : null}
      {formWindow}
      {isAdding ? (
        <AddFormFlow
          {...context}
          onClose={added}
          onRecentPress={({ formSubmission }) => onFormSubmissionSelected?.(formSubmission)}
        />
      ) : null}
    </Section>
  );
}
