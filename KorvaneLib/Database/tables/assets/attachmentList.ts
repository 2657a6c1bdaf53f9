import { parseList } from '@/KorvaneLib/Database/conversions';

/** The ids of a row's attachments, in the order in which they were added. */
export function attachmentIDs(row: { fileIDs?: unknown }): string[] {
  return (parseList(row.fileIDs) ?? []) as string[];
}

export function withoutAttachment(row: { fileIDs?: unknown }, fileID: unknown): string[] {
  return attachmentIDs(row).filter((id) => id !== fileID);
}

/** The new file takes the old one's place; a list without the old one stays as it is. */
export function withAttachmentReplaced(
  row: { fileIDs?: unknown },
  oldFileID: unknown,
  newFileID: string,
): string[] {
  const ids = attachmentIDs(row);
  const place = ids.findIndex((id) => id === oldFileID);
  return ids.map((id, index) => (index === place ? newFileID : id));
}

/** The former profile image joins the attachments: else no gallery would show it any more. */
export function withFormerImage(
  row: { fileIDs?: unknown },
  former: string | null | undefined,
): { fileIDs?: string[] } {
  const ids = attachmentIDs(row);
  return former && !ids.includes(former) ? { fileIDs: [...ids, former] } : {};
}
