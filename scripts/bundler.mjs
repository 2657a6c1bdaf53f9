import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { root } from './run.mjs';

const freePort = () =>
  new Promise((resolve) => {
    const probe = createServer().listen(0, '127.0.0.1', () => {
      const { port } = probe.address();
      probe.close(() => resolve(port));
    });
  });

/** Starts Expo's bundler, which watches the sources, and answers its address. It ends with this process. */
export async function startBundler() {
  const port = await freePort();
  // Under CI the bundler doesn't watch.
  const { CI: _ci, ...env } = process.env;
  const bundler = spawn(
    process.execPath,
    ['node_modules/expo/bin/cli', 'start', '--localhost', '--port', port],
    {
      cwd: root,
      env,
      stdio: ['ignore', 'pipe', 'pipe'],
    },
  );
  process.on('exit', () => bundler.kill());
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());

  // Until it runs it only greets; afterwards it tells what it builds and what is wrong with it.
  let greeting = '';
  let running = false;
  const tell = (text) => (running ? process.stdout.write(text) : (greeting += text));
  bundler.stdout.on('data', tell);
  bundler.stderr.on('data', tell);

  const address = `http://localhost:${port}`;
  while (!running) {
    if (bundler.exitCode !== null) throw new Error(`The bundler did not start.\n${greeting}`);
    await new Promise((resolve) => setTimeout(resolve, 200));
    running = await fetch(`${address}/status`).then(
      (answer) => answer.ok,
      () => false,
    );
  }
  return address;
}
