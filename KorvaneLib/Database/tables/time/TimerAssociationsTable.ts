import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '../../columns';
import { UpdatablePatchableTable } from '../../UpdatablePatchableTable';
import { types } from '../../types';

export const timerAssociationColumns = [
  new ColumnDefinition('timerAssociationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('timerID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('customFieldID', ColumnType.UNIQUEIDENTIFIER, false),
] as const;

export type TimerAssociationRow = UpdatableRowOf<typeof timerAssociationColumns>;

export class TimerAssociationsTable extends UpdatablePatchableTable<TimerAssociationRow> {
  override readonly indexes = [['timerID'], ['entityID']];

  constructor() {
    super(
      'TimerAssociations',
      types.TimerAssociations,
      timerAssociationColumns,
      'timerAssociations',
      'create-timerassociation',
      'update-timerassociation',
    );
  }
}
