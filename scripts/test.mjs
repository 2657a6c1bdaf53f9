/*
 * Runs the static checks and then three Jest suites, and sums them up in `passed` and `failed`,
 * from which the last line and the exit code come. The checks run side by side, because each one's
 * output is held back and printed in one piece. The suites write straight to the terminal, so they
 * run one after the other.
 */
import { mkdtempSync, existsSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { installPackages } from './install.mjs';
import { run } from './run.mjs';

let passed = 0;
let failed = 0;

/** A check counts like a test, so that the last line tells the whole result. */
async function check(title, command, args) {
  const { code, output } = await run(command, args);
  console.log(`${code === 0 ? 'ok    ' : 'FAILED'} ${title}`);
  if (code !== 0) console.log(output);
  if (code === 0) passed += 1;
  else failed += 1;
}

async function tests(title, config) {
  console.log(`\n${title}`);
  // Jest's output goes to the terminal, so its counts come back through a file, in a new folder
  // for each run.
  const folder = mkdtempSync(join(tmpdir(), 'korvane-test-'));
  const file = join(folder, 'result.json');
  const args = ['jest', '--config', config, '--passWithNoTests', '--json', '--outputFile', file];
  const { code } = await run('npx', args, { show: true });
  // Without a file the counts are zero, and the exit code alone tells of the failure.
  const result = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : null;
  rmSync(folder, { recursive: true });
  passed += result?.numPassedTests ?? 0;
  // A suite that breaks while loading has no failed tests, so it is counted by itself.
  const failures = (result?.numFailedTests ?? 0) + (result?.numRuntimeErrorTestSuites ?? 0);
  // A run that broke down without naming a test has failed all the same.
  failed += code !== 0 && failures === 0 ? 1 : failures;
}

try {
  await installPackages();
  await Promise.all([
    check('types', 'npx', ['tsc', '--noEmit']),
    check('lint', 'npx', ['eslint', '.', '--max-warnings', '0']),
    check('unused code', 'npx', ['knip', '--no-progress']),
    check('format', 'npx', ['prettier', '--check', '--log-level', 'warn', '.']),
  ]);
  await tests('Unit tests', 'jest.config.js');
  await tests('Weeks at random', 'week/jest.config.js');
  await tests('Browser tests', 'e2e/jest.config.js');
} catch (error) {
  console.error(error.message);
  failed += 1;
}
console.log(`\n${passed} passed, ${failed} failed`);
process.exitCode = failed === 0 ? 0 : 1;
