import { ImageType } from '@/app/constants/seededIDs';
import { tables } from '@/KorvaneLib/Database/registry';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import type { Answer } from './answers';

/** An answer as it is stored. */
export interface Prepared {
  answer: Answer;
  /** What it names and the device hasn't stored yet. */
  files: NewFile[];
}

export function withAttachments(answer: Answer): Prepared {
  const { attachments = [], fileIDs } = answer;
  const kept = fileIDs.filter((id) => attachments.some(({ fileID }) => fileID === id));
  const files = attachments
    .filter(({ fileID }) => !fileIDs.some((id) => id === fileID))
    .map((file) => ({ ...file, imageTypeID: ImageType.nodeImage.id }));
  return {
    answer: { ...answer, fileIDs: [...kept, ...files.map((file) => tables.File.getEntityID(file))] },
    files,
  };
}

/** The files of an answer as its question shows them. What others have attached has no row here, but must not drop out. */
export async function readAttachments(fileIDs: readonly string[]): Promise<NewFile[]> {
  const rows = await Promise.all(fileIDs.map((fileID) => tables.File.getEntity(fileID)));
  return fileIDs.map((fileID, index) => ({ ...rows[index], fileID }));
}
