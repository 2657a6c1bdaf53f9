/** Why an agent refuses a call. `userInfo` holds the message too, and reads as that text. */
export class AgentError extends Error {
  override readonly name = 'AgentError';
  readonly userInfo: { message: string; toString: () => string };

  constructor(
    message: string,
    /** The HTTP status of the server's refusal, if that was the reason. */
    readonly status?: number,
  ) {
    super(message);
    this.userInfo = { message, toString: () => message };
  }
}
