import { FormComponentType } from '@/app/constants/formQuestions';
import type { Answer } from './answers';
import { isReviewEdited } from './reviewedProfile';
import { pictureOf } from './signature';

/** What a person has given with an answer, as text to compare. The rest of it follows from rules and look-ups. */
export function contentOf(answer: Answer): string {
  const { componentType, value, attachments = [], taskDesc, taskLead, taskDRIs } = answer;
  // A stored signature is the same one before and after its picture has come.
  const picture = componentType === FormComponentType.SIGNATURE && pictureOf(answer);
  return JSON.stringify([
    picture || (value ?? ''),
    attachments.map(({ fileID }) => fileID),
    taskDesc || null,
    taskLead || null,
    taskDRIs,
    isReviewEdited(answer) ? answer.formItemRelatedEntityValues : null,
  ]);
}
