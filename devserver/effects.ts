import type { Company } from './Company';
import type { ReceivedMessage } from './transfers';

/** What the company's server does of its own accord when a message arrives, by message type. */
const byType: Record<string, (company: Company, message: ReceivedMessage) => void> = {};

export function applyEffects(company: Company, message: ReceivedMessage): void {
  byType[message.type ?? '']?.(company, message);
}
