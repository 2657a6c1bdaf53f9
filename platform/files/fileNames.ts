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
  webm: 'video/webm',
  mkv: 'video/x-matroska',
  avi: 'video/x-msvideo',
  '3gp': 'video/3gpp',
  pdf: 'application/pdf',
  txt: 'text/plain',
  csv: 'text/csv',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
};

/** Other names of some types. */
const aliases: Record<string, string> = {
  'image/jpg': 'jpeg',
  'video/mov': 'mov',
  'text/comma-separated-values': 'csv',
};

export const contentTypeOf = (extension: string): string =>
  lookUp(contentTypes, extension.toLowerCase()) ?? 'application/octet-stream';

/** Of a content type in lower case. */
export const knownExtensionOf = (type: string): string | undefined =>
  lookUp(aliases, type) ?? Object.keys(contentTypes).find((extension) => contentTypes[extension] === type);

/** Callers that know no extension hand over the content type instead. */
export function extensionOf(extensionOrType: string): string {
  if (!extensionOrType.includes('/')) return extensionOrType;
  return knownExtensionOf(extensionOrType.split(';')[0]!.trim().toLowerCase()) ?? 'bin';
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
