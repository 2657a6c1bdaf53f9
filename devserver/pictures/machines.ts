/*
 * Draws machines from flat shapes, with one function for each two-letter key, which a caller looks
 * up and hands a canvas and the main colour. Each function paints from back to front: later shapes
 * cover earlier ones, so the order of the calls is part of the picture. Coordinates are fixed
 * points, so moving one part means moving those that touch it.
 */
import type { Canvas, Colour, Point } from './Canvas';

const steel = '#90a4ae';
const dark = '#37474f';
const glass = '#b3e5fc';
const tyre = '#263238';

const wheel = (canvas: Canvas, x: number, y: number, radius: number) => {
  canvas.fill(tyre, radius, [x, y]);
  canvas.fill(steel, radius * 0.5, [x, y]);
};

/** Machines seen from the side. They stand on the ground, 200 points down, in a picture 320 wide. */
export const machines: Record<string, (canvas: Canvas, paint: Colour) => void> = {
  EX(canvas, paint) {
    canvas.fill(tyre, 17, [62, 183], [168, 183]);
    // Steps of 26.5 from 62 end exactly on 168, which gives five rollers, the outer ones at the
    // middles of the track's round ends.
    for (let x = 62; x <= 168; x += 26.5) canvas.fill(steel, 8, [x, 183]);
    canvas.box(dark, 95, 152, 40, 16);
    canvas.fill(paint, 5, [55, 150], [55, 118], [110, 112], [172, 112], [172, 150]);
    canvas.fill(paint, 4, [118, 112], [118, 72], [150, 72], [166, 112]);
    canvas.fill(glass, 1, [125, 106], [125, 79], [147, 79], [158, 106]);
    canvas.line(paint, 15, [168, 132], [208, 62], [262, 78]);
    canvas.line(steel, 5, [176, 128], [214, 84]);
    canvas.line(paint, 11, [256, 68], [272, 146]);
    canvas.fill(dark, 3, [262, 142], [284, 144], [280, 176], [250, 182], [244, 168]);
  },
  TR(canvas, paint) {
    canvas.box(dark, 34, 158, 250, 10);
    canvas.fill(steel, 32, [72, 122], [172, 122]);
    // With half its thickness of 2 beyond each end, a band reaches from 90 to 154, just the height
    // of the tank: 122 less and plus 32.
    for (const x of [80, 122, 164]) canvas.line('#78909c', 4, [x, 92], [x, 152]);
    canvas.box(dark, 108, 82, 28, 10, 3);
    canvas.fill(paint, 5, [216, 160], [216, 84], [252, 84], [268, 120], [286, 126], [286, 160]);
    canvas.fill(glass, 2, [226, 116], [226, 94], [248, 94], [259, 116]);
    canvas.box('#fff59d', 280, 138, 9, 9, 2);
    // Drawn last, so that the wheels lie over the frame; they reach down to 178 + 21 = 199.
    for (const x of [66, 110, 252]) wheel(canvas, x, 178, 21);
  },
  CP(canvas, paint) {
    canvas.box(dark, 36, 184, 248, 14, 2);
    canvas.box(paint, 112, 120, 84, 64, 6);
    // The same cylinder left and right of the block. The block spans 112 to 196 and the cylinders
    // end at 98 and begin at 212, so the steel pieces at 96 and 192, each 24 wide, bridge the
    // gaps. Both pipes rise and meet at 154.
    for (const x of [64, 226]) {
      canvas.box(steel, x === 64 ? 96 : 192, 140, 24, 22);
      canvas.box(paint, x - 14, 128, 48, 46, 8);
      for (let fin = 0; fin < 4; fin += 1) canvas.box(dark, x - 6 + fin * 10, 132, 3, 38);
      canvas.line(steel, 11, [x + 10, 126], [x + 10, 88], [154, 88]);
    }
    // Comes after the pipes and reaches down to 92, so it hides the upper half of their level run
    // at 88.
    canvas.fill(steel, 22, [122, 70], [188, 70]);
    canvas.fill(dark, 21, [154, 152]);
    canvas.fill(steel, 15, [154, 152]);
    canvas.fill(dark, 4, [154, 152]);
  },
  PU(canvas, paint) {
    canvas.box(dark, 50, 184, 220, 14, 2);
    canvas.box(paint, 60, 112, 106, 62, 12);
    for (let y = 122; y < 168; y += 11) canvas.box(dark, 76, y, 74, 4, 2);
    canvas.box(dark, 74, 174, 14, 12);
    canvas.box(dark, 138, 174, 14, 12);
    canvas.box(dark, 92, 98, 34, 16, 3);
    canvas.box(steel, 166, 136, 34, 14);
    canvas.box(paint, 204, 72, 28, 60);
    canvas.box(steel, 196, 64, 44, 11, 2);
    canvas.box(paint, 222, 130, 46, 28);
    canvas.box(steel, 264, 122, 11, 44, 2);
    // These discs share one middle and shrink from 41 to 7, so they must go from large to small.
    // The first also covers the end of the shaft and the joints of the boxes around it.
    canvas.fill(paint, 41, [218, 144]);
    canvas.fill(steel, 27, [218, 144]);
    canvas.fill(dark, 7, [218, 144]);
  },
  GN(canvas, paint) {
    canvas.line(dark, 8, [40, 176], [280, 176], [304, 190]);
    canvas.box(paint, 52, 82, 214, 92, 8);
    canvas.box(dark, 226, 56, 10, 28);
    canvas.line(dark, 10, [231, 56], [246, 50]);
    for (let y = 100; y < 156; y += 12) canvas.box(dark, 68, y, 62, 5, 2);
    canvas.box('#eceff1', 206, 100, 44, 32, 3);
    canvas.fill('#66bb6a', 5, [218, 116]);
    canvas.fill('#ef5350', 5, [236, 116]);
    // Six corners in order round the outline; `fill` joins the last to the first by itself.
    const bolt: Point[] = [[174, 96], [150, 132], [166, 132], [158, 160], [184, 122], [168, 122]]; // prettier-ignore
    canvas.fill('#fff176', 1, ...bolt);
    for (const x of [112, 206]) wheel(canvas, x, 182, 18);
  },
};
