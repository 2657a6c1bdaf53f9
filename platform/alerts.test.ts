/*
 * Plays the host of the alert queue and checks order, answers and announcements. The queue belongs
 * to the module and outlives a test, so each test has to answer all that it asked for.
 */
import { type Alert, answerAlert, currentAlert, showAlert, subscribeToAlerts } from './alerts';

const question = (title: string, buttons: Alert['buttons'], dismissable = false): Alert => ({
  title,
  buttons,
  dismissable,
});

test('alerts wait for a host, come one after another, and each is answered once', async () => {
  const pressed: string[] = [];
  const ok = { text: 'OK' };
  const remove = {
    text: 'Delete',
    onPress: () => {
      pressed.push('Delete');
      // Asked for while 'Offline' still waits, so it queues behind that one.
      void showAlert(question('Deleted', [ok]));
    },
  };
  const first = question('Delete?', [{ text: 'Cancel' }, remove]);
  const second = question('Offline', [ok], true);
  const answers = [showAlert(first), showAlert(second)];

  const shown: (string | null | undefined)[] = [currentAlert()?.title];
  const unsubscribe = subscribeToAlerts(() => shown.push(currentAlert()?.title));

  // Ignored: this alert has buttons and isn't dismissable.
  answerAlert(first, null);
  expect(currentAlert()).toBe(first);

  answerAlert(first, remove);
  // By now 'Offline' stands first, so the second tap finds another alert and does nothing.
  answerAlert(first, remove);
  expect(pressed).toEqual(['Delete']);

  answerAlert(second, null);
  answerAlert(currentAlert()!, ok);
  expect(await Promise.all(answers)).toEqual([remove, null]);

  void showAlert(question('Later', [ok]));
  // 'Deleted' shows up only once 'Offline' is answered; undefined marks the emptied queue.
  expect(shown).toEqual(['Delete?', 'Offline', 'Deleted', undefined, 'Later']);
  answerAlert(currentAlert()!, ok);
  unsubscribe();
});

test('an alert that came without a button can be dismissed, or nobody could close it', () => {
  const stuck = question('Stuck', []);
  void showAlert(stuck);
  answerAlert(stuck, null);
  expect(currentAlert()).toBeNull();
});
