import { contentTypeOf, knownExtensionOf } from '@/platform/files/fileNames';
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

interface TypedFile {
  name?: string | null;
  contentType?: string | null;
  /** As it was given before, perhaps by an app that took every file for a photo. */
  fileExtension?: string | null;
}

/** The extension that fits what a file holds. Its name may have none, or end like "Invoice No. 12". */
export function extensionFor({ name, contentType, fileExtension }: TypedFile): string {
  const named = [fileExtension?.toLowerCase(), getFileExtension(name)].filter(
    (extension): extension is string => /^[a-z\d]{1,8}$/.test(extension ?? ''),
  );
  const type = contentType?.split(';')[0]!.trim().toLowerCase();
  if (!type) return named[0] ?? 'jpeg';
  return (
    named.find((extension) => contentTypeOf(extension) === type) ??
    knownExtensionOf(type) ??
    named.at(-1) ??
    (type.startsWith('image/') ? 'jpeg' : 'bin')
  );
}
