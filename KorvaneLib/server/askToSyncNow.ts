import { TrackEvent } from '@/app/constants/events';
import { translator } from '@/app/strings/translator';
import { trackEvent } from '@/platform/analytics';
import { askOwner } from './askOwner';

interface Question {
  lists: readonly string[];
  hasArrived: boolean;
  end: AbortController;
}

let open: Question | null = null;

/**
 * Tells the person that a download isn't whole, and asks whether it shall go on now. What has failed last tells how things
 * are, so an earlier question gives way to it. "arrived": the lists have come by themselves meanwhile.
 */
export async function askToSyncNow(
  message: string,
  type: string,
  lists: readonly string[],
): Promise<'now' | 'later' | 'arrived'> {
  withdrawSyncQuestion();
  const question: Question = { lists, hasArrived: false, end: new AbortController() };
  open = question;
  const now = { text: translator('utils.alerts.actions.syncnow') };
  const later = { text: translator('utils.alerts.actions.synclater') };
  const title = translator('utils.alerts.title.syncincomplete');
  const pressed = await askOwner(title, message, [later, now], question.end.signal);
  if (open === question) open = null;
  if (question.hasArrived) return 'arrived';
  if (pressed !== now) return 'later';
  trackEvent(TrackEvent.USER_RETRY, { type, modelObjects: lists.join(',') });
  return 'now';
}

/** Nobody is asked about these lists any more: they are here. */
export function settleSyncQuestion(arrived: readonly string[]): void {
  if (!open?.lists.every((list) => arrived.includes(list))) return;
  open.hasArrived = true;
  withdrawSyncQuestion();
}

export const withdrawSyncQuestion = (): void => open?.end.abort();
