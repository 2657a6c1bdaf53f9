import { shownAddress } from '@/platform/files';
import { contentTypeOf } from '@/platform/files/fileNames';

/** What the browser shows without running any of it. A page or a drawing of others would run its scripts as ours. */
const harmless = /^(application\/pdf|text\/plain|image\/(jpeg|png|gif|webp)|video\/)/;

/** Opens a stored file in a window of its own; what isn't safe to show there lands in the downloads. */
export async function viewFile(
  path: string,
  _contentType?: string | null,
  name?: string | null,
): Promise<void> {
  const address = await shownAddress(path);
  if (!address) throw new Error('The file is not on this device.');
  const link = document.createElement('a');
  link.href = address;
  const extension = path.slice(path.lastIndexOf('.'));
  if (harmless.test(contentTypeOf(extension.slice(1)))) {
    link.target = '_blank';
    link.rel = 'noopener';
  } else {
    const saved = name || path.slice(path.lastIndexOf('/') + 1);
    link.download = saved.toLowerCase().endsWith(extension.toLowerCase()) ? saved : saved + extension;
  }
  link.click();
}
