import { startTransition, useEffect, useState } from 'react';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { memoView } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { type fitImage, isAssetPoint, placeOf, type SitePoint } from './sitePoints';

/** By the whole zoom. Points grow with the image, but less than it. */
const ICON_SIZES = [30, 25, 20, 15];
const FIRST_ICON_SIZE = 25;
/** Groups that are drawn at a time. */
const STEP = 8;

interface PointStyle {
  image: ReturnType<typeof fitImage>;
  /** Null until the zoom has changed once. */
  wholeZoom: number | null;
  showsHealth: boolean;
  /** Always the same function. */
  onPress: (point: SitePoint) => void;
}

const Point = memoView(function Point({
  point,
  image,
  wholeZoom,
  showsHealth,
  onPress,
}: PointStyle & { point: SitePoint }) {
  const place = placeOf(point, image);
  if (!place) return null;
  const zoom = wholeZoom ?? 1;
  const iconSize = (wholeZoom && ICON_SIZES[wholeZoom - 1]) || FIRST_ICON_SIZE;
  // Drawn large and shrunk by the zoom, so that its room for a finger doesn't grow over its neighbours.
  const size = Math.max(TOUCH_SIZE, iconSize * zoom);
  const box = {
    left: place.left - size / 2,
    top: place.top - size / 2,
    width: size,
    height: size,
    transform: [{ scale: 1 / zoom }],
  };
  return (
    <Pressable
      {...testProps(`${isAssetPoint(point) ? point.unitID : point.description} Point`)}
      onPress={() => onPress(point)}
      style={[globalSS.positionAbs, box]}
    >
      <Icon
        name={Images.CIRCLE_SLICE_8}
        size={iconSize * zoom}
        color={(showsHealth && point.hexCode) || globalStyles.colorAction}
      />
    </Pressable>
  );
});

const PointGroup = memoView(({ points, ...style }: PointStyle & { points: readonly SitePoint[] }) =>
  points.map((point) => (
    <Point key={isAssetPoint(point) ? point.assetID : point.assetGroupID} point={point} {...style} />
  )),
);

/** The points over a site image, later ones on top. There may be thousands, so they are drawn step by step, and so is each zoom. */
export function PointLayer({
  groups,
  wholeZoom,
  ...style
}: PointStyle & { groups: readonly (readonly SitePoint[])[] }) {
  /** At which each group is drawn; none yet beyond the end. */
  const [zooms, setZooms] = useState<readonly (number | null | undefined)[]>([]);
  useEffect(() => {
    const next = groups.findIndex((_, place) => zooms[place] !== wholeZoom);
    if (next < 0) return;
    startTransition(() =>
      setZooms(groups.map((_, place) => (place < next + STEP ? wholeZoom : zooms[place]))),
    );
  }, [groups, wholeZoom, zooms]);
  return groups.map((points, place) => {
    const zoom = zooms[place];
    return zoom === undefined ? null : <PointGroup key={place} points={points} wholeZoom={zoom} {...style} />;
  });
}
