import { lookUp } from '@/platform/lookUp';

/** In lower case; null for a name without an extension, a hidden file's name among them. */
export function getFileExtension(name: string | null | undefined): string | null {
  const dot = name?.lastIndexOf('.') ?? -1;
  return name && dot > 0 ? name.slice(dot + 1).toLowerCase() : null;
}

const contentTypes: Record<string, string> = { png: 'image/png', gif: 'image/gif' };

/** Whatever isn't known counts as a photo. */
export function getContentTypeFromExtension(extension: string | null | undefined): string {
  return lookUp(contentTypes, extension?.toLowerCase() ?? '') ?? 'image/jpeg';
}

const extensions: Record<string, string> = {
  'video/mp4': 'mp4',
  'video/mov': 'mov',
  'video/quicktime': 'mov',
  'image/png': 'png',
  'image/gif': 'gif',
};

export function getFileExtensionFromContentType(contentType: string | null | undefined): string {
  return lookUp(extensions, contentType?.toLowerCase() ?? '') ?? 'jpeg';
}

/** True for every file with an extension, documents too: see `getContentTypeFromExtension`. */
export function isImage(file: { fileExtension?: string | null }): boolean {
  return (
    typeof file.fileExtension === 'string' &&
    getContentTypeFromExtension(file.fileExtension).includes('image')
  );
}
