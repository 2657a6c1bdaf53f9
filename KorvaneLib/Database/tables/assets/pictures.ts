import { holdsID, isSameID, withIDReplaced } from '@/KorvaneLib/Database/conversions';

type Pictured<Column extends string> = { fileIDs: unknown } & Record<Column, string | null>;
type Change<Column extends string> = { fileIDs?: string[] } & Partial<Record<Column, string | null>>;

/** A picture may be both the profile image and an attachment: it goes, or is replaced, as both. */
export function withPictureReplaced<Column extends string>(
  row: Pictured<Column>,
  profileImage: Column,
  fileID: unknown,
  ...added: string[]
): Change<Column> {
  return {
    ...(isSameID(row[profileImage], fileID) && { [profileImage]: added[0] ?? null }),
    ...(holdsID(row.fileIDs, fileID) && { fileIDs: withIDReplaced(row.fileIDs, fileID, ...added) }),
  } as Change<Column>;
}

/** The former profile image joins the attachments: else no gallery would show it any more. */
export function withProfileImage<Column extends string>(
  row: Pictured<Column>,
  profileImage: Column,
  fileID: string | null | undefined,
): Change<Column> {
  const former = row[profileImage];
  if (isSameID(former, fileID)) return {} as Change<Column>;
  return {
    [profileImage]: fileID,
    ...(former && { fileIDs: withIDReplaced(row.fileIDs, former, former) }),
  } as Change<Column>;
}
