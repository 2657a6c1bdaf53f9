import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import type { OpenedForm, Obstacle } from '@/app/forms/engine/openForm';
import { useRead } from '@/app/kit/hooks/useRead';
import { translator } from '@/app/strings/translator';

/** Opens a form once, with the inputs of the first drawing: whatever changes around it, its answers stay. */
export function useOpening<Wanted>(open: (wanted: Wanted) => Promise<OpenedForm | Obstacle>, wanted: Wanted) {
  const [read] = useState(() => () => open(wanted));
  const { value, reading, error, again } = useRead(read, [read]);
  if (typeof value === 'object') return { opened: value, refusal: undefined, again };
  const refusal = error ? ('failed' as const) : value;
  return { opened: undefined, refusal: reading ? undefined : refusal, again };
}

export const tellUnknownError = (failure: unknown): void =>
  showAutoDismissAlert(translator('utils.alerts.title.unknownerror'), String(failure));
