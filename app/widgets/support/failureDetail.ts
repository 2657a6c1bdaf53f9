import { reasonText } from '@/app/constants/reasons';
import { BAD_REQUEST } from '@/app/constants/serviceCodes';
import { INVALID_GRANT } from '@/KorvaneLib/server/apiConstants';
import { ApiError } from '@/KorvaneLib/server/transfer';

/** Where servers put the sentence that is meant for people. */
const SENTENCES = ['error_description', 'message', 'error'];

function bodyText(body: unknown): string {
  if (!body || typeof body !== 'object') return body ? String(body) : '';
  const parts = body as Record<string, unknown>;
  const sentence = SENTENCES.map((name) => parts[name]).find((part) => part && typeof part === 'string');
  return sentence ? String(sentence) : JSON.stringify(body).replace(/^{}$/, '');
}

/** Why a sign-in, or what belongs to it, has failed: for the person, in as few words as there are. */
export function failureDetail(failure: unknown): string {
  const response = failure instanceof ApiError ? failure.response : undefined;
  const body = response?.data as { error?: unknown } | string | null | undefined;
  const isRefused =
    response?.status === BAD_REQUEST && typeof body === 'object' && body?.error === INVALID_GRANT;
  if (isRefused) return 'Invalid user or password';
  const text = bodyText(body);
  if (text) return text;
  // A refusal without a word is a gateway's, too.
  const known = reasonText(response ? { reason: 'busy' } : failure);
  return known ?? ((failure instanceof Error && failure.message) || 'Unknown');
}
