export interface Point {
  x: number;
  y: number;
}

/** The way of a finger from touching the pad until leaving it. */
export type Stroke = readonly Point[];

export interface PadSize {
  width: number;
  height: number;
}

const place = ({ x, y }: Point) => `${x.toFixed(1)} ${y.toFixed(1)}`;

/** A curve through the middles between the points, which rounds the corners of a quick hand. A tap gives a dot. */
export function pathOf(stroke: Stroke): string {
  const [first, last] = [stroke[0], stroke.at(-1)];
  if (!first || !last) return '';
  const curves = stroke.slice(1).map((next, index) => {
    const point = stroke[index] ?? next;
    return `Q${place(point)} ${place({ x: (point.x + next.x) / 2, y: (point.y + next.y) / 2 })}`;
  });
  return `M${place(first)}${curves.join('')}L${place(last)}h0.1`;
}

/** The drawing on a pad of another size, as after a turn of the phone: made smaller where it would be cut off. */
export function fittedStrokes(strokes: readonly Stroke[], { width, height }: PadSize): readonly Stroke[] {
  const excess = strokes.flat().reduce((most, { x, y }) => Math.max(most, x / width, y / height), 1);
  // A pad that is hidden for a moment has no size.
  if (excess === 1 || !Number.isFinite(excess)) return strokes;
  return strokes.map((stroke) => stroke.map(({ x, y }) => ({ x: x / excess, y: y / excess })));
}
