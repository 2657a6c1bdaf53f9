import type { StoredContent } from '@/platform/transfer/request';

/** A browser's `fetch` doesn't tell how much of a body has left: a film on a weak line would look like one that hangs. */
export const sendWithProgress = (
  address: string,
  { method, headers, signal, onProgress }: Parameters<StoredContent['send']>[1],
  body: Blob,
): ReturnType<StoredContent['send']> =>
  new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open(method, address);
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    request.upload.onprogress = onProgress;
    request.onload = () => resolve({ status: request.status, text: request.responseText });
    request.onerror = () => reject(new Error('The line broke.'));
    request.onabort = request.onerror;
    signal.addEventListener('abort', () => request.abort());
    request.send(body);
  });
