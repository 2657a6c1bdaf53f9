import { showAutoDismissAlert } from '@/app/constants/alerts';
import { takeIn } from '@/app/kit/hooks/takeIn';
import { translator } from '@/app/strings/translator';

/** Milliseconds. The finger that makes a field hand on its number may be on a button, and is lifted within these. */
const PRESS = 1000;

/** Tells that a typed number can't be taken. What was pressed then isn't done: a save would store the former one. */
export function refuseNumber(typed: string): void {
  showAutoDismissAlert(
    translator('utils.alerts.title.invalidnumber'),
    translator('utils.alerts.messages.invaliddata', { data: typed }),
  );
  takeIn(() => new Promise((_, reject) => setTimeout(reject, PRESS))).catch(() => undefined);
}
