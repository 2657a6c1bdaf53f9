import { tables } from '@/KorvaneLib/Database/registry';

/** What the editor of a location opens with. */
export async function readLocation(locationID: string) {
  const [location, assets] = await Promise.all([
    tables.Location.getEntity(locationID),
    tables.Asset.getAssetViewsByLocation(locationID),
  ]);
  if (!location) throw new Error('the location is not on this device');
  return { location, assets };
}
