import { AgentError } from '@/platform/transfer/AgentError';
import { deliver, type RequestHeaders } from '@/platform/transfer/request';

/** Tells the server where this installation gets its push messages. */
export class PushRegistration {
  private headers: RequestHeaders | null = null;

  constructor(private readonly getPushToken: () => Promise<string | null>) {}

  /** Set by whoever holds the session: the headers for requests of the moment. */
  getHeaders: () => Promise<RequestHeaders> = () => Promise.reject(new AgentError('Nobody is signed in.'));

  /** Signing out ends the session before the installation is signed off, which needs the user's last headers. */
  remember(headers: RequestHeaders): void {
    if (headers.Authorization) this.headers = headers;
  }

  async register(installationID: string): Promise<void> {
    const pushToken = await this.getPushToken();
    // Without a push service the agents ask by themselves.
    if (pushToken === null) return;
    const headers = await this.getHeaders();
    this.remember(headers);
    const body = JSON.stringify({ installationID, pushToken });
    await deliver('MobileRegistration', { method: 'POST', headers, body }, { installationID });
  }

  async unregister(installationID: string): Promise<void> {
    if (!this.headers) return;
    const path = `MobileRegistration/${encodeURIComponent(installationID)}`;
    await deliver(path, { method: 'DELETE', headers: this.headers }, { installationID });
  }
}
