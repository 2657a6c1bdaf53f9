import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const userColumns = [
  new ColumnDefinition('userID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('email', ColumnType.TEXT, true),
  new ColumnDefinition('phoneNumber', ColumnType.TEXT, true),
  new ColumnDefinition('firstName', ColumnType.TEXT, true),
  new ColumnDefinition('lastName', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('isActive', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('userRoles', ColumnType.ARRAY, true),
  new ColumnDefinition('agreedToTermsDate', ColumnType.DATETIME, true),
  new ColumnDefinition('lastAuthenticatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('shardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('shard', ColumnType.TEXT, true),
  new ColumnDefinition('userSettings', ColumnType.TEXT, true),
  new ColumnDefinition('scanToClockIn', ColumnType.BOOLEAN, true),
  new ColumnDefinition('updatePasswordTokenExpiration', ColumnType.TEXT, true),
  new ColumnDefinition('brandAdmin', ColumnType.INTEGER, true),
  new ColumnDefinition('brandID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('customerID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('culture', ColumnType.TEXT, true),
  new ColumnDefinition('profileImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('profileImage', ColumnType.TEXT, true),
  new ColumnDefinition('externalID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('emailVerifiedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('emailVerificationLinkSentOn', ColumnType.DATETIME, true),
  new ColumnDefinition('licenceType', ColumnType.INTEGER, true),
] as const;

export type UserRow = PatchableRowOf<typeof userColumns>;

export class UserTable extends PatchableTable<UserRow> {
  constructor() {
    super('User', types.User, userColumns, 'users', null, 'update-user', EntityTypeID.USERS);
  }
}
