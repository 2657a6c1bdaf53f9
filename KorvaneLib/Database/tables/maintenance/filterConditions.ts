import { getFilterQueryBase, type SelectedItems } from '@/KorvaneLib/Database/fragments';
import { sql, type Sql } from '@/platform/database/sql';

/** On `TaskTags`: one of the chosen tags. Each task has a row of its own for the same tag, so its name counts. */
export const isTagged = (tags: SelectedItems): Sql =>
  sql`tagName COLLATE NOCASE IN (SELECT tagName FROM TaskTags WHERE ${getFilterQueryBase(tags, 'tagID')})`;

/** Whether a filter has a choice at all. */
export const isChosen = (items: readonly unknown[] | null | undefined): boolean => Boolean(items?.length);
