/**
 * The one statement type. Values enter through the template and are always bound:
 *
 *   sql`SELECT * FROM "Asset" WHERE "assetID" = ${id}`
 *
 * A statement placed inside another one joins it, values in order. `raw` is for fixed texts of our own
 * (column names, keywords), never for data.
 */
export { default as sql, empty, join, raw, Sql } from 'sql-template-tag';
