import { shallowEqual } from 'react-redux';

import type { Size } from '@/app/kit/pictures/zoom';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { AssetPoint } from '@/KorvaneLib/Database/tables/assets/assetLookupQueries';
import type { AssetGroupPoint } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';

export type SitePoint = AssetPoint | AssetGroupPoint;

export const isAssetPoint = (point: SitePoint): point is AssetPoint => 'assetID' in point;

/** Small enough to be drawn between two frames. */
const GROUP = 50;

/**
 * The points in groups. What hasn't changed since the last read stays the same object, points and groups alike, so that
 * of thousands only the changed ones are drawn again.
 */
export function groupPoints(
  points: readonly SitePoint[],
  before: readonly (readonly SitePoint[])[],
): readonly (readonly SitePoint[])[] {
  return Array.from({ length: Math.ceil(points.length / GROUP) }, (_, place) => {
    const old = before[place] ?? [];
    const group = points
      .slice(place * GROUP, (place + 1) * GROUP)
      .map((point, index) => (old[index] && shallowEqual(point, old[index]) ? old[index] : point));
    return shallowEqual(group, old) ? old : group;
  });
}

/** A site image made as large as its area allows. */
export function fitImage(image: Size, area: Size): Size & { scale: number } {
  const scale = Math.min(area.width / image.width, area.height / image.height);
  return { width: image.width * scale, height: image.height * scale, scale };
}

/** From the upper left corner of the fitted image. Points are stored in pixels of the file, from its lower left. */
export function placeOf(
  point: Pick<SitePoint, 'xHealthCoordinate' | 'yHealthCoordinate'>,
  { height, scale }: ReturnType<typeof fitImage>,
): { left: number; top: number } | null {
  const [x, y] = [toNumber(point.xHealthCoordinate), toNumber(point.yHealthCoordinate ?? 0)];
  return x === null || y === null
    ? null
    : { left: Math.trunc(x * scale), top: height - Math.trunc(y * scale) };
}
