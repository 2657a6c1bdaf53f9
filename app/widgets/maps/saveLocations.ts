import { isSameID } from '@/KorvaneLib/Database/conversions';
import { inTransaction, type Tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { addressColumns, type LocationRow } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import type { Coordinate } from '@/platform/maps/types';

// A location is never moved: a move makes a new one, so that the history of its assets keeps the old place.

async function createNewLocation(
  { Location }: Tables,
  { latitude, longitude }: Coordinate,
  values: Partial<LocationRow> = {},
): Promise<string> {
  const location = {
    ...(await Location.getNewRecord()),
    ...values,
    latitude: String(latitude),
    longitude: String(longitude),
  };
  await Location.saveEntity(location);
  return location.locationID!;
}

const relink = ({ Asset }: Pick<Tables, 'Asset'>, assetID: string, locationID: string | null) =>
  Asset.changeEntity(assetID, (asset) =>
    isSameID(asset.locationID, locationID) ? {} : { locationID, updatedOn: serverTime() },
  );

async function moveAsset(tables: Tables, assetID: string, locationID: string | null): Promise<void> {
  const before = await tables.Asset.getEntity(assetID);
  await relink(tables, assetID, locationID);
  if (!isSameID(before?.locationID, locationID))
    await tables.AssetLocation.saveAssetLocation(assetID, locationID);
}

/** Puts assets at a new location, and gives its id. */
export function placeAssets(assetIDs: readonly string[], point: Coordinate): Promise<string> {
  return inTransaction(async (tables) => {
    const locationID = await createNewLocation(tables, point);
    for (const assetID of assetIDs) await moveAsset(tables, assetID, locationID);
    return locationID;
  });
}

export function addAssetToLocation(assetID: string, locationID: string): Promise<void> {
  return inTransaction(async (tables) => {
    await tables.Location.refuseIfClosed(locationID);
    await moveAsset(tables, assetID, locationID);
  });
}

/** Whether a location that has just lost an asset goes with it. The company's sites stay, whatever stands there. */
const isLeftOver = async ({ AssetLocation, Location }: Tables, locationID: string): Promise<boolean> =>
  !(await AssetLocation.hasAssets(locationID)) && !(await Location.isSite(locationID));

/**
 * Takes an asset off the location at which it was seen, unless somebody has moved it since. A point that was made for
 * assets goes with the last one.
 */
export function removeAssetLocation(assetID: string, locationID: string | null | undefined): Promise<void> {
  return inTransaction(async (tables) => {
    const { Asset, Location } = tables;
    if (!locationID || !isSameID((await Asset.getEntity(assetID))?.locationID, locationID)) return;
    await moveAsset(tables, assetID, null);
    if ((await Location.getEntity(locationID)) && (await isLeftOver(tables, locationID)))
      await Location.changeEntity(locationID, { isDeleted: 1, updatedOn: serverTime() });
  });
}

/** What a person has done in the editor of a location. */
export interface LocationEdit {
  /** Set when one was typed. */
  name?: string;
  /** Set when the marker was moved. */
  point?: Coordinate;
  /** The ids of assets: those that were there and still are listed, those put in, and those taken out. */
  kept: readonly string[];
  added: readonly string[];
  removed: readonly string[];
}

/** Gives the location at which the assets are now; null when the last one has left, and the location with it. */
export function saveLocationEdit(
  locationID: string,
  { name, point, kept, added, removed }: LocationEdit,
): Promise<string | null> {
  return inTransaction(async (tables) => {
    const { AssetLocation, Location } = tables;
    // An asset that somebody has moved in the meantime stays where it is now.
    const here = new Set(
      (await AssetLocation.getOtherAssetsAtLocation(locationID, [])).map(({ assetID }) => assetID),
    );
    const leaving = removed.filter((assetID) => here.has(assetID));
    for (const assetID of leaving) await relink(tables, assetID, null);

    const listed = [...kept.filter((assetID) => here.has(assetID)), ...added];
    if (point && (listed.length > 0 || here.size === 0)) {
      const before = await Location.getEntity(locationID);
      const address = Object.fromEntries(addressColumns.map((column) => [column, before?.[column]]));
      const newID = await createNewLocation(tables, point, { ...address, name: name ?? before?.name });
      for (const assetID of listed) await moveAsset(tables, assetID, newID);
      return newID;
    }

    if (added.length > 0) await Location.refuseIfClosed(locationID);
    for (const assetID of added) await relink(tables, assetID, locationID);
    const goes = leaving.length > 0 && (await isLeftOver(tables, locationID));
    await Location.changeEntity(locationID, {
      ...(name !== undefined && { name }),
      ...(goes && { isDeleted: 1 }),
    });
    return goes ? null : locationID;
  });
}

/** Takes every asset off a location, also those that no list showed, and deletes it. */
export function removeLocation(locationID: string, name?: string): Promise<void> {
  return inTransaction(async ({ Asset, AssetLocation, Location }) => {
    for (const { assetID } of await AssetLocation.getOtherAssetsAtLocation(locationID, [])) {
      await relink({ Asset }, assetID!, null);
    }
    await Location.changeEntity(locationID, { ...(name !== undefined && { name }), isDeleted: 1 });
  });
}
