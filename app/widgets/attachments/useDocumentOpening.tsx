import { type ReactNode, useRef, useState } from 'react';

import { tellNotDownloaded } from '@/app/constants/alerts';
import { attempt } from '@/app/kit/hooks/useAction';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { StatusModal } from '@/app/kit/windows/StatusModal';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { getFilePathFromServer } from '@/KorvaneLib/files/getFilePathFromServer';
import { previewAttachment } from './previewAttachment';

/** Opens a file in another app, after its download if need be. Draw the second value: it covers the screen meanwhile. */
export function useDocumentOpening(): [open: (fileID: string) => void, overlay: ReactNode] {
  const [isVisible, setIsVisible] = useState(false);
  /** The file that somebody waits for. The back key ends the waiting, not the download. */
  const awaited = useRef<string | null>(null);
  const stopWaiting = () => {
    awaited.current = null;
    setIsVisible(false);
  };

  const open = async (fileID: string) => {
    if (awaited.current) return;
    awaited.current = fileID;
    setIsVisible(true);
    const endWaiting = () => {
      const isAwaited = awaited.current === fileID;
      if (isAwaited) stopWaiting();
      return isAwaited;
    };
    const fetchAndShow = async () => {
      const file = await tables.File.getEntity(fileID);
      const path = file && (await getFilePathFromServer(file));
      if (!endWaiting()) return;
      if (path) await previewAttachment(path, file);
      else tellNotDownloaded('nointerneterror');
    };
    await attempt('Documents.open', fetchAndShow, () => endWaiting() && tellNotDownloaded('error'));
  };

  const message = translator('global.downloading');
  const overlay = isVisible ? (
    <RenderModalView name={message} type="none" paddingTop={0} onBackPressed={stopWaiting}>
      <StatusModal message={message} size="large" />
    </RenderModalView>
  ) : null;
  return [(fileID) => void open(fileID), overlay];
}
