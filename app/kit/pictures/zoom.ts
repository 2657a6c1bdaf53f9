export interface Size {
  width: number;
  height: number;
}

/** How far the content is enlarged and moved from the middle of its area. */
export type Placement = { zoom: number; x: number; y: number };

/** As large as the area allows, never enlarged. */
export function fittedSize(picture: Size, area: Size): Size {
  if (!picture.width || !picture.height) return { width: 0, height: 0 };
  const scale = Math.min(1, area.width / picture.width, area.height / picture.height);
  return { width: picture.width * scale, height: picture.height * scale };
}

/** Keeps the content's edges outside the area; what fits into it stays in the middle. */
export function held({ zoom, x, y }: Placement, content: Size, area: Size, maximumZoom: number): Placement {
  'worklet';
  const allowed = Math.min(Math.max(zoom, 1), maximumZoom);
  const within = (offset: number, size: number, room: number) => {
    const limit = Math.max(0, (size * allowed - room) / 2);
    return Math.min(Math.max(offset, -limit), limit);
  };
  return {
    zoom: allowed,
    x: within(x, content.width, area.width),
    y: within(y, content.height, area.height),
  };
}

/** Enlarged so that the point under the fingers, counted from the middle of the area, stays there. */
export function zoomedAt(from: Placement, zoom: number, x: number, y: number): Placement {
  'worklet';
  const growth = zoom / from.zoom;
  return { zoom, x: x - (x - from.x) * growth, y: y - (y - from.y) * growth };
}
