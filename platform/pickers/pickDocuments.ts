import { getDocumentAsync } from 'expo-document-picker';

/** A document, copied to an address that lasts until it is moved. */
export interface PickedDocument {
  name: string;
  /** The content type. */
  type: string | null;
  /** In bytes. */
  size: number;
  fileCopyUri: string;
}

const accepted = [
  'application/pdf',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  'application/vnd.ms-excel',
  'text/plain',
  'text/csv',
  // What phones and Windows call the same.
  'text/comma-separated-values',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/msword',
  'video/*',
];

/** Empty when the person picks nothing. */
export async function pickDocuments(several: boolean): Promise<PickedDocument[]> {
  const result = await getDocumentAsync({ type: accepted, multiple: several, base64: false });
  return (result.assets ?? []).map(({ name, mimeType, size, uri }) => ({
    name,
    type: mimeType ?? null,
    size: size ?? 0,
    fileCopyUri: uri,
  }));
}
