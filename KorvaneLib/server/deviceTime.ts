import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import type { TokenResponse } from '@/KorvaneLib/Database/sessionFromToken';

/** Smaller differences are left alone: an answer may have been on its way for a while. */
export const CLOCK_TOLERANCE = 5 * 60_000;

const DAY = 24 * 60 * 60_000;

let hasWarned = false;
let isRight = false;

/** Whether a token that has come since the start of the app says so. Only then may something go for its age. */
export const isDateRight = (): boolean => isRight;

/**
 * Gives a fresh token's times by the clock of this device. With one that is hours ahead the new token would otherwise
 * count as run out, and the app would ask for another one for ever.
 */
export function toDeviceTime(token: TokenResponse): TokenResponse {
  const ahead = Date.now() - Date.parse(token['.issued'] ?? '');
  isRight = !(Math.abs(ahead) > DAY);
  if (!(Math.abs(ahead) > CLOCK_TOLERANCE)) return token;
  if (!hasWarned) {
    hasWarned = true;
    showAutoDismissAlert(
      translator('utils.alerts.title.wrongclock'),
      translator('utils.alerts.messages.wrongclock'),
    );
  }
  const moved = (time: string | undefined) => {
    const at = Date.parse(time ?? '') + ahead;
    return Number.isNaN(at) ? time : new Date(at).toISOString();
  };
  return { ...token, '.issued': moved(token['.issued']), '.expires': moved(token['.expires']) };
}
