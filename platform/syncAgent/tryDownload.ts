import { request, RequestError, type RequestHeaders } from '@/platform/transfer/request';
import { readPage } from './Pages';

/** Milliseconds: somebody stands and waits. */
const PATIENCE = 20_000;

/**
 * Asks for one row, and fails unless the server gives a page of rows. That the line is there, or that the server renews a
 * token, says nothing of the data: who is about to delete those that are here needs to know.
 */
export async function tryDownload(headers: RequestHeaders, list: string, id: string): Promise<void> {
  const path = `Mobile/Data/${encodeURIComponent(list)}?id=${encodeURIComponent(id)}`;
  const { status, body } = await request(path, { headers, patience: PATIENCE });
  if (status === 202) throw new RequestError('busy', 'The server is still preparing the data.');
  readPage(body, list, null);
}
