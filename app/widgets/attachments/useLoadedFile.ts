import { useRead } from '@/app/kit/hooks/useRead';
import { type FileLoadedObject, getFilePath } from '@/KorvaneLib/files/getFilePath';

/** What a view needs of a file's record. */
export interface ShownFile {
  fileID?: string | null;
  url?: string | null;
  contentType?: string | null;
  fileExtension?: string | null;
  name?: string | null;
  displayName?: string | null;
}

interface LoadedFile {
  /** What was found last; null when there is nothing to show. */
  fileData: FileLoadedObject | null;
  /** False while another file is looked up. */
  initialized: boolean;
}

/** Finds what to show for a file that is known by its record or by its id. A record that is on the device needs no search. */
export function useLoadedFile(
  fileID: string | null | undefined,
  file: ShownFile | null | undefined,
): LoadedFile {
  const isOnDevice = Boolean(file?.url) && !/^https?:/i.test(file!.url!);
  const id = isOnDevice ? null : (file?.fileID ?? fileID);
  const { value, reading } = useRead(() => getFilePath(id), [id]);
  if (!isOnDevice) return { fileData: value ?? null, initialized: !reading };
  const { url, contentType, fileExtension, name, displayName } = file!;
  return {
    fileData: {
      actualPath: url,
      filePath: url,
      contentType,
      fileExtension,
      fileName: name,
      name: displayName,
    },
    initialized: true,
  };
}
