import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '../../columns';
import { UpdatablePatchableTable } from '../../UpdatablePatchableTable';
import { types } from '../../types';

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

export class PresenceActionTable extends UpdatablePatchableTable<PresenceActionRow> {
  override readonly indexes = [['presentAtEntityID']];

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
}
