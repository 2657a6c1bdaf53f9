/*
 * Ties the columns of a local table and its row type to one list, so that they change together. In
 * the hub of all, a message that isn't a post shows only if a row here matches its entity, entity
 * type and message type for the user.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const userEntityMessageSettingColumns = [
  new ColumnDefinition('userEntityMessageSettingID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('userID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('messageTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
] as const;

export type UserEntityMessageSettingRow = RowOf<typeof userEntityMessageSettingColumns>;

export class UserEntityMessageSettingsTable extends Table<UserEntityMessageSettingRow> {
  /**
   * The hub query looks settings up by the entity of a message.
   */
  override readonly indexes = [['entityID']];

  constructor() {
    super(
      'UserEntityMessageSettings',
      types.UserEntityMessageSettings,
      userEntityMessageSettingColumns,
      'userEntityMessageSettings',
      'create-reactions',
      'update-reactions',
    );
  }
}
