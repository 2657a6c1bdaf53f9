import { useEffect, useEffectEvent, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { formToKeep } from '@/app/forms/engine/keptForms';
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import { type OpenedForm, type Obstacle, takeOthersAnswers } from '@/app/forms/engine/openForm';
import type { FormSettings } from '@/app/forms/engine/template';
import { validateForm } from '@/app/forms/engine/validateForm';

import { useReadOnce } from '@/app/kit/hooks/useRead';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { useKeptInput } from '@/app/widgets/hooks/useKeptInput';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { trackFailure } from '@/platform/analytics';
import { linesOf } from './textOfRow';

export function useOpening<Wanted>(open: (wanted: Wanted) => Promise<OpenedForm | Obstacle>, wanted: Wanted) {
  const { value, reading, error, again } = useReadOnce(() => open(wanted));
  if (typeof value === 'object') return { opened: value, refusal: undefined, again };
  const refusal = error ? ('failed' as const) : value;
  return { opened: undefined, refusal: reading ? undefined : refusal, again };
}

/**
 * Keeps a form that is filled in up to date with what others answer, here and in the forms that it asks, and with all that
 * over an end of the app.
 */
export function useOpenForm({ form }: OpenedForm, isEdited = true): void {
  const keep = useKeptInput(isEdited ? form.submission.formSubmissionID : null, () => formToKeep(form));
  const changes = useChanges('FormItem');
  const [atOpening] = useState(changes);
  const take = useEffectEvent(async () => {
    await takeOthersAnswers(form);
    // The app may be in a pocket, where the phone ends it.
    const typed = formToKeep(form);
    if (typed) await keep(typed);
  });
  useEffect(() => {
    if (isEdited && changes !== atOpening) void form.waitFor(take());
  }, [form, isEdited, changes, atOpening]);
  const isOnline = useHookInternetReachable();
  useEffect(() => {
    if (!isEdited || !isOnline) return;
    form
      .askAgain()
      .catch((failure: unknown) => trackFailure(TrackEvent.ACTION_ERROR, 'useOpenForm', failure));
  }, [form, isEdited, isOnline]);
}

/**
 * Whether a form can be submitted as it stands. Where others have answered since it was opened, the person reads of that
 * first: he submits, and may have signed, what he has seen. Null when he has been told why it can't be.
 */
export async function checkToSubmit(form: LiveForm, settings: FormSettings | null) {
  await form.settled();
  await takeOthersAnswers(form);
  const checked = validateForm(form, settings);
  const news = checked?.valid ? form.readNews() : [];
  if (news.length === 0) return checked;
  showAutoDismissAlert(
    translator('scenes.forms.answeredmeanwhile'),
    translator('scenes.forms.submitagain', { answers: linesOf(news) }),
  );
  return null;
}

export const tellUnknownError = (failure: unknown): void =>
  showAutoDismissAlert(translator('utils.alerts.title.unknownerror'), String(failure));
