/** Why an agent refuses a call. `userInfo` holds the message too, and reads as that text. */
export class AgentError extends Error {
  override readonly name = 'AgentError';
  readonly userInfo: { message: string; toString: () => string };

  constructor(message: string) {
    super(message);
    this.userInfo = { message, toString: () => message };
  }
}
