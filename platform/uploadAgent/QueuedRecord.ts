/** A queued record without its body: the queue may be long. */
export interface QueuedRecord {
  kind: 'file' | 'create' | 'change';
  id: string;
  /** Its place in the queue; no other record ever gets it. */
  number: number;
  /** Null for a change. A creation that is queued again gets a new one, and is another record to the server. */
  modDate: string | null;
  entityType: string;
  entityID: string;
  /** How often it was refused. */
  retryCount: number;
  /** The file's content has arrived. */
  contentSent: number | null;
  /** 1 for a change that was saved before the server last said that its row is closed. */
  closed?: number;
  /** Keys of the rows that it brings to the server: its entity, and those that travel in its body. */
  rows: readonly string[];
}

export interface RowName {
  tableName: string;
  id: string;
}

export const rowKey = (tableName: string, id: string): string => `${tableName}|${id}`.toLowerCase();

export const entityOf = ({ entityType, entityID }: Pick<QueuedRecord, 'entityType' | 'entityID'>): string =>
  rowKey(entityType, entityID);

/** Tells a record from the same one queued again. */
export const versionOf = ({ id, modDate }: QueuedRecord): string => `${id}|${modDate}`;
