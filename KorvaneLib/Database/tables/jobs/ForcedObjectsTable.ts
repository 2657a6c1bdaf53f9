import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const forcedObjectColumns = [
  new ColumnDefinition('forcedObjectID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('objectID', ColumnType.TEXT, true),
  new ColumnDefinition('dependentObjectID', ColumnType.TEXT, true),
  new ColumnDefinition('sortOrder', ColumnType.INTEGER, true),
  new ColumnDefinition('entityTypeID', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('userID', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.TEXT, true),
  new ColumnDefinition('createdByID', ColumnType.TEXT, true),
] as const;

export type ForcedObjectRow = PatchableRowOf<typeof forcedObjectColumns>;

export class ForcedObjectsTable extends PatchableTable<ForcedObjectRow> {
  constructor() {
    super(
      'ForcedObjects',
      types.ForcedObjects,
      forcedObjectColumns,
      'forcedObjects',
      'create-forcedobject',
      'update-forcedobject',
    );
  }
}
