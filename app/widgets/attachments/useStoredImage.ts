import { useRead } from '@/app/kit/hooks/useRead';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { getImage, type StoredImage } from '@/KorvaneLib/files/getImage';

interface ReadImage {
  /** Null when there is none to show. */
  image: StoredImage | null;
  reading: boolean;
  again: () => void;
}

/** A stored picture with its content. One that isn't to be had is looked for again when the connection is back. */
export function useStoredImage(fileID: string | null | undefined): ReadImage {
  const { value, reading, again } = useRead(() => getImage(fileID), [fileID, useHookInternetReachable()]);
  return { image: value ?? null, reading: reading && !value, again };
}
