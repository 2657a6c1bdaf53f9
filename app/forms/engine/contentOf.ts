import { FormComponentType } from '@/app/constants/formQuestions';
import type { Answer } from './answers';
import { reviewEditsIn } from './reviewedProfile';
import { pictureOf } from './signature';

/** Ids come back from the server in small letters. */
const idsIn = (ids: unknown) => JSON.stringify(ids ?? '').toLowerCase();

/** A value as text to compare, with what was changed in the asset that was looked over in it. */
export function valueIn(answer: Answer): string {
  const { componentType, value } = answer;
  // A stored signature is the same one before and after its picture has come.
  const picture = componentType === FormComponentType.SIGNATURE && pictureOf(answer);
  const isID = picture || componentType === FormComponentType.DROPDOWN;
  return JSON.stringify([isID ? idsIn(picture || value) : (value ?? ''), reviewEditsIn(answer)]);
}

/** What a person has given with an answer, as text to compare. The rest of it follows from rules and look-ups. */
export function contentOf(answer: Answer): string {
  const { attachments = [], taskDesc, taskLead, taskDRIs } = answer;
  return JSON.stringify([
    valueIn(answer),
    taskDesc || null,
    idsIn([attachments.map(({ fileID }) => fileID), taskLead || null, taskDRIs]),
  ]);
}
