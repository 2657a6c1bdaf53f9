/*
 * Plays a week for each seed and, where one breaks, throws what shorten makes of its course.
 */
import type { Area } from './areas';
import { drawCourse, play, shorten } from './course';

const { WEEK_SEED = '1', WEEKS = '4', WEEK_AREAS } = process.env;

/**
 * WEEK_SEED=7 and WEEKS=3 give the seeds 7, 8 and 9.
 */
const seeds = Array.from({ length: Number(WEEKS) }, (_, at) => Number(WEEK_SEED) + at);

test.each(seeds)(
  'week %i keeps what the app promises',
  async (seed) => {
    const course = drawCourse(seed, WEEK_AREAS?.split(',') as Area[] | undefined);
    const broken = await play(seed, course);
    if (broken) throw await shorten(seed, course, broken);
  },
  600_000,
);
