/*
 * Stacks a header, the card of existing comments and the input for a new one. It holds no state: a
 * sent text goes straight to `onSubmitComment`, and the new comment shows only once the caller
 * passes a `comments` list that has it.
 */
import { Section } from '@/app/kit/layouts/boxes';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import type { Comment } from './Comment';
import { CommentEdit, type CommentEditProps } from './CommentEdit';
import { CommentsCard } from './CommentsCard';

interface CommentSectionProps extends Pick<CommentEditProps, 'onTyped'> {
  sectionHeaderTitle: string;
  /** Newest first. */
  comments?: readonly Comment[];
  onSubmitComment: CommentEditProps['onSubmit'];
}

export const CommentSection = ({
  sectionHeaderTitle,
  comments,
  onSubmitComment,
  onTyped,
}: CommentSectionProps) => (
  <Section>
    <SectionHeader sectionHeaderTitle={sectionHeaderTitle} />
    <CommentsCard comments={comments} />
    <CommentEdit onSubmit={onSubmitComment} onTyped={onTyped} />
  </Section>
);
