/** The list with one item in another place. */
export function moved<Item>(items: readonly Item[], from: number, to: number): Item[] {
  const others = items.filter((_, index) => index !== from);
  return [...others.slice(0, to), ...items.slice(from, from + 1), ...others.slice(to)];
}

/** The place of an item that was dragged so far from its own, past rows of these heights. */
export function placeAfterDrag(heights: readonly number[], from: number, distance: number): number {
  const step = distance < 0 ? -1 : 1;
  let place = from;
  let left = Math.abs(distance);
  for (let next = from + step; heights[next] !== undefined && left > heights[next]! / 2; next += step) {
    left -= heights[next]!;
    place = next;
  }
  return place;
}
