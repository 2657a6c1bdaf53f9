import { Section } from '@/app/kit/layouts/boxes';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import type { Comment } from './Comment';
import { CommentEdit } from './CommentEdit';
import { CommentsCard } from './CommentsCard';

interface CommentSectionProps {
  sectionHeaderTitle: string;
  /** Newest first. */
  comments?: readonly Comment[];
  onSubmitComment: (text: string) => void;
}

export const CommentSection = ({ sectionHeaderTitle, comments, onSubmitComment }: CommentSectionProps) => (
  <Section>
    <SectionHeader sectionHeaderTitle={sectionHeaderTitle} />
    <CommentsCard comments={comments} />
    <CommentEdit onSubmit={onSubmitComment} />
  </Section>
);
