/*
 * Shows all comments on a page of their own, under a header with a cancel button. The rows appear
 * in the order given, as nothing is sorted here, so the caller has to pass them newest first. Each
 * `commentID` must be unique, because it is the key of its row.
 */
import { translator } from '../../strings/translator';
import { DividerSpacing } from '../dividers/DividerSpacing';
import { RenderHeaderPage } from '../layouts/RenderHeaderPage';
import { FlatListBase } from '../lists/FlatListBase';
import { globalSS } from '../tokens/globalSS';
import { testProps } from '../tokens/testProps';
import type { Comment } from './Comment';
import { CommentsCell } from './CommentsCell';

interface CommentsListProps {
  /** Newest first. */
  commentsList?: readonly Comment[];
  /**
   * Called by the header's cancel button. That button is enabled even when no handler is given, so
   * a caller that wants the page to close has to pass one.
   */
  onCommentsListClose?: () => void;
}

/** The screen with all comments. */
export const CommentsList = ({ commentsList, onCommentsListClose }: CommentsListProps) => (
  <RenderHeaderPage
    formModalHeaderProps={{
      label: translator('utils.taskdetailformatter.comments'),
      labelLeft: translator('scenes.forms.recentlist.cancel'),
      isLeftEnabled: true,
      onCancel: onCommentsListClose,
    }}
  >
    <FlatListBase
      {...testProps('CommentList')}
      data={commentsList}
      keyExtractor={({ commentID }) => commentID}
      renderItem={({ item }) => <CommentsCell comment={item} />}
      ItemSeparatorComponent={DividerSpacing}
      contentContainerStyle={globalSS.page}
      style={[globalSS.flex1, globalSS.bg_color_primary]}
    />
  </RenderHeaderPage>
);
