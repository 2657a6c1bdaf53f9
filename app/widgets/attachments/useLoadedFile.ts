import { useRead } from '@/app/kit/hooks/useRead';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import { type FileLoadedObject, getFilePath } from '@/KorvaneLib/files/getFilePath';
import { shownAddress } from '@/platform/files';
import { useFileRead } from './useFileRead';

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
  /** Its record, as far as it is known: of a file that can't be shown now, it tells the name. */
  row: ShownFile | null;
  /** The office has deleted it. */
  isDeleted: boolean;
}

const asLoaded = ({ url, contentType, fileExtension, name, displayName }: ShownFile): FileLoadedObject => ({
  actualPath: url,
  filePath: url,
  contentType,
  fileExtension,
  fileName: name,
  name: displayName,
});

/** The stored record of a file, or null; undefined until it is known. */
function useFileRow(fileID: string | null): FileRow | null | undefined {
  const { value } = useRead(
    async () => ({ fileID, row: fileID ? await tables.File.getEntity(fileID).catch(() => null) : null }),
    [fileID, useChanges('File')],
  );
  return value?.fileID === fileID ? value.row : undefined;
}

/**
 * Finds what to show for a file that is known by its record or by its id. One that isn't to be had is looked for again
 * when its record comes, too.
 */
export function useLoadedFile(
  fileID: string | null | undefined,
  file: ShownFile | null | undefined,
): LoadedFile {
  const id = file?.fileID ?? fileID ?? null;
  const path = file?.url && !/^https?:/i.test(file.url) ? file.url : null;
  const stored = useFileRow(id);
  const isDeleted = isSet(stored?.deleted);
  const isLookedFor = stored !== undefined && !isDeleted;
  const { value: found } = useFileRead(async () => {
    // What was made here needs no search, unless it had to make room since the server has it.
    const isHere = path !== null && (await shownAddress(path.replace(/^file:\/\//, ''))) !== null;
    return { id, isLookedFor, fileData: isHere || !isLookedFor ? null : await getFilePath(id) };
  }, [id, path, isLookedFor, Boolean(stored)]);

  const isFound = found?.id === id && found.isLookedFor;
  const row = stored ?? file ?? null;
  if (isDeleted) return { fileData: null, initialized: true, row, isDeleted };
  const fileData = found?.fileData ?? null;
  if (path && !(isFound && fileData)) return { fileData: asLoaded(file!), initialized: true, row, isDeleted };
  return { fileData, initialized: isFound, row, isDeleted };
}
