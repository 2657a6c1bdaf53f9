import { AgentError } from '@/platform/transfer/AgentError';
import { inQueue } from '@/platform/serialQueue';
import { deliver, type RequestHeaders } from '@/platform/transfer/request';

const QUEUE = 'push registration';

/**
 * Tells the server where this installation gets its push messages. One word at a time: a person's signing off that is
 * late on a weak line must not take the next one's messages.
 */
export class PushRegistration {
  constructor(private readonly getPushToken: () => Promise<string | null>) {}

  /** Set by whoever holds the session: the headers for requests of the moment. */
  getHeaders: () => Promise<RequestHeaders> = () => Promise.reject(new AgentError('Nobody is signed in.'));

  register(installationID: string): Promise<void> {
    return inQueue(QUEUE, () => this.signOn(installationID));
  }

  /** By its turn the session may be over, so its headers are handed in. */
  unregister(installationID: string, headers: RequestHeaders): Promise<void> {
    const path = `MobileRegistration/${encodeURIComponent(installationID)}`;
    return inQueue(QUEUE, () => deliver(path, { method: 'DELETE', headers }, { installationID }));
  }

  private async signOn(installationID: string): Promise<void> {
    const pushToken = await this.getPushToken();
    // Without a push service the agents ask by themselves.
    if (pushToken === null) return;
    const headers = await this.getHeaders();
    const body = JSON.stringify({ installationID, pushToken });
    await deliver('MobileRegistration', { method: 'POST', headers, body }, { installationID });
  }
}
