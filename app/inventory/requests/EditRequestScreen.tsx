/*
 * Edits a stored request and its comments along two separate paths. Changes to the quantity and
 * the association gather in a draft, and `save` writes what differs from the opened request. A
 * sent comment goes to the table at once and is then added to a local list, because the `item`
 * prop is read for comments only at the start. Text that was typed but not sent is kept as well,
 * and goes out after the request when the person saves.
 */
import { useState } from 'react';

import { Images } from '@/app/constants/images';
import { POEntityRequestStatus } from '@/app/constants/purchaseOrderRequests';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { Section } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { CommentEdit } from '@/app/widgets/comments/CommentEdit';
import { CommentsCard } from '@/app/widgets/comments/CommentsCard';
import { fullName } from '@/app/widgets/people/names';
import { EditRequestCard } from './CreateRequestListCell';
import { canSave, saveComment, saveRequest, type StoredRequest } from './requests';

interface EditRequestScreenProps {
  item: StoredRequest;
  /** It was saved, or the person left. */
  onClose: () => void;
}

const text = textsOf('scenes.tools.purchaseorderrequests');

/** Changes a request, in a window of its own. A comment is stored as it is sent, whatever becomes of the rest. */
export function EditRequestScreen({ item, onClose }: EditRequestScreenProps) {
  const { userID, firstName, lastName } = useAppSelector((state) => state.currentUser);
  // `opened` is the baseline: `canSave` and `saveRequest` compare the draft with it to find out
  // what changed.
  const { opened, draft, change } = useEdits(item);
  // The initialiser runs once, so comments that reach `item` later do not appear in this window.
  // The order is taken over from the request, newest first.
  const [comments, setComments] = useState(() =>
    item.comments.map(({ id, updatedOn, comment, userName }) => ({
      commentID: id,
      date: updatedOn,
      text: comment,
      name: userName,
    })),
  );
  const [typedComment, setTypedComment] = useState('');
  // Taken from the item and not from the draft. It picks the label of the save button, and an
  // approved request gets no box for comments.
  const status = item.purchaseOrderRequestStatus;

  const [save] = useAction('EditRequestScreen.save', async () => {
    // The steps run in order: if the request can't be saved, the typed comment isn't sent, and if
    // either write fails, the window stays open.
    await saveRequest(opened, draft, userID ?? '');
    // `trim` only decides whether there is a comment at all: three spaces store nothing, while "ok
    // " is stored with its space.
    if (typedComment.trim()) await saveComment(item.purchaseOrderRequestID, typedComment, userID ?? '');
    onClose();
  });
  const addComment = (comment: string) =>
    attempt('EditRequestScreen.comment', async () => {
      // Waiting for the stored row means that the list shows a comment only once it is saved, with
      // the ID and date of that row. The name comes from the current user.
      const row = await saveComment(item.purchaseOrderRequestID, comment, userID ?? '');
      const name = fullName({ firstName, lastName });
      // Put in front to keep the list newest first.
      setComments((all) => [
        { commentID: row.purchaseOrderRequestCommentID!, date: row.createdOn!, text: comment, name },
        ...all,
      ]);
    });

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('edit')}
      formModalHeaderProps={{
        iconLeft: Images.CLOSE,
        labelLeft: undefined,
        labelRight: status === POEntityRequestStatus.REJECTED ? text('resubmit') : translator('global.save'),
      }}
      input={draft}
      onCancelPressed={onClose}
      onSavePressed={save}
      saveEnabled={canSave(opened, draft)}
    >
      <EditRequestCard item={draft} onChange={change} />
      <Section>
        <SectionHeader sectionHeaderTitle={text('comments')} />
        <CommentsCard comments={comments} />
        {status === POEntityRequestStatus.APPROVED ? null : (
          <CommentEdit onSubmit={addComment} onTyped={setTypedComment} />
        )}
      </Section>
    </RenderSaveHeaderScrollViewPage>
  );
}
