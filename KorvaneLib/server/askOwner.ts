import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { type Alert, type AlertButton, showAlert, withdrawAlert } from '@/platform/alerts';

/**
 * Asks whoever is signed in about the own work, unasked as a rule. The question goes with that person, also while it waits
 * behind others: the next one to hold the phone shall neither read nor answer it. So it does when the signal says that it
 * no longer matters. Gives the pressed button, or null then.
 */
export async function askOwner(
  title: string,
  message: string,
  buttons: readonly AlertButton[],
  signal?: AbortSignal,
): Promise<AlertButton | null> {
  const owner = StorageManager.getSessionKey('');
  if (!owner) return null;
  const alert: Alert = { title, message, buttons, dismissable: false };
  const answer = showAlert(alert);
  const session = currentSessionSubject.subscribe(() => {
    if (StorageManager.getSessionKey('') !== owner) withdrawAlert(alert);
  });
  signal?.addEventListener('abort', () => withdrawAlert(alert));
  const pressed = await answer;
  session.unsubscribe();
  return pressed;
}
