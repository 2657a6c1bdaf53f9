/*
 * Runs the Jest tests of the week folder one after another, handing them the command's options as
 * environment variables, and exits with Jest's own code.
 */
import { parseArgs } from 'node:util';

import { installPackages } from './install.mjs';
import { run } from './run.mjs';

// npm run week -- --seed 7 --weeks 200 --only time,parts
const { values } = parseArgs({
  options: {
    seed: { type: 'string', default: '1' },
    weeks: { type: 'string', default: '10' },
    only: { type: 'string' },
  },
});
process.env.WEEK_SEED = values.seed;
process.env.WEEKS = values.weeks;
// Set only when given: `process.env` would turn undefined into the text "undefined".
if (values.only) process.env.WEEK_AREAS = values.only;

await installPackages();
const { code } = await run('npx', ['jest', '--config', 'week/jest.config.js', '-i'], { show: true });
process.exitCode = code;
