/*
 * Turns conditions on columns into SQL fragments that can be nested and joined. `queryString` is
 * called from the outside in: a CompoundFilter asks its parts for their fragments, drops the
 * `empty` ones and joins the rest, while Filter and Where give a fragment of their own. Conditions
 * are not changed after construction; `and` and `or` wrap them in a new CompoundFilter.
 */
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import { matchesText } from './containsText';
import { inList } from './fragments';

export type FilterValue = string | number | boolean | null;

abstract class Condition {
  /** The condition with its values; `empty` when there is none. */
  abstract queryString(): Sql;

  /** The given conditions, then this one. */
  and(filters: readonly Condition[]): CompoundFilter {
    return new CompoundFilter([...filters, this], 'AND');
  }

  or(filters: readonly Condition[]): CompoundFilter {
    return new CompoundFilter([...filters, this], 'OR');
  }
}

/** A condition on one column. Single values compare without regard to letter case, and so do ids. */
export class Filter extends Condition {
  constructor(
    readonly key: string,
    readonly values: FilterValue | readonly FilterValue[],
    readonly exact = true,
    readonly negate = false,
  ) {
    super();
  }

  queryString(): Sql {
    // Without a column there is no condition: `empty` lets the callers leave this part out.
    if (!this.key) return empty;
    return Array.isArray(this.values)
      ? this.listCondition(this.values)
      : this.valueCondition(this.values as FilterValue);
  }

  private listCondition(values: readonly FilterValue[]): Sql {
    const key = raw(this.key);
    // SQLite accepts an empty list, and IN () holds for no row.
    if (values.length === 0) return sql`${key} IN ()`;
    if (!this.exact)
      return sql`(${join(
        values.map((value) => this.contains(value)),
        ' OR ',
      )})`;
    return this.negate ? sql`${key} NOT IN (${inList(values)})` : sql`${key} IN (${inList(values)})`;
  }

  private valueCondition(value: FilterValue): Sql {
    const key = raw(this.key);
    // NULL needs IS or IS NOT, because = and != with NULL are never true. For the same reason the
    // != below passes over rows whose column is NULL.
    if (value === null || value === undefined)
      return this.negate ? sql`${key} IS NOT NULL` : sql`${key} IS NULL`;
    if (!this.exact) return this.contains(value);
    if (this.negate) return sql`${key} != ${value} COLLATE NOCASE`;
    return typeof value === 'string' ? sql`${key} = ${value} COLLATE NOCASE` : sql`${key} = ${value}`;
  }

  private contains(value: FilterValue): Sql {
    return matchesText(this.key, String(value ?? ''));
  }
}

export class CompoundFilter extends Condition {
  constructor(
    readonly filters: readonly Condition[],
    readonly compoundOperator: 'AND' | 'OR',
  ) {
    super();
  }

  queryString(): Sql {
    const parts = this.filters.map((filter) => filter.queryString()).filter((part) => part !== empty);
    if (parts.length === 0) return empty;
    const joined = join(parts, ` ${this.compoundOperator} `);
    // AND binds tighter than OR, so several alternatives need brackets before they stand beside
    // other conditions: (deleted IS NULL OR deleted = 0) AND name = 'x'. A single part needs none.
    return this.compoundOperator === 'OR' && parts.length > 1 ? sql`(${joined})` : joined;
  }
}

/** What a column alone can't tell. */
export class Where extends Condition {
  /**
   * The fragment is used as it stands, so one with an OR of its own must bring its brackets if it
   * is to be joined with others by AND.
   */
  constructor(readonly condition: Sql) {
    super();
  }

  queryString(): Sql {
    return this.condition;
  }
}

export type AnyFilter = Filter | CompoundFilter | Where;
