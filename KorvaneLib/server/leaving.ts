import { BehaviorSubject } from 'rxjs';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { textsOf, translator } from '@/app/strings/translator';
import { Database } from '@/KorvaneLib/Database/Database';
import { delayInFront } from '@/platform/delayInFront';
import { connectionStateSubject } from './connection';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { finishUploads } from './uploadLoop';

const text = textsOf('scenes.leaving');
const typed = textsOf('scenes.forms.formsdetail.actionsheet');

/** What only the screens know. They say it at the start. */
export const screens = {
  /** Settles when nobody would lose input by being taken to the sign-in. */
  readyToLeave: (): Promise<void> => Promise.resolve(),
  /**
   * What the person believes to be stored already, such as a film that is still being copied: settles when it is, with
   * false when that has failed. Null where there is nothing of the kind.
   */
  takeIn: (): Promise<boolean> | null => null,
  /** Whether somebody would lose input now, also in a tab that isn't in front. */
  isInputOpen: (): Promise<boolean> => Promise.resolve(false),
  /** Takes down what holds input, where the person stays and has let it go. */
  discardInput: (): void => {},
};

export interface LeavingNotice {
  title: string;
  /** Calls it off; what it was about to leave stays as it is. */
  cancel?: () => void;
}

/** Said over the whole app while somebody leaves; null while nobody does. */
export const leavingSubject = new BehaviorSubject<LeavingNotice | null>(null);

interface Question {
  title: string;
  message: string;
  cancel?: string;
  /** The button that goes on. */
  leave: string;
}

interface WayOut {
  /** Given how many changes haven't reached the server, null when that can't be told. Null asks nothing. */
  ask: (unsent: number | null) => Question | null;
  go: () => Promise<void>;
  /** Breaks `go` off. */
  cancel?: () => void;
}

/** Milliseconds for which somebody who leaves waits for the upload, before the rest is told. */
export const sendingPatience = { milliseconds: 20_000 };

const confirmed = ({ title, message, cancel = translator('global.cancel'), leave }: Question) =>
  new Promise<boolean>((resolve) => {
    showAlertWithMultipleActions(title, message, [
      { text: cancel, style: 'cancel', onPress: () => resolve(false) },
      { text: leave, onPress: () => resolve(true) },
    ]);
  });

const countUnsent = (): Promise<number | null> => Database.countPending().catch(() => null);

/** Covers the app until the work is done. False when that has failed, or the person would rather stay. */
async function covered(title: string, work: Promise<unknown>): Promise<boolean> {
  const stays = new Promise<false>((resolve) => {
    leavingSubject.next({ title, cancel: () => resolve(false) });
  });
  const result = await Promise.race([work, stays]);
  leavingSubject.next(null);
  return result !== false;
}

/** Sends what waits, as far as there is a line. Gives what is left; nothing when the person would rather stay. */
async function sendUnsent(): Promise<{ unsent: number | null } | null> {
  const unsent = await countUnsent();
  if (!unsent || !connectionStateSubject.value) return { unsent };
  let stopWaiting = () => {};
  const patience = new Promise<void>((resolve) => {
    stopWaiting = delayInFront(resolve, sendingPatience.milliseconds);
  });
  const goesOn = await covered(text('sending'), Promise.race([finishUploads(), patience]));
  stopWaiting();
  return goesOn ? { unsent: await countUnsent() } : null;
}

async function leave({ ask, go, cancel }: WayOut): Promise<void> {
  const owner = StorageManager.getSessionKey('');
  // The server may end the session while something is sent or asked.
  const isOver = () => owner !== StorageManager.getSessionKey('');
  const discard = {
    title: typed('title'),
    message: '',
    cancel: typed('options.cancel'),
    leave: typed('options.discardchanges'),
  };
  if ((await screens.isInputOpen()) && !(await confirmed(discard))) return;
  // Or it would be stored for whoever comes next.
  const takingIn = screens.takeIn();
  if (takingIn && !(await covered(text('busy'), takingIn))) return;
  const left = await sendUnsent();
  if (!left || isOver()) return;
  const question = ask(left.unsent);
  if (question && !(await confirmed(question))) return;
  if (isOver()) return;
  leavingSubject.next({ title: text('busy'), cancel });
  await go();
}

let underway: Promise<void> | null = null;

/**
 * Every way out of a session, and out of its data: nobody loses typed input or leaves changes behind without a word. It
 * asks by what is there, and nothing where nothing is. A second one at a time is the first.
 */
export function leaveBy(way: WayOut): Promise<void> {
  underway ??= leave(way).finally(() => {
    underway = null;
    leavingSubject.next(null);
  });
  return underway;
}
