/*
 * Declares the ApplicationTypes table and how its rows are named and listed. The column list is
 * the single source for both the row type and the table's constructor, so a new column is added
 * there. Rows are named once in TypeScript and once in SQL, and the two have to agree.
 */
import { joined } from '@/KorvaneLib/Database/fragments';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

export const applicationTypeColumns = [
  new ColumnDefinition('applicationTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  /** Where others have `deleted`. */
  new ColumnDefinition('isDeleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type ApplicationTypeRow = PatchableRowOf<typeof applicationTypeColumns>;

export class ApplicationTypesTable extends PatchableTable<ApplicationTypeRow> {
  constructor() {
    super(
      'ApplicationTypes',
      types.ApplicationTypes,
      applicationTypeColumns,
      'applicationTypes',
      'create-applicationtype',
      null,
    );
  }

  /**
   * Gives "name - description", the name alone without a description, and "" when both are
   * missing.
   */
  override getDisplayName({ name, description }: Entity<ApplicationTypeRow>): string {
    return description ? `${name} - ${description}` : (name ?? '');
  }

  /**
   * The SQL counterpart of `getDisplayName`. The description is used only if `columns` contains
   * it.
   */
  override displayNameQuery(columns: ReadonlySet<string>): string {
    return joined('name', columns.has('description') && 'description');
  }

  /** The component types whose usual tasks are known, each counted from 0 for the screen that creates components. */
  getApplicationTypes(): Promise<(ApplicationTypeRow & { countValue: number })[]> {
    // `IN` keeps a type to one row however many task templates it has, where a join would repeat
    // it. Types of the same name are ordered by description.
    return this.db.getData2(
      this.tableName,
      sql`SELECT AT.*, 0 AS countValue FROM ApplicationTypes AT
        WHERE AT.isDeleted = 0 AND AT.applicationTypeID IN (SELECT applicationTypeID FROM TaskTemplates)
        ORDER BY AT.name COLLATE NOCASE, AT.description COLLATE NOCASE`,
    );
  }
}
