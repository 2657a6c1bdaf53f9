import { extensionFor } from '@/app/constants/fileTypes';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import { takeFile } from '@/platform/files';

/** A file that somebody has attached: its content is on the device, its record isn't saved yet. */
export type NewFile = Entity<FileRow>;

/** Moves what a picker has left at an address in among the attachments. Photos come without a name. */
async function getFileFromSelectedContent(
  name: string | null | undefined,
  contentType: string | null | undefined,
  address: string,
): Promise<NewFile> {
  const record = await tables.File.getNewRecord();
  const fileExtension = extensionFor({ name, contentType });
  return {
    ...record,
    name: name || `${record.fileID}.${fileExtension}`,
    contentType,
    fileExtension,
    url: await takeFile(record.fileID!, address, fileExtension),
  };
}

export const getFileFromSelectedImage = ({
  uri,
  type,
}: {
  uri: string;
  type?: string | null;
}): Promise<NewFile> => getFileFromSelectedContent(null, type, uri);

export async function createFileFromSelectedDocument(document: {
  name: string;
  type?: string | null;
  fileCopyUri: string;
}): Promise<NewFile> {
  const { name, type, fileCopyUri } = document;
  return { ...(await getFileFromSelectedContent(name, type, fileCopyUri)), displayName: name };
}
