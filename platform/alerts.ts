export interface AlertButton {
  readonly text: string;
  readonly onPress?: () => void;
  readonly style?: 'default' | 'cancel' | 'destructive';
}

export interface Alert {
  readonly title: string | null;
  readonly message?: string | null;
  /** Shown in this order. */
  readonly buttons: readonly AlertButton[];
  /** Whether a tap outside, or the phone's back button, closes it. */
  readonly dismissable: boolean;
}

interface WaitingAlert {
  alert: Alert;
  settle: (pressed: AlertButton | null) => void;
}

const waiting: WaitingAlert[] = [];
const listeners = new Set<() => void>();

/**
 * Asks for an alert, from anywhere: a screen, a table, a service. Alerts are shown one after another; those that come
 * before the host is there wait for it. Gives the button that was pressed, or null when the alert was dismissed.
 */
export function showAlert(alert: Alert): Promise<AlertButton | null> {
  return new Promise((settle) => {
    waiting.push({ alert, settle });
    if (waiting.length === 1) announce();
  });
}

/** For the host: the alert to show now. The same object until it is answered. */
export function currentAlert(): Alert | null {
  return waiting[0]?.alert ?? null;
}

/** For the host: called whenever `currentAlert` changes. Gives the function that ends it. */
export function subscribeToAlerts(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * For the host: the person pressed a button of this alert, or dismissed it (null). A second tap, or one that comes
 * when the next alert already stands there, answers nothing.
 */
export function answerAlert(alert: Alert, pressed: AlertButton | null): void {
  const first = waiting[0];
  if (!first || first.alert !== alert) return;
  // Without a button there would be no other way out.
  if (!pressed && !alert.dismissable && alert.buttons.length > 0) return;
  waiting.shift();
  announce();
  first.settle(pressed);
  pressed?.onPress?.();
}

/** Takes back an alert that needs no answer any more. */
export function withdrawAlert(alert: Alert): void {
  const at = waiting.findIndex((one) => one.alert === alert);
  if (at < 0) return;
  const [{ settle }] = waiting.splice(at, 1) as [WaitingAlert];
  if (at === 0) announce();
  settle(null);
}

function announce(): void {
  for (const listener of [...listeners]) listener();
}
