import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '../../columns';
import { UpdatablePatchableTable } from '../../UpdatablePatchableTable';
import { types } from '../../types';

export const messageColumns = [
  new ColumnDefinition('messageID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('messageTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('messageText', ColumnType.TEXT, true),
  new ColumnDefinition('children', ColumnType.INTEGER, false, 0),
  new ColumnDefinition('isSystem', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('parentMessageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('metadata', ColumnType.TEXT, true),
] as const;

export type MessageRow = UpdatableRowOf<typeof messageColumns>;

export class MessageTable extends UpdatablePatchableTable<MessageRow> {
  override readonly indexes = [['parentMessageID']];

  constructor() {
    super('Message', types.Message, messageColumns, 'messages', 'create-message', 'update-message');
  }
}
