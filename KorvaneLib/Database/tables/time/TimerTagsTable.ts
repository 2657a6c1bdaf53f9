import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const timerTagColumns = [
  new ColumnDefinition('timerTagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type TimerTagRow = PatchableRowOf<typeof timerTagColumns>;

export class TimerTagsTable extends PatchableTable<TimerTagRow> {
  constructor() {
    super('TimerTags', types.TimerTags, timerTagColumns, 'timerTags', null, null, EntityTypeID.TIMER_TAGS);
  }
}
