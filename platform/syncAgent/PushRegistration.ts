import { AgentError } from '@/platform/transfer/AgentError';
import { inQueue } from '@/platform/serialQueue';
import { deliver, type RequestHeaders } from '@/platform/transfer/request';

const QUEUE = 'push registration';

/**
 * Tells the server where this installation gets its push messages. One word at a time: a person's signing off that is
 * late on a weak line must not take the next one's messages.
 */
export class PushRegistration {
  private headers: RequestHeaders | null = null;

  constructor(private readonly getPushToken: () => Promise<string | null>) {}

  /** Set by whoever holds the session: the headers for requests of the moment. */
  getHeaders: () => Promise<RequestHeaders> = () => Promise.reject(new AgentError('Nobody is signed in.'));

  /** Signing out ends the session before the installation is signed off, which needs the user's last headers. */
  remember(headers: RequestHeaders): void {
    if (headers.Authorization) this.headers = headers;
  }

  register(installationID: string): Promise<void> {
    return inQueue(QUEUE, () => this.signOn(installationID));
  }

  unregister(installationID: string): Promise<void> {
    // By its turn, the headers may be another person's.
    const { headers } = this;
    return inQueue(QUEUE, () => this.signOff(installationID, headers));
  }

  private async signOn(installationID: string): Promise<void> {
    const pushToken = await this.getPushToken();
    // Without a push service the agents ask by themselves.
    if (pushToken === null) return;
    const headers = await this.getHeaders();
    this.remember(headers);
    const body = JSON.stringify({ installationID, pushToken });
    await deliver('MobileRegistration', { method: 'POST', headers, body }, { installationID });
  }

  private async signOff(installationID: string, headers: RequestHeaders | null): Promise<void> {
    if (!headers) return;
    const path = `MobileRegistration/${encodeURIComponent(installationID)}`;
    await deliver(path, { method: 'DELETE', headers }, { installationID });
  }
}
