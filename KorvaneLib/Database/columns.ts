/** Logical type first, storage type second. Code compares the logical one. */
export const ColumnType = {
  BOOLEAN: ['BOOLEAN', 'INTEGER'],
  DATE: ['DATE', 'TEXT'],
  DATETIME: ['DATETIME', 'TEXT'],
  INTEGER: ['INTEGER', 'INTEGER'],
  REAL: ['REAL', 'REAL'],
  TEXT: ['TEXT', 'TEXT'],
  ARRAY: ['ARRAY', 'TEXT'],
  TIMESTAMP_MILLISECONDS: ['TIMESTAMP', 'TEXT'],
  UNIQUEIDENTIFIER: ['UNIQUEIDENTIFIER', 'TEXT'],
} as const;
