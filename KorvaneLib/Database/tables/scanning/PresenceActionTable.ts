/*
 * Records that a user was present at an entity and finds the recent proofs for a set of assets. A
 * scan is written from the identifier row that the code led to, and the later query matches it on
 * user, asset and age. Writer and reader both turn the entity type into text, and have to keep
 * doing so to meet in the same column.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { inList } from '@/KorvaneLib/Database/fragments';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import { sql } from '@/platform/database/sql';
import type { IdentifierRow } from './IdentifiersTable';

export const presenceActionColumns = [
  new ColumnDefinition('presenceActionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('identifierID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('presenceActionType', ColumnType.INTEGER, false),
  new ColumnDefinition('presentAtEntityID', ColumnType.UNIQUEIDENTIFIER, false),
  /** A number, kept as text. */
  new ColumnDefinition('presentAtEntityTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('relatedEntityID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('relatedEntityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
] as const;

export type PresenceActionRow = UpdatableRowOf<typeof presenceActionColumns>;

/** How somebody showed that they were there: by scanning its code, or by photos where there is none. */
export const PresenceActionType = {
  SCAN: 1,
  PHOTO: 2,
} as const;

export class PresenceActionTable extends UpdatablePatchableTable<PresenceActionRow> {
  /** A label may spell the id of its asset in other letters. */
  override readonly indexes = [['presentAtEntityID COLLATE NOCASE']];

  constructor() {
    super(
      'PresenceAction',
      types.PresenceAction,
      presenceActionColumns,
      'presenceActions',
      'create-presenceAction',
      'update-presenceAction',
    );
  }

  async createPresenceActionRecordFromScan(
    userID: string,
    { identifierID, entityID, entityTypeID }: Entity<IdentifierRow>,
  ): Promise<void> {
    // The new record is spread first so that the fields of the scan win over whatever it brings.
    // The entity id is stored as the identifier spells it, which is why the reader compares it
    // without regard to case.
    await this.saveEntity({
      ...(await this.getNewRecord(userID)),
      presenceActionType: PresenceActionType.SCAN,
      identifierID,
      presentAtEntityID: entityID,
      presentAtEntityTypeID: String(entityTypeID),
    });
  }

  /** What still proves that the user is at one of these assets. */
  getRecentPresenceActionsByAssets(
    assetIDs: readonly string[],
    userID: string,
  ): Promise<PresenceActionRow[]> {
    // DATETIME brings both sides to the same UTC form, so an ISO time with a T or an offset
    // compares correctly. A record of exactly eight hours ago is already out, because the
    // comparison is strict. An empty asset list matches nothing.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM PresenceAction
        WHERE deleted = 0 AND createdByID = ${userID} AND presentAtEntityTypeID = ${String(EntityTypeID.assets)}
          AND presentAtEntityID COLLATE NOCASE IN (${inList(assetIDs)})
          AND DATETIME(createdOn) > DATETIME('now', '-8 hours')`,
    );
  }
}
