import { lookUp } from '@/platform/lookUp';

const contentTypes: Record<string, string> = {
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  heic: 'image/heic',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  pdf: 'application/pdf',
  txt: 'text/plain',
  csv: 'text/csv',
};

export const contentTypeOf = (extension: string): string =>
  lookUp(contentTypes, extension.toLowerCase()) ?? 'application/octet-stream';

/** Callers that know no extension hand over the content type instead. */
export function extensionOf(extensionOrType: string): string {
  if (!extensionOrType.includes('/')) return extensionOrType;
  const type = extensionOrType.split(';')[0]!.trim().toLowerCase();
  return Object.keys(contentTypes).find((extension) => contentTypes[extension] === type) ?? 'bin';
}

/** No separator, no character with a meaning in addresses, no leading dot: it can name nothing outside its folder. */
const safe = (text: string): string =>
  text
    .replace(/[\\/:*?"<>|%#\u0000-\u001f\u007f]/g, '_')
    .replace(/^\.+/, '_')
    .slice(0, 100);

/** The part of a stored file's name that stands for its id. */
export const fileStem = (fileID: string): string => safe(fileID) || '_';

export function fileName(fileID: string, extensionOrType: string): string {
  return `${fileStem(fileID)}.${safe(extensionOf(extensionOrType)) || 'bin'}`;
}
