/*
 * Joins finding a file's record, fetching its content and handing it to another app into one
 * action for a screen. `ask` starts `fetchDocument` with a file's id; its result goes to
 * `previewAttachment` when record and path are both there, otherwise to an alert. The overlay is
 * there while the inquiry runs, and its cancel button and the back press both call `stop`.
 */
import type { ReactNode } from 'react';

import { tellNotDownloaded } from '@/app/constants/alerts';
import { useInquiry } from '@/app/kit/hooks/useInquiry';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { StatusModal } from '@/app/kit/windows/StatusModal';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { getFilePathFromServer } from '@/KorvaneLib/files/getFilePathFromServer';
import { isReachable } from '@/platform/reachability';
import { previewAttachment } from './previewAttachment';

async function fetchDocument(signal: AbortSignal, fileID: string) {
  const file = await tables.File.getEntity(fileID);
  // Without a record no path is asked for, and `path` takes over the empty record, so both are
  // tested before the preview.
  return { file, path: file && (await getFilePathFromServer(file, signal)) };
}

/**
 * Opens a file in another app, after its download if need be. Draw the second value: it covers the screen meanwhile.
 */
export function useDocumentOpening(): [open: (fileID: string) => void, overlay: ReactNode] {
  const { ask, isAsking, stop } = useInquiry(
    'Documents.open',
    fetchDocument,
    ({ file, path }) =>
      file && path
        ? previewAttachment(path, file)
        : tellNotDownloaded(isReachable() ? 'error' : 'nointerneterror'),
    () => tellNotDownloaded('error'),
  );
  const message = translator('global.downloading');
  const overlay = isAsking ? (
    <RenderModalView name={message} type="none" paddingTop={0} onBackPressed={stop}>
      <StatusModal message={message} size="large" cancelPressed={stop} />
    </RenderModalView>
  ) : null;
  return [ask, overlay];
}
