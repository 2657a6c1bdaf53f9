import { showAutoDismissAlert } from '@/app/constants/alerts';
import type { OpenedForm, Obstacle } from '@/app/forms/engine/openForm';
import { useReadOnce } from '@/app/kit/hooks/useRead';
import { translator } from '@/app/strings/translator';

export function useOpening<Wanted>(open: (wanted: Wanted) => Promise<OpenedForm | Obstacle>, wanted: Wanted) {
  const { value, reading, error, again } = useReadOnce(() => open(wanted));
  if (typeof value === 'object') return { opened: value, refusal: undefined, again };
  const refusal = error ? ('failed' as const) : value;
  return { opened: undefined, refusal: reading ? undefined : refusal, again };
}

export const tellUnknownError = (failure: unknown): void =>
  showAutoDismissAlert(translator('utils.alerts.title.unknownerror'), String(failure));
