import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { containsID } from '@/KorvaneLib/Database/fragments';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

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

export class LocationTable extends PatchableTable<LocationRow> {
  constructor() {
    super('Location', types.Location, locationColumns, 'locations', 'create-location', 'update-location');
  }

  /**
   * Whether it is more than a point on the map for its assets: a place with an address, or one that a work order, a
   * job, a client, a timer or a route names.
   */
  async isSite(locationID: string): Promise<boolean> {
    const place = await this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT locationID FROM Location L WHERE locationID = ${locationID} AND (
        COALESCE(street, '') || COALESCE(street2, '') || COALESCE(city, '') || COALESCE(postalCode, '')
          || COALESCE(stateID, state, countryID, country, '') <> ''
        OR EXISTS (SELECT 1 FROM WorkOrders WHERE locationID = L.locationID COLLATE NOCASE)
        OR EXISTS (SELECT 1 FROM Jobs WHERE ${containsID('locationIDs', locationID)})
        OR EXISTS (SELECT 1 FROM Client WHERE addressID = L.locationID COLLATE NOCASE)
        OR EXISTS (SELECT 1 FROM Timers WHERE L.locationID COLLATE NOCASE IN (locationIDIn, locationIDOut))
        OR EXISTS (SELECT 1 FROM Routes WHERE locationID = L.locationID COLLATE NOCASE))`,
    );
    return place !== null;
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
