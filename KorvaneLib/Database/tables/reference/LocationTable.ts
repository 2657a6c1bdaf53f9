import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { Filter, Where } from '@/KorvaneLib/Database/Filter';
import { getFilterQueryBase, inList, type SelectedItems } from '@/KorvaneLib/Database/fragments';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { raw, sql, type Sql } from '@/platform/database/sql';

const locationColumns = [
  new ColumnDefinition('locationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('street', ColumnType.TEXT, true),
  new ColumnDefinition('street2', ColumnType.TEXT, true),
  new ColumnDefinition('city', ColumnType.TEXT, true),
  new ColumnDefinition('postalCode', ColumnType.TEXT, true),
  new ColumnDefinition('countryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('country', ColumnType.TEXT, true),
  new ColumnDefinition('stateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('state', ColumnType.TEXT, true),
  new ColumnDefinition('latitude', ColumnType.TEXT, true),
  new ColumnDefinition('longitude', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  /** Where others have `deleted`. */
  new ColumnDefinition('isDeleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('gpsCapturedOn', ColumnType.DATETIME, true),
] as const;

type StoredLocation = PatchableRowOf<typeof locationColumns>;

/** A point that was just taken, from the phone or from a map, holds numbers; stored ones are read as text. */
export type LocationRow = Omit<StoredLocation, 'latitude' | 'longitude'> & {
  latitude: string | number | null;
  longitude: string | number | null;
};

/** What makes an address. */
export const addressColumns = [
  'street',
  'street2',
  'city',
  'postalCode',
  'stateID',
  'state',
  'countryID',
  'country',
] as const;

const hasAddress = (place: string): Sql =>
  raw(`${addressColumns.map((column) => `IFNULL(${place}.${column}, '')`).join(' || ')} <> ''`);

const hasSameAddress = (one: string, other: string): Sql => {
  const isSame = (column: string) =>
    `IFNULL(${one}.${column}, '') = IFNULL(${other}.${column}, '') COLLATE NOCASE`;
  return raw(addressColumns.map(isSame).join(' AND '));
};

const hasAssets = (place: string): Sql =>
  sql`EXISTS (SELECT 1 FROM Asset WHERE locationID = ${raw(place)}.locationID AND deleted = 0)`;

/** A work order, a timer or a route names the place. */
const isNamed = (place: string): Sql =>
  raw(`(${place}.locationID IN (SELECT locationID FROM WorkOrders)
    OR ${place}.locationID IN (SELECT locationID FROM Routes)
    OR ${place}.locationID IN (SELECT locationIDIn FROM Timers)
    OR ${place}.locationID IN (SELECT locationIDOut FROM Timers))`);

/**
 * A marker that is moved makes a new place, with the name and the address, and the old one stays for the history of its
 * assets. It doesn't come back when the new one is deleted. Earlier versions gave the new one no address: a site does come
 * back after such a one.
 */
const successorsOf = (place: string): Sql => sql`
  SELECT S.locationID FROM Location S
  WHERE S.name = ${raw(place)}.name COLLATE NOCASE AND S.name <> ''
    AND (${hasSameAddress('S', place)} OR (NOT (${hasAddress('S')}) AND IFNULL(S.isDeleted, 0) = 0))
    AND (IFNULL(DATETIME(S.createdOn), ''), S.rowid)
      > (IFNULL(DATETIME(${raw(place)}.createdOn), ''), ${raw(place)}.rowid)
  ORDER BY DATETIME(S.createdOn) DESC, S.rowid DESC LIMIT 1`;

/** All but the places that were left behind when their marker was moved. */
export const currentPlaces = new Where(
  sql`(NOT EXISTS (${successorsOf('Location')}) OR ${hasAssets('Location')})`,
);

/** Those that people pick by their name. */
export const namedPlaces = currentPlaces.and([
  new Filter('name', '', true, true),
  new Filter('name', null, true, true),
]);

const currentID = (place: string): Sql => sql`CASE WHEN ${hasAssets(place)} THEN ${raw(place)}.locationID
  ELSE IFNULL((${successorsOf(place)}), ${raw(place)}.locationID) END`;

/** The column names one of the picked places, or one from which its marker was moved: what was entered there stays so. */
export const isAtPlaces = (
  places: SelectedItems,
  column: string,
): Sql => sql`(${getFilterQueryBase(places, column)}
  OR ${raw(column)} IN (SELECT L.locationID FROM Location C JOIN Location L ON L.name = C.name COLLATE NOCASE
    WHERE ${getFilterQueryBase(places, 'C.locationID')} AND ${currentID('L')} = ${currentID('C')}))`;

export class LocationTable extends PatchableTable<LocationRow> {
  override readonly indexes = [['name COLLATE NOCASE']];

  constructor() {
    super('Location', types.Location, locationColumns, 'locations', 'create-location', 'update-location');
  }

  /**
   * Whether it is more than a point on the map for its assets: a place with an address, or one that a work order, a
   * timer or a route names.
   */
  async isSite(locationID: string): Promise<boolean> {
    const place = await this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT locationID FROM Location L
        WHERE locationID = ${locationID} AND (${hasAddress('L')} OR ${isNamed('L')})`,
    );
    return place !== null;
  }

  /**
   * A choice of places, such as a filter that was kept, as it holds by now: where no asset stands any more, the place's
   * successor has its assets, and one that was deleted means nothing.
   */
  async stillChosen<Choice extends { id?: unknown }>(choices: readonly Choice[]): Promise<Choice[]> {
    const left = await this.db.getData2<{ locationID: string; nowID: string; isDeleted: number }>(
      'Location, Asset',
      sql`SELECT L.locationID, IFNULL(N.locationID, L.locationID) AS nowID,
          IIF(N.locationID IS NULL, L.isDeleted, N.isDeleted) AS isDeleted
        FROM Location L LEFT JOIN Location N ON N.locationID = (${successorsOf('L')})
        WHERE L.locationID IN (${inList(choices.map(({ id }) => id))}) AND NOT ${hasAssets('L')}`,
    );
    return choices.flatMap((choice) => {
      const place = left.find(({ locationID }) => isSameID(locationID, choice.id));
      if (place?.isDeleted) return [];
      return [place ? { ...choice, id: place.nowID } : choice];
    });
  }

  /** A pin without a name is known by its street, or by where it is. */
  override getDisplayName(row: Entity<LocationRow>): string {
    const point = row.latitude ? `${row.latitude}, ${row.longitude}` : '(UNKNOWN)';
    return super.getDisplayName(row) || (row.street?.trim() ? row.street : point);
  }

  override displayNameQuery(columns: ReadonlySet<string>): string {
    if (!columns.has('latitude')) return super.displayNameQuery(columns);
    return `CASE WHEN TRIM(name) <> '' THEN name WHEN TRIM(street) <> '' THEN street
      WHEN latitude <> '' THEN latitude || ', ' || longitude ELSE '(UNKNOWN)' END`;
  }
}
