import { keyValueStore } from '@/platform/keyValueStore';

const KEY = 'fileUses';
const DAY = 24 * 60 * 60 * 1000;

/** When files were last used, by their names, to the day. */
type Uses = Record<string, number>;

let uses: Promise<Uses> | null = null;
let isStale = false;
let isWriting = false;

const readUses = (): Promise<Uses> =>
  (uses ??= keyValueStore.get(KEY).then(
    (text) => JSON.parse(text || '{}') as Uses,
    () => ({}),
  ));

/** A list uses many pictures at once: they share the next write. Without it they only seem older. */
async function write(known: Uses): Promise<void> {
  isStale = true;
  if (isWriting) return;
  isWriting = true;
  while (isStale) {
    isStale = false;
    await keyValueStore.set(KEY, JSON.stringify(known)).catch(() => undefined);
  }
  isWriting = false;
}

export async function noteUse(name: string): Promise<void> {
  const known = await readUses();
  if (Date.now() - (known[name] ?? 0) < DAY) return;
  known[name] = Date.now();
  await write(known);
}

/** Milliseconds since 1970; 0 when nobody has used it. */
export const usedAt = async (name: string): Promise<number> => (await readUses())[name] ?? 0;

export async function forgetUse(name: string): Promise<void> {
  const known = await readUses();
  if (!(name in known)) return;
  delete known[name];
  await write(known);
}
