import { useHook } from '@/app/kit/hooks/useHook';
import { connectionStateSubject } from '@/KorvaneLib/server/connection';

/** Whether the server can be reached; false until the phone has told for the first time. */
export const useHookInternetReachable = (): boolean => useHook(connectionStateSubject);
