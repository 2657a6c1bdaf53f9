import { BehaviorSubject } from 'rxjs';

import { textsOf, translator } from '@/app/strings/translator';
import { Console } from '@/KorvaneLib/bridges/Console';
import { Database } from '@/KorvaneLib/Database/Database';
import { type Alert, showAlert, withdrawAlert } from '@/platform/alerts';
import { delayInFront } from '@/platform/delayInFront';
import { inTime } from '@/platform/inTime';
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
  /**
   * Given how many changes haven't reached the server, null when that can't be told, and whether the person may still stay.
   * Null asks nothing.
   */
  ask: (unsent: number | null, mayStay: boolean) => Question | null;
  go: () => Promise<void>;
  /** What is unsent would be gone, and not only wait here. */
  deletes?: boolean;
  /** Breaks `go` off. */
  cancel?: () => void;
  /**
   * For a way to the sign-in, when the phone was put away before the question was answered. From then on nobody may stay,
   * since it may be in other hands, nor come back by opening the app anew.
   */
  putAway?: () => Promise<void>;
}

/** Milliseconds. */
export const leavingPatience = {
  /** For which somebody who leaves waits for the upload, before the rest is told: then the phone is put away. */
  sending: 2000,
  /** The same where the rest would be deleted. */
  saving: 20_000,
  /** For which somebody who signs out may still stay. */
  staying: 60_000,
};

interface Asked {
  /** Whether the person goes on. */
  answer: Promise<boolean>;
  withdraw: () => void;
}

function put(
  { title, message, cancel = translator('global.cancel'), leave }: Question,
  mayStay = true,
): Asked {
  const go = { text: leave };
  const buttons = mayStay ? [{ text: cancel, style: 'cancel' as const }, go] : [go];
  const alert: Alert = { title, message, buttons, dismissable: false };
  return {
    answer: showAlert(alert).then((pressed) => pressed === go),
    withdraw: () => withdrawAlert(alert),
  };
}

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

/** Something that ends while a question stands. */
interface Course {
  isOver: boolean;
  end: Promise<void>;
}

function follow(work: Promise<unknown>): Course {
  const end = work
    .catch((failure: unknown) => Console.debug('While somebody leaves: ', failure))
    .then(() => {
      course.isOver = true;
    });
  const course: Course = { isOver: false, end };
  return course;
}

/** Sends what waits, as far as there is a line. */
async function sendUnsent(): Promise<Course> {
  if (!connectionStateSubject.value || !(await countUnsent()))
    return { isOver: true, end: Promise.resolve() };
  return follow(finishUploads());
}

/**
 * Asks by what is left, while the sending goes on. What changes the ground has it asked anew, or no more: whoever has put
 * the phone away is out as soon as all is sent that can be.
 */
async function isConfirmed({ ask, putAway }: WayOut, sending: Course): Promise<boolean> {
  let forget = () => {};
  const time = new Promise<void>((resolve) => {
    forget = delayInFront(resolve, leavingPatience.staying);
  });
  const staying = follow(putAway ? time.then(putAway) : new Promise(() => {}));
  let asked: Asked | undefined;
  try {
    for (;;) {
      const news = [sending, staying].filter(({ isOver }) => !isOver).map(({ end }) => end);
      const mayStay = !staying.isOver;
      const question = ask(await countUnsent(), mayStay);
      const early = await Promise.race([asked?.answer, undefined]);
      if (early !== undefined) return early;
      asked?.withdraw();
      if (!question || news.length === 0) return true;
      asked = put(question, mayStay);
      const isLeaving = await Promise.race([asked.answer, ...news]);
      if (isLeaving !== undefined) return isLeaving;
    }
  } finally {
    forget();
  }
}

async function leave(way: WayOut): Promise<void> {
  const owner = StorageManager.getSessionKey('');
  // The server may end the session while something is sent or asked.
  const isOver = () => owner !== StorageManager.getSessionKey('');
  const discard = {
    title: typed('title'),
    message: '',
    cancel: typed('options.cancel'),
    leave: typed('options.discardchanges'),
  };
  if ((await screens.isInputOpen()) && !(await put(discard).answer)) return;
  // Or it would be stored for whoever comes next.
  const takingIn = screens.takeIn();
  if (takingIn && !(await covered(text('busy'), takingIn))) return;
  const sending = await sendUnsent();
  if (!sending.isOver) {
    const patience = leavingPatience[way.deletes ? 'saving' : 'sending'];
    if (!(await covered(text('sending'), inTime(sending.end, patience)))) return;
  }
  if (isOver() || !(await isConfirmed(way, sending)) || isOver()) return;
  leavingSubject.next({ title: text('busy'), cancel: way.cancel });
  await way.go();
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
