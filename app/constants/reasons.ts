import { translator } from '@/app/strings/translator';
import { isDiskFull } from '@/platform/database/errors';

const texts = {
  'no answer': 'utils.alerts.messages.linebroke',
  unreadable: 'utils.alerts.messages.foreignanswer',
  busy: 'utils.alerts.messages.serveraway',
  'no content': 'utils.alerts.messages.nofile',
  full: 'utils.alerts.messages.diskfull',
} as const;

/**
 * Why a download, an upload, a sign-in or a save has failed, where that is known and the person can do something about
 * it. For all else, null: whoever asks knows best what to say.
 */
export function reasonText(failure: unknown): string | null {
  const { reason, message = failure } = (failure ?? {}) as { reason?: unknown; message?: unknown };
  // With a reason, the message may be the server's, whose disk is no concern of this person.
  const key = reason ?? (isDiskFull(String(message)) ? 'full' : undefined);
  const known = Object.entries(texts).find(([name]) => name === key);
  return known ? translator(known[1]) : null;
}
