import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '../../columns';
import { UpdatablePatchableTable } from '../../UpdatablePatchableTable';
import { types } from '../../types';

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
}
