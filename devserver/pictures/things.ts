/*
 * Draws parts, tools and scenes that a picture's name mentions, and also signatures, initials and
 * a gear for names that match nothing. The table pairs a pattern with a drawing, and a caller
 * takes the first pattern that fits, so the order of the entries decides for names with several of
 * the words. Drawings paint from back to front on the canvas they are given, with fixed
 * coordinates meant for 320 by 240 points. Most round shapes are built from `ring`, whose points
 * start at the top and go clockwise.
 */
import type { Canvas, Colour, Point } from './Canvas';
import { machines } from './machines';
import { write } from './write';

const steel = '#90a4ae';
const dark = '#37474f';
const light = '#eceff1';
const soil = '#bcaaa4';

/** Places around a middle, as on a clock; `tall` presses the ring flat or draws it out. */
const ring = (x: number, y: number, radius: number, count: number, tall = 1): Point[] =>
  Array.from({ length: count }, (_, index) => {
    // Taking off a quarter turn puts the first point at the top, and as y grows downwards the rest
    // follow clockwise: of 12 points, number 3 is at the right and number 6 at the bottom.
    const angle = (index / count) * 2 * Math.PI - Math.PI / 2;
    return [x + radius * Math.cos(angle), y + radius * Math.sin(angle) * tall];
  });

/**
 * A line does not return to its start by itself, so the first point is repeated. There must be at
 * least one point.
 */
const closed = (points: Point[]): Point[] => [...points, points[0]!];

function drawGauge(canvas: Canvas): void {
  canvas.box(steel, 144, 180, 32, 46, 3);
  canvas.fill(dark, 84, [160, 112]);
  canvas.fill('#fafafa', 73, [160, 112]);
  ring(160, 112, 62, 12).forEach((mark, index) => {
    // The bottom mark is left out, and marks 3 to 5, from the right downwards, are red.
    if (index !== 6) canvas.fill(index > 2 && index < 6 ? '#e53935' : dark, 4, mark);
  });
  // The needle starts a little beyond the middle and passes through it; the hub drawn next covers
  // the place where it turns.
  canvas.line('#e53935', 5, [148, 126], [196, 72]);
  canvas.fill(dark, 9, [160, 112]);
}

