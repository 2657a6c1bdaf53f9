/*
 * Writes text as strokes on a canvas, without a font. Each sign is a string of digit pairs, and
 * `write` scales these to the height asked for and draws each stroke as a line. Signs that are not
 * in the table, such as a space, draw nothing but keep their place.
 */
import type { Canvas, Colour, Point } from './Canvas';

/** The strokes of each sign, as places on a grid: across from 0 to 4, down from 0 to 6. */
const signs: Record<string, string> = {
  A: '062046 1434',
  B: '00063645443303 0030414233',
  C: '4130100105163645',
  D: '00062644422000',
  E: '40000646 0333',
  F: '400006 0333',
  G: '41301001051636454323',
  H: '0006 4046 0343',
  I: '2026',
  J: '4045361605',
  K: '0006 4003 1246',
  L: '000646',
  M: '0600234046',
  N: '06004640',
  O: '103041453616050110',
  P: '06003041423303',
  Q: '103041453616050110 3446',
  R: '06003041423303 2346',
  S: '413010010213334445361605',
  T: '0040 2026',
  U: '000516364540',
  V: '002640',
  W: '0016223640',
  X: '0046 4006',
  Y: '002340 2326',
  Z: '00400646',
  0: '103041453616050110',
  1: '112026',
  2: '01103041420646',
  3: '0110304142334445361605 1333',
  4: '36300444',
  5: '400002324345361605',
  6: '413010010516364544331304',
  7: '004016',
  8: '103041423313020110 133344453616050413',
  9: '051636454130100102133342',
  '-': '1333',
};

/** Writes in capitals, without accents, around the middle of a line. */
export function write(canvas: Canvas, colour: Colour, text: string, middle: Point, height: number): void {
  const unit = height / 6;
  // Splits accents from their letters and drops them, so that "é" finds the strokes of E.
  const letters = [...text.normalize('NFD').replace(/\p{M}/gu, '').toUpperCase()];
  // A sign is 4 units wide with a gap of 2 after it, except the last. "SHOP" at height 9 has units
  // of 1.5 and takes 22 of them, 33 points, so it starts 16.5 left of the middle.
  const left = middle[0] - (letters.length * 6 - 2) * (unit / 2);
  letters.forEach((letter, index) => {
    for (const stroke of (signs[letter] ?? '').split(' ')) {
      // In "1434" the pairs are 1, 4 and 3, 4: across first, then down, with 3 down being the
      // middle of the line.
      const points = [...stroke.matchAll(/(\d)(\d)/g)].map(([, across, down]): Point => [
        left + (index * 6 + Number(across)) * unit,
        middle[1] + (Number(down) - 3) * unit,
      ]);
      canvas.line(colour, unit * 0.9, ...points);
    }
  });
}
