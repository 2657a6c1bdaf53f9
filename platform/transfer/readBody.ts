import { isRecord } from '@/platform/isRecord';

/** The message inside a queued record, or null when it holds none that can be read. */
export function readBody(text: unknown): Record<string, unknown> | null {
  try {
    const body: unknown = JSON.parse(String(text));
    return isRecord(body) ? body : null;
  } catch {
    return null;
  }
}
