import type { Coordinate, EdgePadding, Region } from './types';

export interface Size {
  width: number;
  height: number;
}

export interface Point {
  x: number;
  y: number;
}

const NO_PADDING = { top: 0, right: 0, bottom: 0, left: 0 };

/** Degrees of longitude are shorter away from the equator. */
const narrowing = (latitude: number) => Math.max(Math.cos((latitude * Math.PI) / 180), 0.01);

/** Lays a region flat into the middle of a view, which is true enough for a site or a town. */
export function projection(region: Region, { width, height }: Size) {
  const across = narrowing(region.latitude);
  const scale = Math.min(height / region.latitudeDelta, width / (region.longitudeDelta * across));
  return {
    pointOf: ({ latitude, longitude }: Coordinate): Point => ({
      x: width / 2 + (longitude - region.longitude) * across * scale,
      y: height / 2 - (latitude - region.latitude) * scale,
    }),
    placeOf: ({ x, y }: Point): Coordinate => ({
      latitude: region.latitude - (y - height / 2) / scale,
      longitude: region.longitude + (x - width / 2) / (across * scale),
    }),
  };
}

/** The region that shows all places inside the padding, with room for the markers on them. */
export function regionAround(
  places: readonly Coordinate[],
  size: Size,
  padding: EdgePadding = NO_PADDING,
): Region {
  const span = (values: number[]) => {
    const [least, most] = [Math.min(...values), Math.max(...values)];
    return { middle: (least + most) / 2, extent: Math.max(most - least, 0.002) * 1.4 };
  };
  const up = span(places.map(({ latitude }) => latitude));
  const along = span(places.map(({ longitude }) => longitude));
  const { top, right, bottom, left } = padding;
  const region = {
    latitude: up.middle,
    longitude: along.middle,
    latitudeDelta: (up.extent * size.height) / Math.max(size.height - top - bottom, 1),
    longitudeDelta: (along.extent * size.width) / Math.max(size.width - left - right, 1),
  };
  const middle = { x: (size.width + right - left) / 2, y: (size.height + bottom - top) / 2 };
  return { ...region, ...projection(region, size).placeOf(middle) };
}
