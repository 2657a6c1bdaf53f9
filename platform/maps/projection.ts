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
/** What a pin takes around its place, on which it stands, and above it a line of text where there is no imagery. */
const PIN = { top: 68, right: 24, bottom: 16, left: 24 };
/** The share of a view that its padding may take: the phone's map ends the app when nothing is left. */
const MOST_PADDING = 0.75;

/** Inside of this, the places of markers are fitted into a view: beside what the screen lays over it, and with their pins. */
export function markerPadding({ width, height }: Size, covered: EdgePadding = NO_PADDING): EdgePadding {
  const pair = (near: number, far: number, room: number) => {
    const share = Math.min(1, (room * MOST_PADDING) / (near + far));
    return [Math.round(near * share), Math.round(far * share)] as const;
  };
  const [top, bottom] = pair(covered.top + PIN.top, covered.bottom + PIN.bottom, height);
  const [left, right] = pair(covered.left + PIN.left, covered.right + PIN.right, width);
  return { top, right, bottom, left };
}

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

/** The region that shows the markers at all places beside what is covered. */
export function regionAround(places: readonly Coordinate[], size: Size, covered?: EdgePadding): Region {
  const span = (values: number[]) => {
    const [least, most] = [Math.min(...values), Math.max(...values)];
    return { middle: (least + most) / 2, extent: Math.max(most - least, 0.002) };
  };
  const up = span(places.map(({ latitude }) => latitude));
  const along = span(places.map(({ longitude }) => longitude));
  const { top, right, bottom, left } = markerPadding(size, covered);
  const region = {
    latitude: up.middle,
    longitude: along.middle,
    latitudeDelta: (up.extent * size.height) / (size.height - top - bottom),
    longitudeDelta: (along.extent * size.width) / (size.width - left - right),
  };
  const middle = { x: (size.width + right - left) / 2, y: (size.height + bottom - top) / 2 };
  return { ...region, ...projection(region, size).placeOf(middle) };
}
