import { TrackEvent } from '@/app/constants/events';
import { trackEvent } from '@/platform/analytics';

/** The message inside a failure, whatever was thrown. */
export function messageOf(failure: unknown, component: string): string {
  const message = (failure as { message?: unknown } | null)?.message;
  if (typeof message === 'string' && message) return message;
  const text = failure === null || failure === undefined ? '' : String(failure);
  return text && text !== '[object Object]' ? text : `invalid error message in ${component}`;
}

/** Reports a failure of the data layer. The id names the place in the code. */
export function reportDatabaseError(errorMessage: string, id?: string): void {
  trackEvent(TrackEvent.DATABASE_ERROR, id ? { errorMessage, id } : { errorMessage });
}
