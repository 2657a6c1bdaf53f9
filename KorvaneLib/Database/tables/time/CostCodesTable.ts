/*
 * Keeps the cost codes and offers them for selection together with the name of their category. One
 * shared SELECT serves both the selection list and the lookup of a single code. The filters,
 * search columns and sort columns are written with its aliases C and CCA, so renaming one there
 * means changing them all.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { raw, sql, type Sql } from '@/platform/database/sql';

export const costCodeColumns = [
  new ColumnDefinition('costCodeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('costCategoryID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('number', ColumnType.TEXT, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type CostCodeRow = PatchableRowOf<typeof costCodeColumns>;
export type CostCodeView = CostCodeRow & { costCategoryName: string | null };

/** Codes whose category is live. A deleted code is among them: it still shows where it is linked. */
const costCodeViews = raw(`
  SELECT C.*, CCA.name AS costCategoryName
  FROM CostCodes C
  JOIN CostCategories CCA ON CCA.costCategoryID = C.costCategoryID AND CCA.deleted = 0`);

export class CostCodesTable extends PatchableTable<CostCodeRow> {
  constructor() {
    super(
      'CostCodes',
      types.CostCodes,
      costCodeColumns,
      'costCodes',
      'create-costcode',
      'update-costcode',
      EntityTypeID.COST_CODES,
    );
  }

  override getEntityName(isMultiSelect?: boolean): string {
    // The count only chooses between the singular and the plural word.
    return translator('global.entities.costcodes', { count: isMultiSelect ? 2 : 1 });
  }

  override getSelectionListItemTitle(row: Entity<CostCodeRow>): string {
    // The type promises a plain row, but the selection query adds the category name. A part that
    // is absent becomes empty text, so the number 100 without a category reads ' - 100'.
    const { costCategoryName, number } = row as Partial<CostCodeView>;
    return `${costCategoryName ?? ''} - ${number ?? ''}`;
  }

  override getSelectionListItemDefaultFilters(): Filter {
    // The prefix is needed because both joined tables have a deleted column. The shared SELECT
    // lets deleted codes through, and this keeps them out of the list to choose from.
    return new Filter('C.deleted', 0);
  }

  override getSelectionListItemsQuery(): Sql {
    return costCodeViews;
  }

  override getSelectionListItemSearchColumns(): string[] {
    return ['CCA.name', 'C.number'];
  }

  override getSelectionListItemOrderColumns(): string[] {
    return ['CCA.name COLLATE NOCASE', 'C.number COLLATE NOCASE'];
  }

  getCostCodeView(costCodeID: string): Promise<CostCodeView | null> {
    // Has no condition on the code's own deleted flag, so a linked code can still be shown after
    // its deletion. The inner join makes the result null if the category is deleted.
    return this.db.getItemByQuery2(this.tableName, sql`${costCodeViews} WHERE C.costCodeID = ${costCodeID}`);
  }
}
