import { Images } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Side } from './sides';

/** In place of a list without line items. Whoever has just planned some would plan them again, or believe them lost. */
export function NoLineItems({ jobID, side }: { jobID: string; side: Side }) {
  const { value: isAwaited, error } = useRead(
    () => tables.AssignmentCollections.isAwaited(jobID, side === 'labor'),
    [jobID, side, useChanges('AssignmentCollections', 'Assignments')],
  );
  if (isAwaited)
    return <EmptyState icon={Images.CLOCK_OUTLINE} text={translator('scenes.lineitems.planned')} />;
  return isAwaited === false || error ? <ListEmptyComponent /> : <ListActivityIndicator />;
}
