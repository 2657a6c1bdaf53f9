/*
 * Builds and runs the query behind a picker: which rows of a table are offered, how they are
 * searched and in what order they come. `getSelectionListItems` joins four clauses, each from a
 * method that a table can override alone, and reads the rows through `db`. Search and order both
 * rest on the type's `defaultSort` unless overridden, and `offeredRows` supplies the default
 * condition.
 */
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { translator } from '@/app/strings/translator';
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import type { AnyRow } from './conversions';
import { DeclaredTable, type Entity } from './DeclaredTable';
import { type AnyFilter, Filter } from './Filter';
import { getSearchStringQuery, reduceArray } from './fragments';

export interface SelectionListRequest {
  searchString?: string | null;
  filters?: AnyFilter | null;
  /** Rows already picked; they come first. */
  selectedIDs?: readonly unknown[] | null;
}

/** How a table is offered in a picker. Tables override single answers. */
export abstract class SelectableTable<Row extends object = AnyRow> extends DeclaredTable<Row> {
  getSelectionListTitle(isMultiSelect?: boolean): string {
    return translator(isMultiSelect ? 'global.selectitem_plural' : 'global.selectitem');
  }

  getSelectionListItemTitle(row: Entity<Row>): string {
    return this.getDisplayName(row);
  }

  getSelectionListItemSubTitle(_row: Entity<Row>): string | null | undefined {
    return undefined;
  }

  getSelectionListItemProfileFileID(_row: Entity<Row>): string | null | undefined {
    return undefined;
  }

  /**
   * What may be chosen for something new: nothing that is deleted, and among people nobody who has left. Null where
   * rows never go.
   */
  offeredRows(): AnyFilter | null {
    // The first of the two flags that the table has decides. A flag nobody has set counts as not
    // deleted, which gives (deleted IS NULL OR deleted = 0).
    const flag = ['deleted', 'isDeleted'].find((column) => this.columns.includes(column));
    return flag ? new Filter(flag, 0).or([new Filter(flag, null)]) : null;
  }

  /** A condition that always applies. */
  getSelectionListItemDefaultFilters(): AnyFilter | null {
    return this.offeredRows();
  }

  getSelectionListItemsQuery(_request?: SelectionListRequest): Sql {
    return sql`SELECT * FROM ${raw(this.tableName)}`;
  }

  getSelectionListItemSearchColumns(): string[] {
    return this.sortTerms().map(({ column }) => column);
  }

  getSelectionListPrimaryKey(): string {
    return this.type.primaryKey;
  }

  getSelectionListItemOrderColumns(): string[] {
    // The collation has to stand before the direction: "name DESC" becomes "name COLLATE NOCASE
    // DESC". Without a direction, `trim` removes the space left at the end.
    return this.sortTerms().map(({ column, direction }) => `${column} COLLATE NOCASE ${direction}`.trim());
  }

  /**
   * Search, the caller's filters and the default filters must all hold. `keyword` lets a query
   * that already has a WHERE go on with AND; with no condition the keyword is left out too, as it
   * can't stand alone.
   */
  getSelectionListItemsWhereClause(
    searchString?: string | null,
    filters?: AnyFilter | null,
    keyword = 'WHERE',
  ): Sql {
    const conditions = [
      getSearchStringQuery(searchString, '', this.getSelectionListItemSearchColumns()),
      filters?.queryString() ?? empty,
      this.getSelectionListItemDefaultFilters()?.queryString() ?? empty,
    ].filter((condition) => condition !== empty);
    return conditions.length > 0 ? sql`${raw(keyword)} ${join(conditions, ' AND ')}` : empty;
  }

  getSelectionListItemsOrderByClause(selectedIDs?: readonly unknown[] | null): Sql {
    const terms: Sql[] = this.getSelectionListItemOrderColumns().map((term) => raw(term));
    if (selectedIDs && selectedIDs.length > 0) {
      const key = raw(this.getSelectionListPrimaryKey());
      // Picked rows get 0 and the others 1, so the picked ones sort first and are the last to be
      // cut off by the LIMIT. They must still meet the WHERE clause: a picked row that the search
      // doesn't match is not listed.
      terms.unshift(sql`CASE WHEN ${key} IN (${reduceArray(selectedIDs)}) THEN 0 ELSE 1 END`);
    }
    return terms.length > 0 ? sql`ORDER BY ${join(terms, ', ')}` : empty;
  }

  getSelectionListItemsLimitClause(): Sql {
    return sql`LIMIT ${LIST_MAX_LIMIT}`;
  }

  /**
   * SQL fixes the order of these clauses. An override of the first must therefore end where a
   * WHERE can follow.
   */
  getSelectionListItems(request: SelectionListRequest = {}): Promise<AnyRow[]> {
    const statement = join(
      [
        this.getSelectionListItemsQuery(request),
        this.getSelectionListItemsWhereClause(request.searchString, request.filters),
        this.getSelectionListItemsOrderByClause(request.selectedIDs),
        this.getSelectionListItemsLimitClause(),
      ],
      ' ',
    );
    return this.db.getData2<AnyRow>(this.tableName, statement);
  }

  getSelectionListItemsByIDs(_ids: readonly unknown[]): Promise<AnyRow[]> {
    // Rejects instead of throwing, so the error reaches callers through the promise like that of a
    // failed query.
    return Promise.reject(
      new Error(`getSelectionListItemsByIDs() is not overridden for entityType: ${this.tableName}`),
    );
  }

  /**
   * "name, modDate DESC" gives name without a direction and modDate with DESC. Terms must be plain
   * columns, since an expression with a comma or a space inside would be split apart.
   */
  private sortTerms(): { column: string; direction: string }[] {
    return this.type.defaultSort
      .split(',')
      .map((term) => term.trim())
      .filter(Boolean)
      .map((term) => {
        const [column = '', direction = ''] = term.split(/\s+/);
        return { column, direction };
      });
  }
}
