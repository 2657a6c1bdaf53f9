import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const identifierColumns = [
  new ColumnDefinition('identifierID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('code', ColumnType.TEXT, true),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('identifierTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('lastPrintedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('isPublic', ColumnType.BOOLEAN, false, 0),
] as const;

export type IdentifierRow = PatchableRowOf<typeof identifierColumns>;

export class IdentifiersTable extends PatchableTable<IdentifierRow> {
  override readonly indexes = [['code'], ['entityID']];

  constructor() {
    super(
      'Identifiers',
      types.Identifiers,
      identifierColumns,
      'identifiers',
      'create-identifier',
      'update-identifier',
    );
  }
}
