import { spawn } from 'node:child_process';
import { installPackages } from './install.mjs';
import { root } from './run.mjs';

/** Each measurement prints its own line, as a ratio. One after the other, so that none takes time from another. */
function measure() {
  return new Promise((resolve) => {
    const args = ['jest', '--config', 'bench/jest.config.js', '--runInBand', ...process.argv.slice(2)];
    const jest = spawn('npx', args, {
      cwd: root,
      stdio: ['ignore', 'inherit', 'pipe'],
      shell: process.platform === 'win32',
    });
    let report = '';
    jest.stderr.on('data', (text) => (report += text));
    jest.on('close', (code) => resolve({ code: code ?? 1, report }));
  });
}

try {
  await installPackages();
  const { code, report } = await measure();
  if (code !== 0) console.error(report);
  process.exitCode = code;
} catch (error) {
  console.error(error.message);
  process.exitCode = 1;
}
