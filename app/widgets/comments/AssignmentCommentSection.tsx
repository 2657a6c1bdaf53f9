/*
 * Shows the comments on a line item and puts a new one on the screen before it is saved. Stored
 * comments are read by the item's id; those written here are kept in `added` and stand in front of
 * them. `add` builds the row, hands it to the screen's callback and takes the comment out again
 * when that fails, while `attempt` passes the outcome on to `CommentSection`.
 */
import { useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { translator } from '@/app/strings/translator';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { fullName } from '@/app/widgets/people/names';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentCommentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentCommentsTable';
import type { Comment } from './Comment';
import { CommentSection } from './CommentSection';

interface AssignmentCommentSectionProps {
  assignmentID?: string | null;
  currentEmployee: { employeeID?: string | null; firstName?: string | null; lastName?: string | null };
  /** Gets each new row. Saving it is up to the screen; when that fails, the text comes back into its field. */
  assignmentCommentAdded: (comment: WholeRow<AssignmentCommentRow>) => unknown;
  /** Hears what was typed and isn't sent. */
  onTyped?: (text: string) => void;
}

async function readComments(assignmentID: string | null | undefined): Promise<Comment[]> {
  // Without an item there is nothing to look up, so the table isn't asked.
  if (!assignmentID) return [];
  const rows = await tables.AssignmentComments.getAssignmentCommentViews(assignmentID);
  return rows.map((row) => ({
    commentID: row.assignmentCommentID ?? '',
    name: fullName({ firstName: row.employeeFirstName, lastName: row.employeeLastName }),
    date: row.createdOn ?? '',
    text: row.comment ?? '',
  }));
}

/**
 * Its state belongs to one item: the exported wrapper uses the id as key, so another item starts
 * with an empty `added`.
 */
function CommentsOfAssignment({
  assignmentID,
  currentEmployee,
  assignmentCommentAdded,
  onTyped,
}: AssignmentCommentSectionProps) {
  // Depends on the id alone. If a save brought a new read, the comment would stand twice, once
  // from `added` and once from the table.
  const stored = useRead(() => readComments(assignmentID), [assignmentID]);
  const [added, setAdded] = useState<Comment[]>([]);

  const add = async (text: string) => {
    const { employeeID = null, firstName, lastName } = currentEmployee;
    // Gives the id and the time before anything is saved, so the comment shown and the row handed
    // over share them.
    const row = await tables.AssignmentComments.getNewRecord();
    const name = translator('scenes.reliability.taskdetails.name', { firstName, lastName });
    const comment = { commentID: row.assignmentCommentID ?? '', name, date: row.createdOn ?? '', text };
    // Works on the latest list, not the one from this render, so two comments sent close together
    // are both kept.
    setAdded((before) => [comment, ...before]);
    try {
      // Awaited so that a rejected save reaches the `catch`; a callback that returns nothing
      // counts as done. The fields after `row` replace its own.
      await assignmentCommentAdded({ ...row, employeeID, comment: text, assignmentID: assignmentID ?? null });
    } catch (failure) {
      // Compares the object itself, so another comment with the same text stays.
      setAdded((before) => before.filter((other) => other !== comment));
      // Thrown again so that `attempt` learns of the failure; swallowed here, the comment would
      // count as sent and its text wouldn't come back.
      throw failure;
    }
  };

  return (
    <CommentSection
      sectionHeaderTitle={tables.AssignmentComments.getEntityName(true)}
      comments={[...added, ...(stored.value ?? [])]}
      onSubmitComment={(text) => attempt('AssignmentCommentSection.add', () => add(text))}
      onTyped={onTyped}
    />
  );
}

/** The comments on a line item of a job, and the way to write one. */
export const AssignmentCommentSection = (props: AssignmentCommentSectionProps) => (
  <CommentsOfAssignment key={props.assignmentID} {...props} />
);
