import { useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { useAppSelector } from '@/app/store/hooks';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';

/**
 * Whether the server has got these new rows. Null while that is open, which ends with the upload: for one that is
 * refused, everybody would wait for ever. Without ids: null.
 */
export function useIsUploaded(ids: readonly string[] | null): boolean | null {
  const isUploading = useAppSelector((state) => Boolean(state.globalBannerStateReducer.isPostInProgress));
  const [hasBegun, setHasBegun] = useState(false);
  if (ids && isUploading && !hasBegun) setHasBegun(true);

  const { value = null } = useRead(async () => {
    if (!ids) return null;
    const waiting = await Promise.all(ids.map((id) => tables.POST.getEntity(id)));
    if (!waiting.some(Boolean)) return true;
    return hasBegun && !isUploading ? false : null;
  }, [ids, isUploading, hasBegun, useChanges('POST')]);

  // What is queued later has nothing to do with them.
  const [isUploaded, setIsUploaded] = useState(false);
  if (value && !isUploaded) setIsUploaded(true);
  return isUploaded || value;
}
