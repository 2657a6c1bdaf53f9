import { useRead } from '@/app/kit/hooks/useRead';
import { shownAddress } from '@/platform/files';

const isAddress = (path: string) => /^(https?|data|blob|content):/i.test(path);

/**
 * The address under which the picture at a path can be shown: undefined while it is looked up, null when there is none.
 * Addresses stay as they are.
 */
export function useShownAddress(path: string | null | undefined): string | null | undefined {
  const isShown = !path || isAddress(path);
  const { value, reading } = useRead(
    async () => (isShown ? null : shownAddress(path.replace(/^file:\/\//, ''))),
    [path, isShown],
  );
  if (isShown) return path || null;
  return reading ? undefined : (value ?? null);
}
