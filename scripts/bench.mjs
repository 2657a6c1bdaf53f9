import { installPackages } from './install.mjs';
import { run } from './run.mjs';

// One after the other, or they would slow each other. Words after the command choose files by name.
await installPackages();
const args = ['jest', '--config', 'bench/jest.config.js', '--runInBand'];
const { code } = await run('npx', [...args, ...process.argv.slice(2)], { show: true });
process.exitCode = code;
