/*
 * Declares the maintenance methods and names a request for creating and one for updating them.
 * Tasks and task templates refer to a row by maintenanceMethodTypeID, the key here.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

export const maintenanceMethodColumns = [
  new ColumnDefinition('maintenanceMethodTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type MaintenanceMethodRow = PatchableRowOf<typeof maintenanceMethodColumns>;

export class MaintenanceMethodsTable extends PatchableTable<MaintenanceMethodRow> {
  constructor() {
    super(
      'MaintenanceMethods',
      types.MaintenanceMethods,
      maintenanceMethodColumns,
      'maintenanceMethods',
      'create-maintenancemethodtype',
      'update-maintenancemethodtype',
    );
    // This differs from the 'maintenanceMethods' given to the base class, so the two names must
    // not be merged. It can only be set after `super`, which has to run before `this` is used.
    this.postModelObjectName = 'maintenanceMethodTypes';
  }
}
