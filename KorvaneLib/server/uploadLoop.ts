import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { reasonText } from '@/app/constants/reasons';
import { setIsPendingPost, setIsPostInProgress } from '@/app/store/globalBannerStateReducer';
import { store } from '@/app/store/store';
import { translator } from '@/app/strings/translator';
import { Console } from '@/KorvaneLib/bridges/Console';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { currentSession, type Session } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';
import { userDatabaseName } from '@/KorvaneLib/Database/ShardDbClient';
import { currentAlert } from '@/platform/alerts';
import { trackEvent } from '@/platform/analytics';
import { databaseService, isDamaged } from '@/platform/database';
import { Emitter } from '@/platform/emitter';
import { inTime, plainDelay } from '@/platform/inTime';
import { getConnection } from '@/platform/reachability';
import { postEvents, type PostEvents, type UploadRefusal, type RowName } from '@/platform/uploadAgent';
import { agentConfiguration, shouldUseKorvaneBlobStorageUrls, usableSession } from './agentConfiguration';
import { isTestBuild } from './buildFlavor';
import { _KorvaneAPI } from './KorvaneAPI';
import { askOwner } from './askOwner';
import type { ListName } from './catalogue';
import { Retry } from './Retry';
import { listenAlone } from './listenAlone';
import { listsSetOffBy } from './setOff';

/** How a pass ended: with news to look at, with records to try again after a pause, or with nothing more to do. */
type Outcome = 'again' | 'later' | 'done';

type Failure = PostEvents['PostAgent.postFailed'];

/** For whoever asks the person about what the office doesn't take. */
export const uploadEvents = new Emitter<{
  /** A pass has left records behind. */
  refused: undefined;
  /** The person wants everything sent, and so hears anew of what stays here. */
  wanted: undefined;
  /** The server has taken a record with this body. */
  taken: unknown;
  /** The server has written more than it was sent, in these lists. */
  setOff: ListName[];
}>();

let running: Promise<void> | null = null;
/** What the last call knew of the connection, until a pass takes note of it. */
let asked: { connected?: boolean } | null = null;
/** After a pass that has left records behind. */
const nextPass = new Retry();
/**
 * What takes back each failure that somebody was told of. The tries that follow by themselves don't say it again, until
 * everything is sent or the person asks for it.
 */
const told = new Map<string, AbortController>();

function forgetTold(): void {
  for (const failure of told.values()) failure.abort();
  told.clear();
}

/**
 * Sends what is queued, pass after pass, until nothing is left but what is refused, or the server takes nothing now.
 * Settles with the last pass. A call during a pass has the queue looked at again right after it.
 */
export function startPost(connected?: boolean): Promise<void> {
  nextPass.cancel();
  asked = { connected };
  running ??= workOff();
  return running;
}

const isAnyOnItsWay = async (rows: readonly RowName[]): Promise<boolean> =>
  [...(await KorvaneNativePost.getUnsent(rows)).values()].includes(null);

/** Settles when nothing is on its way any more, neither by this call nor by another; or just none of these rows. */
export async function finishUploads(rows?: readonly RowName[]): Promise<void> {
  await startPost();
  // The end of a content may begin the next pass.
  while ((!rows || (await isAnyOnItsWay(rows))) && (await KorvaneNativePost.settleContents())) await running;
}

/** Milliseconds. Nobody waits without end, as for a large photo. */
const PATIENCE = 20_000;

/**
 * Before somebody is told, or relies on it, that rows are at the office: sends them, and gives those that have yet to arrive,
 * with the reason of a refusal or null while they are on their way.
 */
export async function sendRows(rows: readonly RowName[]): Promise<Map<string, string | null>> {
  // The office may take by now what it has refused. Without a signal, its last word still holds.
  if ((await getConnection()).isInternetReachable) KorvaneNativePost.tryAll();
  await inTime(finishUploads(rows).catch(reportFault), PATIENCE, plainDelay);
  const unsent = await KorvaneNativePost.getUnsent(rows);
  return new Map(
    [...unsent].flatMap(([id, refusal]) =>
      // A photo that is lost on this device never will.
      refusal?.reason === 'no content' ? [] : [[id, refusal && describe(refusal)]],
    ),
  );
}

