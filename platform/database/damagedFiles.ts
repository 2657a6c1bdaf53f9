import { appFolder } from '@/platform/files/appFolder';
import type { Driver } from './Connection';

const PREFIX = 'damaged-';
const folder = () => appFolder('kept');

/** Puts the file, with the log of its last writes, where support can get at it. Fails unless all of it lies there. */
export async function keepDamaged(driver: Pick<Driver, 'find'>, fileName: string): Promise<void> {
  const name = `${PREFIX}${Date.now()}-${fileName}`;
  for (const suffix of ['', '-wal']) {
    const content = await driver.find(fileName + suffix);
    if (!content) continue;
    await folder().take(name + suffix, content.address);
    const { size } = await folder().open(name + suffix);
    if (size !== content.size) throw new Error(`Only ${size} of ${content.size} bytes could be copied.`);
  }
}

/** The files that were set aside, as the share sheet takes them. */
export const damagedFiles = async (): Promise<{ fileName: string; filePath: string }[]> =>
  (await folder().names())
    .filter((name) => name.startsWith(PREFIX))
    .map((name) => ({ fileName: name, filePath: folder().path(name) }));
