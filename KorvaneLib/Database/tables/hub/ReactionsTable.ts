/*
 * Records how users react to messages, one row for each reaction, including the subscriptions that
 * MessageTable sets. The single operation looks for the user's live row and then saves either that
 * one or a new one, in one transaction so that both steps belong together.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

export const reactionColumns = [
  new ColumnDefinition('reactionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('messageID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('reactionTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('forUserID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type ReactionRow = PatchableRowOf<typeof reactionColumns>;

export class ReactionsTable extends PatchableTable<ReactionRow> {
  /**
   * The collation is that of the lookup in postReaction; SQLite can't use an index for a
   * comparison with a different one.
   */
  override readonly indexes = [['messageID COLLATE NOCASE']];

  constructor() {
    super('Reactions', types.Reactions, reactionColumns, 'reactions', 'create-reaction', 'update-reaction');
  }

  /**
   * Brings the user's reaction to a message into the given state. One that was taken back stays deleted: reacting
   * again makes a new row.
   */
  postReaction(messageID: string, reactionTypeID: string, userID: string, deleted: boolean): Promise<void> {
    return this.inTransaction(async ({ ReactionsTable: reactions }) => {
      // A row counts as the reaction of forUserID, or of updatedByID where forUserID is null or
      // empty. IDs are compared without regard to case.
      const live = await reactions.db.getItemByQuery2<ReactionRow>(
        this.tableName,
        sql`SELECT * FROM Reactions
          WHERE messageID = ${messageID} COLLATE NOCASE AND reactionTypeID = ${reactionTypeID} COLLATE NOCASE
            AND deleted = 0 AND IFNULL(NULLIF(forUserID, ''), updatedByID) = ${userID} COLLATE NOCASE
          LIMIT 1`,
      );
      const given = { messageID, reactionTypeID, updatedByID: userID, forUserID: userID };
      // A live row is reused, so subscribing to a followed post again adds no second row.
      const reaction = live ?? { ...(await reactions.getNewRecord()), ...given };
      await reactions.saveEntity({ ...reaction, deleted: deleted ? 1 : 0 });
    });
  }
}
