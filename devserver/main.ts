/*
 * Starts the server from the command line, then prints its address and one sign-in line for each
 * account.
 */
import { startServer } from './startServer';

/** `npx tsx devserver/main.ts [--scale] [--other-letters]`; PORT names the port, BUNDLER the address of a running bundler. */
async function main(): Promise<void> {
  const scale = process.argv.includes('--scale');
  const usesOtherLetters = process.argv.includes('--other-letters');
  // A missing or unreadable PORT, and 0 too, gives 4010.
  const port = Number(process.env.PORT) || 4010;
  const server = await startServer({ port, scale, usesOtherLetters, bundler: process.env.BUNDLER });
  const signIns = server.accounts.all.map(
    ({ userName, password, note }) => `  ${userName}  ${password}  ${note}`,
  );
  console.log([`RNKorvane: ${server.address}`, 'Sign in with:', ...signIns].join('\n'));
}

main().catch((error: NodeJS.ErrnoException) => {
  const inUse = error.code === 'EADDRINUSE';
  console.error(inUse ? 'The port is in use. Choose another one: PORT=4020 npm start' : error);
  // Setting the code instead of exiting at once lets the message above be written out first.
  process.exitCode = 1;
});
