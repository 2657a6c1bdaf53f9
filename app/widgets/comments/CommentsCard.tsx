/*
 * Previews the front of a comment list and opens the whole list in a modal. One flag, `showsAll`,
 * drives that modal: the link sets it, and both the modal's back handling and the list's own
 * closing clear it through `close`.
 */
import { Fragment, useState } from 'react';
import { Text } from 'react-native';

import { Card } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { renderModal } from '@/app/kit/windows/renderModal';
import { translator } from '@/app/strings/translator';
import type { Comment } from './Comment';
import { CommentsCell } from './CommentsCell';
import { CommentsList } from './CommentsList';
import { ShowMoreLink } from './ShowMoreLink';

/**
 * The list is taken from its front and isn't sorted here, so these are the newest only if the
 * caller passes newest first. Three comments give no link and no divider after the last; four give
 * three cells, each followed by a divider, and then the link.
 */
const SHOWN = 3;

/** The three newest comments, and the way to all others. */
export function CommentsCard({ comments = [] }: { comments?: readonly Comment[] }) {
  const [showsAll, setShowsAll] = useState(false);
  const close = () => setShowsAll(false);
  return (
    <Card>
      {comments.length === 0 ? (
        <Text style={[globalSS.fs3, globalSS.color_label_secondary]}>
          {translator('scenes.jobs.commentscard.nocomment')}
        </Text>
      ) : null}
      {comments.slice(0, SHOWN).map((comment, index) => (
        <Fragment key={comment.commentID}>
          <CommentsCell comment={comment} />
          {index < comments.length - 1 ? <DividerSpacing /> : null}
        </Fragment>
      ))}
      {comments.length > SHOWN ? (
        <ShowMoreLink
          linkText={translator('global.showmore')}
          sectionName="Comments"
          accessibilityLabel="CommentsShowMoreButton"
          onShowMoreLinkPress={() => setShowsAll(true)}
        />
      ) : null}
      {renderModal({ showModal: showsAll, onBackPressed: close }, CommentsList, {
        commentsList: comments,
        onCommentsListClose: close,
      })}
    </Card>
  );
}