/** A person asks for it: what rests after its refusals is sent too, and why something stays here is told. */
export async function sendEverything(): Promise<void> {
  KorvaneNativePost.tryAll();
  forgetTold();
  uploadEvents.emit('wanted', undefined);
  await startPost(true);
  await tellRefusals().catch(reportFault);
}

const describe = (refusal: UploadRefusal): string => reasonText(refusal) ?? refusal.message;

async function tellRefusals(): Promise<void> {
  const refusals = await KorvaneNativePost.getRefusals();
  // What is closed has been told by itself.
  const reasons = new Set(refusals.filter(({ reason }) => reason !== 'closed').map(describe));
  if (reasons.size === 0) return;
  const message = [...reasons].join('\n');
  askForRetry(message, { type: 'post refused', message }, () => void sendEverything());
}

// The row of a file goes up after its content, which may have taken long.
postEvents.addListener('PostAgent.contentSettled', ({ hasArrived }) => {
  if (!hasArrived) return nextPass.later(() => startPost());
  nextPass.startOver();
  void startPost();
});

async function workOff(): Promise<void> {
  let outcome: Outcome = 'again';
  while (asked || outcome === 'again') {
    const connected = asked?.connected;
    asked = null;
    outcome = await runPass(connected).catch(reportFault);
  }
  if (outcome === 'later') nextPass.later(() => startPost());
  // In the same breath as the last look: whoever asks later must find nobody running.
  running = null;
  store.dispatch(setIsPostInProgress(null));
}

/** The queue couldn't be read, most likely because its user has just left. */
function reportFault(fault: unknown): Outcome {
  if (!Database.isReady()) return 'done';
  trackEvent(TrackEvent.SYNC_ERROR, { type: 'post', message: messageOf(fault, 'the upload') });
  return 'later';
}

/** False once the user has left, for another tenant perhaps: then a failure is nobody's business. */
const isOpen = (session: Session): boolean => databaseService.dbFileName === userDatabaseName(session);

async function runPass(connected?: boolean): Promise<Outcome> {
  if (!currentSession() || !Database.isReady()) return 'done';
  const { total, waiting, due } = await KorvaneNativePost.getPendingCounts();
  // What was refused keeps nobody from downloading.
  const hasPosts = waiting > 0;
  if (total === 0) {
    nextPass.startOver();
    forgetTold();
  }
  if (due === 0) {
    store.dispatch(setIsPendingPost(hasPosts));
    return 'done';
  }
  if (!(connected ?? (await getConnection()).isInternetReachable)) {
    store.dispatch(setIsPendingPost(hasPosts, 0, total));
    return 'done';
  }
  store.dispatch(setIsPostInProgress(new Date().toISOString()));
  let session: Session | null;
  try {
    session = await usableSession();
  } catch {
    store.dispatch(setIsPendingPost(hasPosts, 0, total));
    // Either nobody is signed in any more, or the server couldn't be reached.
    return currentSession() ? 'later' : 'done';
  }
  if (!session) return 'done';

  const end = listen(hasPosts);
  try {
    const configuration = await agentConfiguration(session);
    await KorvaneNativePost.startPost({
      ...configuration,
      headers: { ...configuration.headers, useDataLake: 'true' },
      ...{ useKorvaneBlobStorageURLs: await shouldUseKorvaneBlobStorageUrls() },
    });
  } catch {
    if (isOpen(session)) reportRefusedStart();
    return 'done';
  }
  store.dispatch(setIsPendingPost(hasPosts, 0, total));

  const { sent, setOff, failure, failureCount } = await end;
  if (sent > 0) {
    nextPass.startOver();
    // The agent takes records out of the queue without a word to those who show it.
    tables.POST.publish();
    tables.PATCH.publish();
  }
  if (setOff.size > 0) uploadEvents.emit('setOff', [...setOff]);
  // The upload goes on while the person reads.
  if (failure || failureCount > 0) uploadEvents.emit('refused', undefined);
  if (failure) return reportFailedPass(failure, session);
  if (failureCount === 0) return 'again';
  if (isTestBuild()) {
    const message = 'An error occurred saving data.  This error is visible only in qa and staging';
    showAutoDismissAlert(translator('utils.alerts.title.posterror'), message);
  }
  const left = await KorvaneNativePost.getPendingCounts();
  store.dispatch(setIsPendingPost(left.waiting > 0, 0, left.total));
  // What goes on beside the passes says itself when it has ended.
  return left.due === 0 ? 'done' : 'later';
}

