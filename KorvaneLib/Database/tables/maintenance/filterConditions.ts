import { SourceTypeIDs } from '@/app/constants/filterValues';
import type { SharedWorkOrderFilters } from '@/app/store/workOrderFilters';
import { getFilterQueryBase, inList, type SelectedItems } from '@/KorvaneLib/Database/fragments';
import { join, raw, sql, type Sql } from '@/platform/database/sql';

/** On `TaskTags`: one of the chosen tags. Each task has a row of its own for the same tag, so its name counts. */
export const isTagged = (tags: SelectedItems): Sql =>
  sql`tagName COLLATE NOCASE IN (SELECT tagName FROM TaskTags WHERE ${getFilterQueryBase(tags, 'tagID')})`;

/** Whether a filter has a choice at all. */
export const isChosen = (items: readonly unknown[] | null | undefined): boolean => Boolean(items?.length);

/** One of the conditions; none without any. */
export const either = (conditions: readonly Sql[]): Sql[] =>
  conditions.length > 0 ? [sql`(${join(conditions, ' OR ')})`] : [];

type Filters = Partial<SharedWorkOrderFilters>;

/**
 * Conditions on a task, known by the alias: it is on one of the chosen assets, wherever on it, or on one of the chosen
 * sections. A task on a component is on the section of that, unless it names one itself.
 */
export function placesOfTask(alias: string, { assets, assetSections }: Filters): Sql[] {
  const places: Sql[] = [];
  if (isChosen(assets)) places.push(sql`${raw(alias)}.assetID IN (${inList(assets!)})`);
  if (isChosen(assetSections)) {
    const chosen = inList(assetSections!);
    places.push(
      sql`${raw(alias)}.assetSectionID IN (${chosen})`,
      sql`(${raw(alias)}.assetSectionID IS NULL AND ${raw(alias)}.componentID IN (
        SELECT componentID FROM Components WHERE assetSectionID IN (${chosen})))`,
    );
  }
  return places;
}

/** Condition on a task, known by the alias: where it came from. Tasks made on a phone name no source. */
export function originOfTask(alias: string, { source, integrationType }: Filters): Sql[] {
  const origins: Sql[] = [];
  if (isChosen(source)) {
    // A work order without tasks is joined with one that has no id.
    const named = `CASE WHEN ${alias}.taskID IS NOT NULL THEN IFNULL(NULLIF(${alias}.taskSource, ''), '${SourceTypeIDs.USER}') END`;
    origins.push(getFilterQueryBase(source, named));
  }
  if (isChosen(integrationType))
    origins.push(getFilterQueryBase(integrationType, `${alias}.integrationTypeID`));
  return either(origins);
}
