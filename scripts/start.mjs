/*
 * Installs the packages, then exports the web app or, with --dev, starts a bundler, and last loads
 * the dev server into this process.
 */
import { exportWeb } from './exportWeb.mjs';
import { installPackages } from './install.mjs';

try {
  await installPackages();
  if (process.argv.includes('--dev')) {
    const { startBundler } = await import('./bundler.mjs');
    process.env.BUNDLER = await startBundler();
  } else {
    await exportWeb();
  }
  // Imported only here, since tsx is itself one of the packages installed above.
  const { tsImport } = await import('tsx/esm/api');
  await tsImport('../devserver/main.ts', import.meta.url);
} catch (error) {
  console.error(error.message);
  process.exitCode = 1;
}
