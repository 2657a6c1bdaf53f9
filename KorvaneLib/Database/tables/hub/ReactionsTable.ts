import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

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
  override readonly indexes = [['messageID']];

  constructor() {
    super('Reactions', types.Reactions, reactionColumns, 'reactions', 'create-reaction', 'update-reaction');
  }
}
