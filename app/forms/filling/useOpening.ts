import { useEffect, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { type OpenedForm, type Obstacle, takeOthersAnswers } from '@/app/forms/engine/openForm';

import { useReadOnce } from '@/app/kit/hooks/useRead';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';

export function useOpening<Wanted>(open: (wanted: Wanted) => Promise<OpenedForm | Obstacle>, wanted: Wanted) {
  const { value, reading, error, again } = useReadOnce(() => open(wanted));
  if (typeof value === 'object') return { opened: value, refusal: undefined, again };
  const refusal = error ? ('failed' as const) : value;
  return { opened: undefined, refusal: reading ? undefined : refusal, again };
}

/** Keeps an open form up to date with what others answer, here and in the forms that it asks. */
export function useOthersAnswers({ form }: OpenedForm, isEdited = true): void {
  const changes = useChanges('FormItem');
  const [atOpening] = useState(changes);
  useEffect(() => {
    if (isEdited && changes !== atOpening) void form.waitFor(takeOthersAnswers(form));
  }, [form, isEdited, changes, atOpening]);
  const isOnline = useHookInternetReachable();
  useEffect(() => {
    if (isEdited && isOnline) void form.waitFor(form.askAgain());
  }, [form, isEdited, isOnline]);
}

export const tellUnknownError = (failure: unknown): void =>
  showAutoDismissAlert(translator('utils.alerts.title.unknownerror'), String(failure));
