import { patchColumns, type ColumnDefinition } from './columns';
import type { AnyRow } from './conversions';
import { Table } from './Table';
import type { Type } from './types';

/** A table whose stored rows can be changed: each change is queued for the server. */
export abstract class PatchableTable<Row extends object = AnyRow> extends Table<Row> {
  constructor(
    tableName: string,
    type: Type,
    columnDefinitions: readonly ColumnDefinition[],
    modelObject: string | null,
    postType: string | null,
    patchType: string | null,
    entityTypeID?: number,
  ) {
    super(
      tableName,
      type,
      [...columnDefinitions, ...patchColumns],
      modelObject,
      postType,
      patchType,
      entityTypeID,
    );
  }
}
