import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { AssetOnRoute } from '@/KorvaneLib/Database/tables/assets/assetLookupQueries';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import type { Coordinate } from '@/platform/maps/types';

export type PinnedAsset = AssetOnRoute & Coordinate & { tasks: TaskView[] };

export interface TaskMapAssets {
  assetLocationList: PinnedAsset[];
  assetWithoutLocationList: AssetOnRoute[];
  /** The whole route, a point for each task. */
  polylineCoordinateList: Coordinate[];
  /** The way that lies behind: up to the first asset with an open task. */
  polylineCoordinateListNext: Coordinate[];
}

const isLocated = (asset: AssetOnRoute): asset is AssetOnRoute & Coordinate =>
  asset.latitude !== null && asset.longitude !== null;

/** `route` has a row for each task, in the order of the work. */
export function getAssets(route: readonly AssetOnRoute[], tasks: readonly TaskView[]): TaskMapAssets {
  const assets = [...new Map(route.map((asset) => [asset.assetID, asset])).values()];
  const stops = route.filter(isLocated);
  const points = stops.map(({ latitude, longitude }) => ({ latitude, longitude }));
  const next = stops.findIndex(({ complete }) => !complete);
  return {
    assetLocationList: assets
      .filter(isLocated)
      .map((asset) => ({ ...asset, tasks: tasks.filter(({ assetID }) => isSameID(assetID, asset.assetID)) })),
    assetWithoutLocationList: assets.filter((asset) => !isLocated(asset)),
    polylineCoordinateList: points,
    polylineCoordinateListNext: next < 0 ? points : points.slice(0, next + 1),
  };
}
