import { FormComponentType } from '@/app/constants/formQuestions';
import type { Answer } from './answers';
import { reviewEditsIn } from './reviewedProfile';
import { pictureOf } from './signature';

/** A value as text to compare, with what was changed in the asset that was looked over in it. */
export function valueIn(answer: Answer): string {
  const { componentType, value } = answer;
  // A stored signature is the same one before and after its picture has come.
  const picture = componentType === FormComponentType.SIGNATURE && pictureOf(answer);
  return JSON.stringify([picture || (value ?? ''), reviewEditsIn(answer)]);
}

/** What a person has given with an answer, as text to compare. The rest of it follows from rules and look-ups. */
export function contentOf(answer: Answer): string {
  const { attachments = [], taskDesc, taskLead, taskDRIs } = answer;
  return JSON.stringify([
    valueIn(answer),
    attachments.map(({ fileID }) => fileID),
    taskDesc || null,
    taskLead || null,
    taskDRIs,
  ]);
}
