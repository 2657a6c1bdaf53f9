import { areas, type Area } from './areas';
import { Dice } from './Dice';
import { people } from './people';
import { BrokenRule, OFFICE, Week, type Step } from './Week';

const DAYS = 5;
const STEPS = 14;
/** Milliseconds in which a broken week is made short enough to be followed. */
const PATIENCE = 90_000;

/** The steps of a week, as they follow from its seed. */
export function drawCourse(seed: number, about: readonly Area[] = areas): Step[] {
  const dice = new Dice(seed);
  const names = Object.keys(people);
  const steps: Step[] = [];
  while (steps.length < DAYS * STEPS) {
    const day = Math.floor(steps.length / STEPS);
    const lasts = dice.oneIn(2) ? 0 : dice.below(5);
    const before = steps.at(-1);
    if (before && before.who !== OFFICE && before.area !== 'troubles' && dice.oneIn(3)) {
      // Somebody else opens the same thing at the same time: with the same seed he picks alike.
      const who = names.find((name) => name !== before.who)!;
      steps.push({ ...before, day, who, lasts });
      continue;
    }
    const who = dice.oneIn(4) ? OFFICE : dice.pick(names)!;
    const area = who !== OFFICE && dice.oneIn(3) ? 'troubles' : dice.pick(about)!;
    steps.push({ day, who, area, seed: dice.below(1e9), lasts });
  }
  return steps;
}

/** The rule that the course breaks, or null. */
export async function play(seed: number, course: readonly Step[]): Promise<BrokenRule | null> {
  const week = new Week(seed);
  try {
    await week.play(course);
    return null;
  } catch (failure) {
    if (failure instanceof BrokenRule) return failure;
    throw failure;
  } finally {
    await week.close();
  }
}

/** Leaves out what isn't needed to break the same rule: whole days first, single steps at last. */
export async function shorten(
  seed: number,
  course: readonly Step[],
  broken: BrokenRule,
): Promise<BrokenRule> {
  const end = Date.now() + PATIENCE;
  let steps = course;
  let shortest = broken;
  for (let size = STEPS; size > 0; size = Math.floor(size / 2)) {
    for (let from = steps.length - size; from > -size; from -= size) {
      if (Date.now() > end) return shortest;
      const fewer = steps.filter((_, at) => at < from || at >= from + size);
      const failure = await play(seed, fewer);
      if (failure?.rule !== broken.rule) continue;
      steps = fewer;
      shortest = failure;
    }
  }
  return shortest;
}
