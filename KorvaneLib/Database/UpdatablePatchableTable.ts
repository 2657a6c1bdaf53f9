/*
 * Puts the shared deletion, creation and update columns after a subclass's own, and names the user
 * in each new record.
 */
import { updateColumns, type ColumnDefinition } from './columns';
import type { AnyRow } from './conversions';
import type { WholeRow } from './DeclaredTable';
import { PatchableTable } from './PatchableTable';
import type { Type } from './types';

/** A patchable table that also keeps who made and changed a row, and when. */
export abstract class UpdatablePatchableTable<Row extends object = AnyRow> extends PatchableTable<Row> {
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
      [...columnDefinitions, ...updateColumns],
      modelObject,
      postType,
      patchType,
      entityTypeID,
    );
  }

  override async getNewRecord(userID?: string | null): Promise<WholeRow<Row>> {
    const record = await super.getNewRecord(userID);
    // The one user goes into both columns, over whatever the base record held there. Without a
    // userID, both become undefined rather than null.
    return Object.assign(record, { createdByID: userID, updatedByID: userID });
  }
}
