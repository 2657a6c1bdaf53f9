import { crc32, deflateSync } from 'node:zlib';

export type Point = readonly [x: number, y: number];
export type Colour = string;

/** Pixels of a picture for each point in which it is drawn. */
export const SCALE = 2;

function chunk(type: string, data: Buffer): Buffer {
  const content = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const frame = Buffer.alloc(content.length + 8);
  frame.writeUInt32BE(data.length, 0);
  content.copy(frame, 4);
  frame.writeUInt32BE(crc32(content), content.length + 4);
  return frame;
}

const inkOf = (colour: Colour) => [1, 3, 5].map((start) => parseInt(colour.slice(start, start + 2), 16));

/** How far a place lies outside a polygon, below zero inside it. Two corners make a line, one a dot. */
function distance(x: number, y: number, corners: readonly Point[]): number {
  let nearest = Infinity;
  let isInside = false;
  let [fromX, fromY] = corners.at(-1)!;
  for (const [toX, toY] of corners) {
    const [sideX, sideY] = [toX - fromX, toY - fromY];
    const along = ((x - fromX) * sideX + (y - fromY) * sideY) / (sideX * sideX + sideY * sideY || 1);
    const part = Math.min(1, Math.max(0, along));
    nearest = Math.min(nearest, (x - fromX - part * sideX) ** 2 + (y - fromY - part * sideY) ** 2);
    if (fromY > y !== toY > y && x < fromX + ((y - fromY) * sideX) / sideY) isInside = !isInside;
    [fromX, fromY] = [toX, toY];
  }
  return isInside ? -Math.sqrt(nearest) : Math.sqrt(nearest);
}

/** A picture of flat shapes with smooth edges, drawn one over the other. */
export class Canvas {
  private readonly pixels: Uint8Array;

  constructor(
    readonly width: number,
    readonly height: number,
    ground: Colour,
  ) {
    this.pixels = new Uint8Array(width * height * SCALE * SCALE * 3);
    const ink = inkOf(ground);
    for (let at = 0; at < this.pixels.length; at += 3) this.pixels.set(ink, at);
  }

  /** A polygon that reaches `radius` beyond its corners, and so has round ones. With one corner it is a disc. */
  fill(colour: Colour, radius: number, ...corners: Point[]): void {
    const ink = inkOf(colour);
    const reach = (values: number[], end: number) => [
      Math.max(0, Math.floor((Math.min(...values) - radius) * SCALE)),
      Math.min(end * SCALE, Math.ceil((Math.max(...values) + radius) * SCALE)),
    ];
    const [left = 0, right = 0] = reach(
      corners.map(([x]) => x),
      this.width,
    );
    const [top = 0, bottom = 0] = reach(
      corners.map(([, y]) => y),
      this.height,
    );
    for (let y = top; y < bottom; y += 1) {
      for (let x = left; x < right; x += 1) {
        const outside = distance((x + 0.5) / SCALE, (y + 0.5) / SCALE, corners) - radius;
        const cover = Math.min(1, 0.5 - outside * SCALE);
        if (cover <= 0) continue;
        const at = (y * this.width * SCALE + x) * 3;
        for (let part = 0; part < 3; part += 1)
          this.pixels[at + part]! += (ink[part]! - this.pixels[at + part]!) * cover;
      }
    }
  }

  line(colour: Colour, thickness: number, ...points: Point[]): void {
    points.slice(1).forEach((point, index) => this.fill(colour, thickness / 2, points[index]!, point));
  }

  box(colour: Colour, left: number, top: number, width: number, height: number, radius = 0): void {
    const [right, bottom] = [left + width - radius, top + height - radius];
    const [x, y] = [left + radius, top + radius];
    this.fill(colour, radius, [x, y], [right, y], [right, bottom], [x, bottom]);
  }

  png(): Buffer {
    const [width, height] = [this.width * SCALE, this.height * SCALE];
    const header = Buffer.alloc(13);
    header.writeUInt32BE(width, 0);
    header.writeUInt32BE(height, 4);
    // Eight bits for each of red, green and blue.
    header.set([8, 2], 8);
    // Each row begins with the filter that it went through: none.
    const rows = Buffer.alloc((width * 3 + 1) * height);
    for (let y = 0; y < height; y += 1)
      rows.set(this.pixels.subarray(y * width * 3, (y + 1) * width * 3), y * (width * 3 + 1) + 1);
    return Buffer.concat([
      Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
      chunk('IHDR', header),
      chunk('IDAT', deflateSync(rows)),
      chunk('IEND', Buffer.alloc(0)),
    ]);
  }
}
