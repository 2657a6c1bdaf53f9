import { Database } from '@/KorvaneLib/Database/Database';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { containsText } from '@/KorvaneLib/Database/containsText';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import type { UserRow } from '@/KorvaneLib/Database/tables/people/UserTable';
import { join, raw, sql, type Sql } from '@/platform/database/sql';

// What can be mentioned in a message, by the words typed so far.

const MOST_SUGGESTIONS = 20;

/** What is gone isn't offered, nor people who have left: among so few it would take the place of the others. */
const offered = {
  Asset: raw('deleted = 0'),
  Jobs: raw('cancelled IS NOT 1'),
  User: raw('NOT EXISTS (SELECT 1 FROM Employee E WHERE E.employeeID = User.employeeID AND E.active = 0)'),
  WorkOrders: raw('deleted = 0'),
};

function firstRows<Row>(
  table: keyof typeof offered,
  condition: Sql,
  order: readonly string[],
): Promise<Row[]> {
  const terms = raw(order.map((column) => `${column} COLLATE NOCASE`).join());
  return Database.getData2(
    table,
    sql`SELECT * FROM ${raw(table)} WHERE ${offered[table]} AND (${condition})
      ORDER BY ${terms} LIMIT ${MOST_SUGGESTIONS}`,
  );
}

const anyOf = (conditions: readonly Sql[]) => (conditions.length > 0 ? join(conditions, ' OR ') : raw('1'));

export function findUsersToMention([first = '', last]: readonly string[]): Promise<UserRow[]> {
  const conditions = [containsText('firstName', first), ...(last ? [containsText('lastName', last)] : [])];
  return firstRows('User', join(conditions, ' AND '), ['firstName', 'lastName']);
}

/** By the first word in the number, or by all of them as a phrase in the name. */
export function findWorkOrdersToMention(words: readonly string[]): Promise<WorkOrderRow[]> {
  const conditions = words[0]
    ? [containsText('displayID', words[0]), containsText('name', words.join(' '))]
    : [];
  return firstRows('WorkOrders', anyOf(conditions), ['name']);
}

export function findAssetsToMention(words: readonly string[]): Promise<AssetRow[]> {
  const conditions = words.flatMap((word) => [
    containsText('description', word),
    containsText('unitID', word),
  ]);
  return firstRows('Asset', anyOf(conditions), ['unitID', 'description']);
}

/** By any of the words in the name, or by all that was typed in the number under which they are offered. */
export function findJobsToMention(words: readonly string[]): Promise<JobRow[]> {
  const numbers = ['jobNumber', 'jobStatusReferenceNumber', 'displayID'];
  const conditions = words[0]
    ? [
        ...words.map((word) => containsText('name', word)),
        ...numbers.map((column) => containsText(column, words.join(' '))),
      ]
    : [];
  return firstRows('Jobs', anyOf(conditions), ['name']);
}