/** Parts and tools, by the first of these words in a picture's name. */
export const things: readonly (readonly [RegExp, (canvas: Canvas, paint: Colour) => void])[] = [
  [
    /bearing|bushing|BRG|ORG/,
    (canvas) => {
      canvas.fill(steel, 88, [160, 120]);
      canvas.fill(dark, 72, [160, 120]);
      // Balls of 13 on a ring of 57 lie between 44 and 70, inside the dark gap from 42 to 72.
      for (const ball of ring(160, 120, 57, 9)) canvas.fill(light, 13, ball);
      canvas.fill(steel, 42, [160, 120]);
      canvas.fill(light, 27, [160, 120]);
    },
  ],
  [
    /filter|FLT/i,
    (canvas, paint) => {
      // The pattern ignores case and stands before the one for OIL, so "OIL FILTER" gets this
      // drawing.
      canvas.box(light, 92, 56, 136, 128);
      for (let x = 98; x < 226; x += 12) canvas.box('#cfd8dc', x, 56, 5, 128);
      canvas.box(paint, 82, 40, 156, 24, 8);
      canvas.box(paint, 82, 176, 156, 24, 8);
    },
  ],
  [
    /belt|BLT/,
    (canvas) => {
      for (const [x, radius] of [
        [104, 42],
        [230, 26],
      ] as const) {
        canvas.fill(steel, radius, [x, 120]);
        canvas.fill(dark, radius / 4, [x, 120]);
      }
      // The left ring gives its points from the bottom round to the top, the right one from the
      // top round to the bottom, so together they run once around both wheels. Closing the line
      // adds the straight stretch below. Both rings are 4 wider than their wheels.
      const around = [...ring(104, 120, 46, 48).slice(24), ...ring(230, 120, 30, 48).slice(0, 25)];
      canvas.line('#212121', 12, ...closed(around));
    },
  ],
  [
    /hose/,
    (canvas) => {
      // One full wave in 40 steps of 5, from 60 to 260. It starts and ends at the height of 120,
      // where the two fittings cover its ends.
      const bends = Array.from({ length: 41 }, (_, step): Point => [
        60 + step * 5,
        120 + 52 * Math.sin((step / 40) * 2 * Math.PI),
      ]);
      canvas.line('#212121', 26, ...bends);
      canvas.line('#546e7a', 5, ...bends);
      canvas.box(steel, 34, 102, 34, 36, 4);
      canvas.box(steel, 252, 102, 34, 36, 4);
    },
  ],
  [
    /CLP/,
    (canvas) => {
      canvas.line(steel, 20, ...closed(ring(160, 132, 66, 60)));
      // The slots start lower the farther they are from 160, to follow the curve of the band: at
      // 72.4 for the first and at 62.8 beside the middle.
      for (let x = 108; x < 216; x += 12) canvas.line(dark, 3, [x, 62 + Math.abs(x - 160) / 5], [x + 3, 76]);
      canvas.box(dark, 128, 40, 64, 34, 5);
      canvas.box(light, 192, 48, 30, 18, 3);
    },
  ],
  [
    /GR-|OIL/,
    (canvas, paint) => {
      canvas.box(steel, 112, 34, 96, 20, 6);
      canvas.box(paint, 104, 50, 112, 158, 10);
      canvas.box(light, 104, 92, 112, 66);
      // The disc and the pointed shape above it, in the same paint, merge into a drop.
      canvas.fill(paint, 14, [160, 132]);
      canvas.fill(paint, 1, [149, 124], [160, 100], [171, 124]);
    },
  ],
  [/gauge|GAU/, drawGauge],
  [
    /hour meter/,
    (canvas) => {
      canvas.box(dark, 50, 62, 220, 116, 14);
      canvas.box('#212121', 68, 92, 184, 56, 4);
      write(canvas, '#fafafa', '04217', [160, 120], 34);
      write(canvas, steel, 'HOURS', [160, 164], 10);
      write(canvas, steel, 'HX 320', [160, 77], 10);
    },
  ],
  [
    /job site/,
    (canvas) => {
      canvas.box(soil, 0, 176, canvas.width, 64);
      for (const x of [36, 108]) {
        canvas.fill(steel, 4, [x, 76], [x + 30, 62], [x + 60, 76], [x + 60, 180], [x, 180]);
        canvas.line(light, 3, [x + 12, 84], [x + 12, 178]);
      }
      canvas.line(dark, 9, [168, 164], [232, 164]);
      canvas.box('#ffe0b2', 206, 112, 84, 70);
      canvas.fill('#e53935', 3, [198, 112], [248, 82], [298, 112]);
      canvas.box(dark, 236, 138, 24, 44);
      for (let x = 8; x < canvas.width; x += 38) canvas.line('#6d4c41', 5, [x, 196], [x, 226]);
      canvas.line('#6d4c41', 4, [0, 206], [canvas.width, 206]);
    },
  ],
  [
    /^tag position/,
    (canvas, paint) => {
      canvas.box(soil, 0, 196, canvas.width, 44);
      // The tag below is placed for this machine: it lies on the housing, which spans 60 to 166
      // across and 112 to 174 down. Moving that box, or dropping the key `PU`, would break this
      // drawing.
      machines.PU!(canvas, paint);
      canvas.box('#fdd835', 94, 126, 38, 26, 3);
      canvas.line('#e53935', 7, [44, 44], [100, 112]);
      canvas.fill('#e53935', 2, [110, 122], [88, 116], [106, 100]);
    },
  ],
  [
    /door/,
    (canvas, paint) => {
      canvas.fill(paint, 8, [92, 212], [92, 96], [136, 34], [232, 34], [232, 212]);
      canvas.fill('#b3e5fc', 3, [108, 100], [142, 48], [218, 48], [218, 100]);
      canvas.box(dark, 196, 120, 26, 9, 4);
      canvas.line('#424242', 4, [118, 150], [140, 166], [134, 178], [168, 190]);
      // The same scratch in a pale colour, shifted about three points right and up, so that it
      // looks like an edge catching light.
      canvas.line('#fafafa', 2, [121, 147], [143, 163], [138, 175], [170, 186]);
    },
  ],
  [
    /Procedures|receipt/,
    (canvas, paint) => {
      canvas.box(paint, 88, 30, 144, 186, 10);
      canvas.box('#fafafa', 102, 50, 116, 152, 3);
      canvas.box(steel, 130, 20, 60, 26, 6);
      // Four rows, at 78, 112, 146 and 180, each with a tick and a line of text.
      for (let y = 78; y < 190; y += 34) {
        canvas.line('#43a047', 6, [114, y], [121, y + 8], [134, y - 8]);
        canvas.line(steel, 6, [148, y], [204, y]);
      }
    },
  ],
];

/** For all that has no drawing of its own. */
export function drawGear(canvas: Canvas, paint: Colour): void {
  // The teeth are the ends of thick spokes: they reach 70 + 15 = 85 from the middle, while the
  // disc drawn over them ends at 62.
  for (const tooth of ring(160, 120, 70, 8)) canvas.line(paint, 30, [160, 120], tooth);
  canvas.fill(paint, 62, [160, 120]);
  canvas.fill(light, 28, [160, 120]);
}

/** One person's hand: always the same for the same name. */
export function sign(canvas: Canvas, numbers: Uint8Array): void {
  // Three bytes shape the hand, and a missing one counts as 0. Bytes 23, 40 and 6 give loops 15
  // wide, a base height of 28 and 7 turns.
  const [wide = 0, tall = 0, quick = 0] = numbers;
  const points = Array.from({ length: 150 }, (_, step): Point => {
    const time = step / 149;
    const loops = time * (5 + (quick % 4)) * 2 * Math.PI;
    // The factor falls from 1.7 to 0.7, so the writing gets smaller towards its end, and the sine
    // makes the height waver on the way.
    const height = (16 + (tall % 14)) * (1.7 - time) * (1 + 0.5 * Math.sin(time * (9 + (wide % 9))));
    return [44 + time * 210 + (12 + (wide % 10)) * Math.cos(loops), 118 + height * Math.sin(loops)];
  });
  canvas.line('#1a237e', 3.5, ...points);
  canvas.line('#1a237e', 3, [70, 176], [180, 168], [276, 160]);
}

export function drawInitials(canvas: Canvas, name: string): void {
  // "Nell Okafor" gives "NO". Two spaces in a row make an empty part, which has no first letter
  // and adds nothing when joined.
  const initials = name.split(' ').map((part) => part[0]);
  write(canvas, '#ffffff', initials.join(''), [canvas.width / 2, canvas.height / 2], 84);
}
