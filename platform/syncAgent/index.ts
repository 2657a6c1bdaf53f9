import { hope } from '@/platform/delayInFront';
import { getPushToken } from '@/platform/push';
import type { RequestHeaders } from '@/platform/transfer/request';
import { PushRegistration } from './PushRegistration';
import { SyncAgent, type SyncConfiguration } from './SyncAgent';

export { syncEvents } from './events';
export { bringerOf, readTablesToClear } from './outdated';
export {
  areListsHere,
  noteMissing,
  oweLists,
  readWholeLists,
  stateOfListsQuery,
  wereListsFetched,
} from './ledger';
export { tryDownload } from './tryDownload';
export type { ListResult, SyncFailure, SyncReport } from './events';
export type { SyncConfiguration } from './SyncAgent';

const agent = new SyncAgent();
const registration = new PushRegistration(getPushToken);

/** The download agent, and the installation's place among the receivers of push messages. */
export const SyncModule = {
  startSync: (configuration: SyncConfiguration): Promise<void> => agent.startSync(configuration),
  cancelSync: (_headers: RequestHeaders): Promise<void> => agent.cancelSync(),
  /** The server says that it has prepared what a run waits for. */
  notifyModelObjectReady: (_data: Record<string, string>): void => hope(),
  registerPushNotifications: (installationID: string): Promise<void> => registration.register(installationID),
  unregisterPushNotifications: (installationID: string, headers: RequestHeaders): Promise<void> =>
    registration.unregister(installationID, headers),
};

/** Whoever holds the session tells here how requests are signed; the push registration isn't handed any headers. */
export function setRequestHeaders(getHeaders: () => Promise<RequestHeaders>): void {
  registration.getHeaders = getHeaders;
}
