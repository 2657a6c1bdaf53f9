/*
 * Shows all comments in a scrolling list under a header with a cancel action. It keeps no state:
 * whoever shows it passes the comments and must take it away again when it asks to be closed. The
 * rows use the same cell as the card's preview, but here the list places the dividers.
 */
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import type { Comment } from './Comment';
import { CommentsCell } from './CommentsCell';

interface CommentsListProps {
  /** Newest first. */
  commentsList?: readonly Comment[];
  /**
   * Calling this doesn't hide the screen by itself; `CommentsCard` does so by clearing `showsAll`.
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
