/*
 * Turns a picture's name into a drawing and the drawing into a PNG. The name is split into a kind
 * and a subject, a hash of the subject picks the colours, and the first drawing that fits is used:
 * portrait, signature, plan, machine, then a thing by its words, and a gear for the rest. Nothing
 * random enters, so a name gives the same picture each time.
 */
import { createHash } from 'node:crypto';

import { Canvas } from './Canvas';
import { machines } from './machines';
import { drawPlan } from './plans';
import { drawGear, drawInitials, sign, things } from './things';
import { write } from './write';

const paints = [
  '#f9a825',
  '#1e88e5',
  '#e53935',
  '#43a047',
  '#8e24aa',
  '#fb8c00',
  '#00897b',
  '#5c6bc0',
] as const;
const grounds = ['#e3f2fd', '#fff8e1', '#e8f5e9', '#fce4ec', '#ede7f6', '#e0f7fa'] as const;

function draw(name: string): Canvas {
  // What follows a comma only tells two files apart: a person always signs alike.
  const [, kind, subject = name] = /^(unit|map of|portrait of|signature of) ([^,]*)/.exec(name) ?? [];
  // The first byte picks the paint and the second the ground, by remainder: a first byte of 13
  // gives 13 % 8 = 5, the sixth paint. A name of no known kind is its own subject, comma and all.
  const numbers = createHash('md5').update(subject).digest();
  const paint = paints[numbers[0]! % paints.length]!;

  if (kind === 'portrait of') {
    const canvas = new Canvas(240, 240, paint);
    drawInitials(canvas, subject);
    return canvas;
  }
  if (kind === 'signature of') {
    const canvas = new Canvas(320, 240, '#ffffff');
    sign(canvas, numbers);
    return canvas;
  }
  // A place without a plan goes on to the drawings below.
  const plan = kind === 'map of' && drawPlan(subject);
  if (plan) return plan;

  const canvas = new Canvas(320, 240, grounds[numbers[1]! % grounds.length]!);
  const machine = kind === 'unit' && machines[subject.slice(0, 2)];
  if (machine) {
    canvas.box('#bcaaa4', 0, 196, 320, 44);
    machine(canvas, paint);
    write(canvas, '#4e342e', subject, [160, 219], 16);
  } else {
    // Tests the whole name, so words after a comma count here too.
    const [, drawThing = drawGear] = things.find(([word]) => word.test(name)) ?? [];
    drawThing(canvas, paint);
  }
  return canvas;
}

/** A PNG that shows what its name says, in colours of its own. */
export const makePicture = (name: string): Buffer => draw(name).png();
