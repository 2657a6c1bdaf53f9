import { BehaviorSubject, combineLatest, distinctUntilChanged, map, type Observable } from 'rxjs';

import type { SessionStatusValue } from '@/app/constants/sessionStatus';
import { currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { evaluateSessionStatus } from '@/KorvaneLib/Database/sessionStatus';
import { addReachabilityListener } from '@/platform/reachability';

/** Whether the server can be reached, as last reported; false before the first report. */
export const connectionStateSubject = new BehaviorSubject(false);

addReachabilityListener((isInternetReachable) => connectionStateSubject.next(isInternetReachable));

export type ConnectionAuth = [connected: boolean, status: SessionStatusValue];

/** The connection with the state of the session, now and whenever one of the two changes. */
export const connectionAuthCombined: Observable<ConnectionAuth> = combineLatest([
  connectionStateSubject,
  currentSessionSubject.pipe(map(evaluateSessionStatus)),
]).pipe(distinctUntilChanged((before, now) => before[0] === now[0] && before[1] === now[1]));