interface PassEnd {
  sent: number;
  setOff: ReadonlySet<ListName>;
  failureCount: number;
  failure?: Failure;
}

function listen(hasPosts: boolean): Promise<PassEnd> {
  let sent = 0;
  const setOff = new Set<ListName>();
  return new Promise((resolve) => {
    listenAlone(postEvents, {
      'PostAgent.postModalObjectComplete': ({ completedCount, totalCount, body }) => {
        sent = completedCount;
        for (const list of listsSetOffBy(body)) setOff.add(list);
        uploadEvents.emit('taken', body);
        store.dispatch(setIsPendingPost(hasPosts, completedCount, totalCount));
      },
      'PostAgent.postComplete': ({ failureCount }) => resolve({ sent, setOff, failureCount }),
      'PostAgent.postFailed': (failure) => resolve({ sent, setOff, failureCount: 0, failure }),
    });
  });
}

function askForRetry(
  message: string,
  properties: Record<string, unknown>,
  retry: () => void = () => void startPost(),
): void {
  const failure = `${databaseService.dbFileName}: ${message}`;
  if (told.has(failure)) return;
  const over = new AbortController();
  told.set(failure, over);
  const buttons = [
    {
      text: translator('utils.alerts.actions.close'),
      onPress: () => store.dispatch(setIsPendingPost(false)),
    },
    {
      text: translator('utils.alerts.actions.retry'),
      onPress: () => {
        trackEvent(TrackEvent.USER_RETRY, properties);
        forgetTold();
        retry();
      },
    },
  ];
  void askOwner(translator('utils.alerts.title.posterror'), message, buttons, over.signal);
}

function reportRefusedStart(): void {
  const errorCode = -5;
  const message = 'Missing Properties';
  trackEvent(TrackEvent.POST_START_MISSING_PROPERTIES_ERROR);
  Console.debug(message);
  const text = `${translator('utils.alerts.messages.poststarterror')} ${errorCode}`;
  askForRetry(text, { type: 'post properties failed', errorCode, message });
}

/** A start reads little of the data, and so may find nothing wrong with them. */
export function askToBeginAnew(): void {
  const text = translator('scenes.splash.damaged');
  if (currentAlert()?.message === text) return;
  showAlertWithMultipleActions(translator('utils.alerts.title.posterror'), text, [
    { text: translator('utils.alerts.actions.close') },
    {
      text: translator('scenes.splash.beginanew'),
      onPress: () => void Database.replaceDamagedData().catch(reportFault),
    },
  ]);
}

async function reportFailedPass({ errorCode, message }: Failure, session: Session): Promise<Outcome> {
  trackEvent(TrackEvent.SYNC_ERROR, { type: 'post', errorCode, message });
  if (message.startsWith('Code: 401')) {
    try {
      await _KorvaneAPI.refreshToken();
    } catch {
      // A refusal has signed the user out.
      return currentSession() ? 'later' : 'done';
    }
  }
  if (!isOpen(session)) return 'again';
  if (isDamaged(message)) {
    askToBeginAnew();
    return 'done';
  }
  const detail = isTestBuild() ? ` (${message})` : '';
  const text =
    reasonText({ message }) ?? `${translator('utils.alerts.messages.poststarterror')} ${errorCode}${detail}`;
  askForRetry(text, { type: 'post failed', errorCode, message });
  return 'later';
}
