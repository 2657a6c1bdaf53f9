/*
 * Holds the tags that tie a message to entities, either because it is about them or because its
 * text mentions them. Records are only built here, on top of getNewRecord; storing them is left to
 * the caller, which lets MessageTable save them in the same transaction as the message.
 */
import { type Mention, tagValueOf } from '@/app/constants/mentions';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import { sql } from '@/platform/database/sql';

export const messageTagColumns = [
  new ColumnDefinition('messageTagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('messageID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('tagValue', ColumnType.TEXT, true),
] as const;

export type MessageTagRow = UpdatableRowOf<typeof messageTagColumns>;

export class MessageTagTable extends UpdatablePatchableTable<MessageTagRow> {
  override readonly indexes = [['messageID'], ['entityID']];

  constructor() {
    super(
      'MessageTag',
      types.MessageTag,
      messageTagColumns,
      'messageTags',
      'create-messageTag',
      'update-messageTag',
    );
  }

  /** A tag for an entity that a message is about or mentions. The message may still be to come. */
  async getNewRecordInitialized(
    userID: string,
    messageID: string | null,
    entityTypeID: number | null,
    entityID: string,
    tagValue: string,
  ): Promise<WholeRow<MessageTagRow>> {
    // The given values come last and so replace whatever the new record holds for these fields.
    return { ...(await this.getNewRecord(userID)), messageID, entityTypeID, entityID, tagValue };
  }

  /** New tags for the mentions of a text, not stored yet. */
  getMentionTags(
    userID: string,
    messageID: string,
    mentions: readonly Mention[],
  ): Promise<WholeRow<MessageTagRow>[]> {
    // One tag is made for each mention, in the order of the text's mentions and without merging
    // repeated ones. MessageTable.editMessage counts on this when it claims one old tag for each
    // old mention.
    return Promise.all(
      mentions.map((mention) =>
        this.getNewRecordInitialized(
          userID,
          messageID,
          mention.entityTypeID,
          mention.entityID,
          tagValueOf(mention),
        ),
      ),
    );
  }

  getMessageTagsByMessageID(messageID: string): Promise<MessageTagRow[]> {
    // Deleted tags are left out. Both the matching in an edit and the body of a new message rely
    // on getting live ones only.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM MessageTag WHERE messageID = ${messageID} AND deleted = 0`,
    );
  }
}
