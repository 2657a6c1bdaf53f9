import { TrackEvent } from '@/app/constants/events';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { forgetInput, readKeptInput, type KeptInput } from '@/KorvaneLib/Database/keptInput';
import { tables } from '@/KorvaneLib/Database/registry';
import { trackFailure } from '@/platform/analytics';
import type { LiveSubmission } from './answers';
import { createPost } from './createPost';
import type { LiveForm } from './LiveForm';

/** An open form as plain data. */
interface KeptForm {
  submission: LiveSubmission;
  /** The questions that have been answered since it was opened. */
  answered: readonly string[];
}

/** What "Save Draft" would store of an open form; null while nobody has answered anything. */
export function formToKeep({ submission, answered }: LiveForm): KeptForm | null {
  if (answered.size === 0) return null;
  const formItems = Object.fromEntries(
    // The picked record and its table aren't stored with the answer.
    Object.entries(submission.formItems).map(([id, { entity: _, type: __, ...answer }]) => [id, answer]),
  );
  return { submission: { ...submission, formItems }, answered: [...answered] };
}

/** Null for what other editors have kept, and for what can't be read, which is forgotten. */
async function read({ id, input }: KeptInput): Promise<KeptForm | null> {
  try {
    const kept = JSON.parse(input) as Partial<KeptForm>;
    return kept.submission ? (kept as KeptForm) : null;
  } catch (failure) {
    trackFailure(TrackEvent.ACTION_ERROR, 'keptForms.read', failure);
    await forgetInput(id);
    return null;
  }
}

/**
 * Makes drafts of the forms that were open when the phone ended the app, and gives their names. A submitted one is no
 * draft: whoever edits it again finds there what was typed.
 */
export async function rescueForms(lost: readonly KeptInput[]): Promise<string[]> {
  const names: string[] = [];
  for (const input of lost) {
    const submission = (await read(input))?.submission;
    if (!submission || isSet(submission.isSubmitted)) continue;
    const stored = await tables.FormSubmission.getEntity(submission.formSubmissionID);
    if (isSet(stored?.isSubmitted)) continue;
    try {
      names.push((await createPost(submission, false)).name ?? '');
    } catch (failure) {
      // On a full phone, say. It stays kept, and the next start tries again.
      trackFailure(TrackEvent.ACTION_ERROR, 'rescueForms', failure);
    }
  }
  return names;
}

/** Takes in again what was typed in a submitted form when the phone ended the app, and tells whether that was so. */
export async function resumeEditing(form: LiveForm): Promise<boolean> {
  const input = await readKeptInput(form.submission.formSubmissionID);
  const kept = input && (await read(input));
  if (!kept) return false;
  form.resume(kept.answered.flatMap((id) => kept.submission.formItems[id] ?? []));
  return true;
}
