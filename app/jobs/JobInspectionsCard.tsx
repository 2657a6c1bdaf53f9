/*
 * Shows the first forms of a job or line item on a card, with links to see all of them and to add
 * one. What is open on top of the card is held in a single state: nothing, the whole list, or one
 * entry. Rows and the link for more set that state, and the windows at the end of the card are
 * drawn from it. Both windows close through the same function, which also tells the parent.
 */
import { Fragment, useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { CARD_ROWS } from '@/app/constants/limits';
import type { FormContext } from '@/app/forms/engine/initializeFormData';
import { FormWindow, type InspectionEntry } from '@/app/forms/FormWindow';
import { InspectionsList } from '@/app/forms/InspectionsList';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { RecentCell } from '@/app/widgets/cells/RecentCell';
import { RequiredInspectionCell } from '@/app/widgets/cells/RequiredInspectionCell';
import { ShowMoreLink } from '@/app/widgets/comments/ShowMoreLink';
import { holdsID } from '@/KorvaneLib/Database/conversions';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';

interface JobInspectionsCardProps extends Pick<FormContext, 'asset'> {
  /** Forms, and required templates that nobody has begun. */
  inspections: readonly InspectionEntry[];
  /**
   * Set for a line item. Its ID goes to the windows as context, and requiredFormIDs decides which
   * of the begun forms are marked as required.
   */
  assignment?: Pick<AssignmentRow, 'assignmentID' | 'requiredFormIDs'>;
  jobID?: string | null;
  /**
   * Without this function the link is left out altogether, whereas isEditable set to false leaves
   * it visible but faded and disabled.
   */
  addForm?: () => void;
  /** Whether the link to add a form can be pressed. */
  isEditable?: boolean;
  /** A form or the list has closed. */
  modalClose?: () => void;
}

/** The first forms of a job or of a line item, and the way to all of them. */
export function JobInspectionsCard({
  inspections,
  assignment,
  jobID,
  asset,
  addForm,
  isEditable = false,
  modalClose,
}: JobInspectionsCardProps) {
  // One state for both windows, so the list and a form opened from the card cannot be open
  // together.
  const [opened, setOpened] = useState<InspectionEntry | 'list' | null>(null);
  // Clears the state before it calls the parent, whose callback is optional.
  const close = () => {
    setOpened(null);
    modalClose?.();
  };
  const open = preventDoubleTap((entry: InspectionEntry) => setOpened(entry));
  // Spread into both the list and the form window, so a form gets the same job, assignment and
  // asset whichever way it is opened.
  const context = { jobID, assignmentID: assignment?.assignmentID, asset };

  // An entry with a formSubmissionID is a form that has been begun; one without is a required
  // template, keyed by its template ID. The divider test uses the full length, not the cut one:
  // with 5 entries and room for 3, the third row still gets a divider, which parts it from the
  // link for more. A template gets one even as the very last entry.
  return (
    <CardNarrow>
      {inspections.slice(0, CARD_ROWS).map((entry, index) => (
        <Fragment key={entry.formSubmissionID ?? entry.formTemplateID}>
          {entry.formSubmissionID ? (
            <RecentCell
              item={entry}
              onPress={open}
              required={holdsID(assignment?.requiredFormIDs, entry.formTemplateID)}
            />
          ) : (
            <RequiredInspectionCell item={entry} onPress={open} />
          )}
          {index < inspections.length - 1 || !entry.formSubmissionID ? <DividerSpacing value={4} /> : null}
        </Fragment>
      ))}
      {inspections.length > CARD_ROWS ? (
        <ShowMoreLink
          linkText={translator('global.showmore')}
          onShowMoreLinkPress={() => setOpened('list')}
        />
      ) : null}
      {addForm ? (
        <Pressable
          {...testProps(translator('scenes.jobs.addform'))}
          disabled={!isEditable}
          onPress={() => addForm()}
        >
          <Text style={[globalSS.fs3, globalSS.color_action, !isEditable && styles.disabled]}>
            {translator('scenes.jobs.addform')}
          </Text>
        </Pressable>
      ) : null}
      {opened === 'list' ? (
        <RenderModalView onBackPressed={close}>
          <InspectionsList {...context} inspectionsList={inspections} onCancel={close} />
        </RenderModalView>
      ) : null}
      {opened && opened !== 'list' ? <FormWindow {...context} entry={opened} onClose={close} /> : null}
    </CardNarrow>
  );
}

const styles = StyleSheet.create({ disabled: { opacity: 0.5 } });
