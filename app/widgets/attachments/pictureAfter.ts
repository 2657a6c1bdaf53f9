import type { FileChange } from './FileView';

/** The picture that a row has after this change. One that a colleague has taken since doesn't go with the deleted one. */
export function pictureAfter(
  { fileID, deleted, file }: FileChange,
  current: string | null | undefined,
): string | null {
  if (deleted && current === fileID) return null;
  return (!deleted && file?.fileID) || (current ?? null);
}
