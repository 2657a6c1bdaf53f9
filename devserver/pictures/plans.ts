/*
 * Draws sites as seen from above, from a table that gives each named site its roads, buildings,
 * tanks and trees as coordinates. A name is looked up, and what is found is painted in layers on a
 * new canvas: roads, trees, tanks, and buildings last, so that a building covers what reaches
 * under it. A name that is not in the table, which must match to the letter, gives undefined and
 * leaves the caller to draw something else.
 */
import { Canvas, type Colour, type Point } from './Canvas';
import { write } from './write';

interface Plan {
  /**
   * Corners of each road in order. Ends at -10, 250 or 330 lie outside the picture, so the road
   * runs off its edge and its round end stays hidden.
   */
  roads: readonly (readonly Point[])[];
  /** Left, top, width, height, and what is written on the roof. */
  buildings: readonly (readonly [number, number, number, number, string?])[];
  /** Round from above. */
  tanks?: readonly Point[];
  trees?: readonly Point[];
  ground?: Colour;
}

/** Seen from above, 320 wide and 240 high. The sample's groups and machines have their places on them. */
const plans: Record<string, Plan> = {
  'Alder Ridge site': {
    roads: [
      [[-10, 206], [330, 206]], // prettier-ignore
      [[136, 206], [136, 30], [330, 30]], // prettier-ignore
    ],
    buildings: [
      [24, 134, 92, 54, 'SHOP'],
      [24, 56, 66, 42, 'OFFICE'],
      [162, 62, 130, 118, 'YARD'],
    ],
    trees: [[20, 30], [46, 24], [96, 34], [104, 92], [304, 76], [306, 110], [302, 160], [96, 60]], // prettier-ignore
  },
  Shop: {
    ground: '#eceff1',
    roads: [[[160, 250], [160, 120]]], // prettier-ignore
    buildings: [
      [20, 20, 88, 92, 'BAY 1'],
      [116, 20, 88, 92, 'BAY 2'],
      [212, 20, 88, 92, 'BAY 3'],
      [20, 152, 100, 68, 'PARTS'],
      [200, 152, 100, 68, 'TOOLS'],
    ],
  },
  Yard: {
    roads: [
      [[-10, 120], [330, 120]], // prettier-ignore
      [[160, 120], [160, 250]], // prettier-ignore
    ],
    buildings: [
      [84, 48, 152, 48, 'DRIVERS ROW'],
      [24, 154, 100, 60, 'WASH'],
      [196, 154, 100, 60, 'FUEL'],
    ],
    trees: [[26, 30], [50, 50], [24, 76], [286, 34], [264, 66], [296, 84]], // prettier-ignore
  },
  'Station 7': {
    roads: [[[40, 250], [40, 130], [330, 130]]], // prettier-ignore
    buildings: [
      [80, 28, 124, 72, 'COMPRESSORS'],
      [84, 160, 80, 52, 'POWER'],
    ],
    tanks: [[244, 56], [244, 184], [292, 184], [292, 56]], // prettier-ignore
    trees: [[24, 30], [44, 58], [20, 88]], // prettier-ignore
  },
};

export function drawPlan(name: string): Canvas | undefined {
  const plan = plans[name];
  if (!plan) return undefined;
  const canvas = new Canvas(320, 240, plan.ground ?? '#dcedc8');
  // All roads get their grey before any gets its white middle line. In one loop, the grey of a
  // later road would cut through the line of an earlier one where they meet, as at 136, 206 in the
  // first plan.
  for (const road of plan.roads) canvas.line('#b0bec5', 26, ...road);
  for (const road of plan.roads) canvas.line('#ffffff', 1.5, ...road);
  for (const tree of plan.trees ?? []) {
    canvas.fill('#81c784', 10, tree);
    canvas.fill('#66bb6a', 5, tree);
  }
  for (const tank of plan.tanks ?? []) {
    // The smaller disc on top leaves a rim 3 points wide.
    canvas.fill('#78909c', 21, tank);
    canvas.fill('#cfd8dc', 18, tank);
  }
  // The name sits near the upper edge to leave the middle free. A building at 134 with a height of
  // 54 has its letters from 142.5 to 151.5, while its middle is at 161.
  for (const [left, top, width, height, label] of plan.buildings) {
    // Two points larger on each side than the roof, which leaves a wall showing around it.
    canvas.box('#a1887f', left - 2, top - 2, width + 4, height + 4, 2);
    canvas.box('#fff3e0', left, top, width, height, 1);
    // The middle is where a group has its pin.
    if (label) write(canvas, '#6d4c41', label, [left + width / 2, top + 13], 9);
  }
  return canvas;
}
