/*
 * Declares the cost categories as a table whose rows can be patched. The column list feeds both
 * the row type and the constructor, so a column is added in one place.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

export const costCategoryColumns = [
  new ColumnDefinition('costCategoryID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type CostCategoryRow = PatchableRowOf<typeof costCategoryColumns>;

export class CostCategoriesTable extends PatchableTable<CostCategoryRow> {
  constructor() {
    super(
      'CostCategories',
      types.CostCategories,
      costCategoryColumns,
      'costCategories',
      'create-costcategory',
      'update-costcategory',
      EntityTypeID.COST_CATEGORIES,
    );
  }

  override getEntityName(isMultiSelect?: boolean): string {
    // The count only picks the singular or the plural: 2 for a multiple choice, 1 otherwise, also
    // when the argument is left out. It is not the number of chosen categories.
    return translator('global.entities.costcategories', { count: isMultiSelect ? 2 : 1 });
  }
}
