import { useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { useAppSelector } from '@/app/store/hooks';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';

/** Whether the server has got these new rows, and whatever else was waiting. Without ids: false. */
export function useIsUploaded(ids: readonly string[] | null): boolean {
  const hasPosts = useAppSelector((state) => state.globalBannerStateReducer.hasPosts);
  const { value } = useRead(async () => {
    if (!ids || hasPosts) return false;
    const waiting = await Promise.all(ids.map((id) => tables.POST.getEntity(id)));
    return !waiting.some(Boolean);
  }, [ids, hasPosts, useChanges('POST')]);

  // What is queued later has nothing to do with them.
  const [isUploaded, setIsUploaded] = useState(false);
  if (value && !isUploaded) setIsUploaded(true);
  return isUploaded;
}
