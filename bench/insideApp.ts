import type { SQLiteDatabase } from 'expo-sqlite';

import { App } from '@/e2e/appTest';
import { hasAllData, signIn } from '@/e2e/signIn';
import type { DatabaseService } from '@/platform/database';

declare global {
  interface Window {
    /** What a module of the app that has run exports under this name. */
    benchExport: <Value>(name: string) => Value;
    /** The engine's own connection to the open user database, for a bare side. */
    benchEngine: () => Promise<SQLiteDatabase>;
    /** Each does its work and gives its milliseconds. */
    benchSides: Record<Side, () => Promise<number>>;
  }
}

type Side = 'ours' | 'bare';

/** Milliseconds in which the listeners of one side's work come to rest. */
const REST = 400;

/** The bundle defines each module through `__d`; the fifth parameter of its function is the module. */
export function watchModules(): void {
  type Module = { exports?: Record<string, never> };
  type Define = (factory: (...parameters: Module[]) => void, ...rest: unknown[]) => void;
  const modules: Module[] = [];
  let define: Define;
  const watching: Define = (factory, ...rest) =>
    define(
      (...parameters) => {
        modules.push(parameters[4]!);
        factory(...parameters);
      },
      ...rest,
    );
  Object.defineProperty(window, '__d', { get: () => watching, set: (own: Define) => (define = own) });
  window.benchExport = (name) =>
    modules.find(({ exports }) => exports && Object.hasOwn(exports, name))!.exports![name]!;

  // A connection shows itself when it compiles a statement.
  window.benchEngine = async () => {
    const { prototype } = window.benchExport<typeof SQLiteDatabase>('SQLiteDatabase');
    const { prepareAsync } = prototype;
    const query = `SELECT ${Math.random()}`;
    const found = new Promise<SQLiteDatabase>((resolve) => {
      prototype.prepareAsync = function (source) {
        if (source === query) resolve(this);
        return prepareAsync.call(this, source);
      };
    });
    await window.benchExport<DatabaseService>('databaseService').getEntityByQuery({ tableName: '', query });
    prototype.prepareAsync = prepareAsync;
    return found;
  };
}

/**
 * The app with its data, for measuring its own functions on the engine as a device has it: with real commits, and
 * with a way there and back for every call. It is offline, so that no transfer takes the engine's time.
 */
export async function openInside(userName: string, scale: boolean): Promise<App> {
  const app = await App.open({ scale });
  await app.context.addInitScript(watchModules);
  await app.killAndReopen();
  await signIn(app, userName);
  await hasAllData(app, 300_000);
  await app.goOffline();
  return app;
}

export function sidesOf(app: App): Record<Side, () => Promise<number>> {
  const measure = async (side: Side) => {
    await app.page.waitForTimeout(REST);
    return app.page.evaluate((name) => window.benchSides[name](), side);
  };
  return { ours: () => measure('ours'), bare: () => measure('bare') };
}
