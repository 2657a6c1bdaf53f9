import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { TrackEvent } from '@/app/constants/events';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { forgetInput, markInput, readKeptInput, type KeptInput } from '@/KorvaneLib/Database/keptInput';
import { tables } from '@/KorvaneLib/Database/registry';
import { trackFailure } from '@/platform/analytics';
import type { Answer, LiveSubmission } from './answers';
import { contentOf } from './contentOf';
import { createPost } from './createPost';
import type { LiveForm } from './LiveForm';

/** An open form as plain data. */
interface KeptForm {
  submission: LiveSubmission;
  /** The questions that have been answered since it was opened, each with what stood there before. */
  answered: Readonly<Record<string, string>>;
  /** The person knows that it waits. */
  isTold?: boolean;
}

/** What "Save Draft" would store of an open form; null while nobody has answered anything. */
export function formToKeep({ submission, answered }: LiveForm): KeptForm | null {
  if (answered.size === 0) return null;
  const formItems = Object.fromEntries(
    // The picked record and its table aren't stored with the answer.
    Object.entries(submission.formItems).map(([id, { entity: _, type: __, ...answer }]) => [id, answer]),
  );
  return {
    submission: { ...submission, formItems },
    answered: Object.fromEntries([...answered].map(([id, before]) => [id, contentOf(before)])),
  };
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
 * Makes drafts of the forms that were open when the phone ended the app. A submitted one is no draft: whoever edits it
 * again finds there what was typed. Gives the names of both, those of the latter once only.
 */
export async function rescueForms(
  lost: readonly KeptInput[],
): Promise<{ drafts: string[]; corrections: string[] }> {
  const drafts: string[] = [];
  const corrections: string[] = [];
  for (const input of lost) {
    const kept = await read(input);
    if (!kept) continue;
    const stored = await tables.FormSubmission.getEntity(kept.submission.formSubmissionID);
    try {
      if (isSet(stored?.isSubmitted)) {
        if (kept.isTold || isSet(stored?.deleted)) continue;
        await markInput(input, { ...kept, isTold: true });
        const time = formatDate(
          stored?.updatedOn ?? stored?.createdOn,
          DATE_TIME_FORMATS.SHORT_DATE_SHORT_TIME,
        );
        corrections.push(`${stored?.name ?? ''} (${time})`);
      } else if (!isSet(kept.submission.isSubmitted)) {
        drafts.push((await createPost(kept.submission, false)).name ?? '');
      }
    } catch (failure) {
      // On a full phone, say. It stays kept, and the next start tries again.
      trackFailure(TrackEvent.ACTION_ERROR, 'rescueForms', failure);
    }
  }
  return { drafts, corrections };
}

/**
 * Takes in again what was typed in a submitted form when the phone ended the app. Answers that somebody has corrected
 * since stay as they are: gives what was typed there.
 */
export async function resumeEditing(form: LiveForm): Promise<readonly Answer[]> {
  const input = await readKeptInput(form.submission.formSubmissionID);
  const kept = input && (await read(input));
  if (!kept) return [];
  const [mine, theirs]: [Answer[], Answer[]] = [[], []];
  for (const [id, before] of Object.entries(kept.answered)) {
    const [typed, now] = [kept.submission.formItems[id], form.answers[id]];
    if (!typed || !now) continue;
    if (contentOf(now) === before) mine.push(typed);
    else if (contentOf(now) !== contentOf(typed)) theirs.push(typed);
  }
  form.resume(mine);
  return theirs;
}
