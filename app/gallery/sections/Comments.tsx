/*
 * Shows the comment section with a list that can be added to, and the card without comments.
 */
import { useState } from 'react';

import { Example } from '@/app/gallery/Example';
import type { Comment } from '@/app/widgets/comments/Comment';
import { CommentsCard } from '@/app/widgets/comments/CommentsCard';
import { CommentSection } from '@/app/widgets/comments/CommentSection';

const texts = [
  'Replaced the filter. The old one was torn at the seal, so please check the other two units as well.',
  'Pressure is back to normal.',
  'Waiting for the part.',
  'Noise from the left bearing.',
];

/**
 * Dates run backwards, from March 5 for index 0 to March 2 for index 3, so the list starts newest
 * first. A sixth text would give day 00, which is no date.
 */
const first: Comment[] = texts.map((text, index) => ({
  commentID: String(index),
  name: index === 1 ? 'Maximiliane Featherstonehaugh-Worthington' : 'Ana Núñez',
  date: `2024-03-0${5 - index}T14:05:00Z`,
  text,
}));

export function Comments() {
  // A new comment goes in front to keep that order. Its ID is the current length, 4 at first,
  // which stays unique because nothing is removed.
  const [comments, setComments] = useState(first);
  return (
    <>
      <CommentSection
        sectionHeaderTitle="Comments"
        comments={comments}
        onSubmitComment={(text) =>
          setComments([
            { commentID: String(comments.length), name: 'You', date: new Date().toISOString(), text },
            ...comments,
          ])
        }
      />
      <Example state="Empty">
        <CommentsCard />
      </Example>
    </>
  );
}
