import { spawn } from 'node:child_process';
import { exportWeb } from './exportWeb.mjs';
import { installPackages } from './install.mjs';
import { root } from './run.mjs';

try {
  await installPackages();
  await exportWeb();
} catch (error) {
  console.error(error.message);
  process.exit(1);
}

const server = spawn(process.execPath, ['--import', 'tsx', 'devserver/main.ts', ...process.argv.slice(2)], {
  cwd: root,
  stdio: 'inherit',
});
// The terminal sends Ctrl-C to both; the server ends first and says how it went.
process.on('SIGINT', () => {});
process.on('SIGTERM', () => server.kill('SIGTERM'));
server.on('exit', (code) => process.exit(code ?? 0));
