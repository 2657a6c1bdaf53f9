import { showAutoDismissAlert } from '@/app/constants/alerts';
import { textsOf, translator } from '@/app/strings/translator';
import { viewFile } from '@/platform/fileViewer';

/** Opens a stored file in another app, and tells the person when there is none for it. */
export async function previewAttachment(
  path: string,
  file: { contentType?: string | null; fileName?: string | null; name?: string | null },
): Promise<void> {
  try {
    await viewFile(path, file.contentType, file.fileName ?? file.name);
  } catch (error) {
    const { message } = error as Error;
    const text = textsOf('scenes.tools.documents.alerts.noapplication');
    if (message.includes('No app associated')) showAutoDismissAlert(text('title'), text('message'));
    else showAutoDismissAlert(translator('utils.alerts.title.unknownerror'), message);
  }
}
