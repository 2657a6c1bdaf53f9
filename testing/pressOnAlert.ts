import { answerAlert, currentAlert } from '@/platform/alerts';

/** Presses a button of the alert that stands there. */
export function pressOnAlert(text: string): void {
  const alert = currentAlert()!;
  const button = alert.buttons.find((one) => one.text === text);
  answerAlert(alert, button!);
}
