import { useRead } from '@/app/kit/hooks/useRead';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';

/** `useRead` for what is in files: one that isn't to be had is looked for again when the connection is back. */
export const useFileRead: typeof useRead = (read, when) =>
  // eslint-disable-next-line own/read-inputs -- it checks the lists of the callers
  useRead(read, [...when, useHookInternetReachable()]);
