import { EntityTypeID } from '@/app/constants/entityTypes';
import type { Week } from '@/week/Week';

/** No employee has a certification twice: no phone can take the second one away. */
export async function heldOnce({ office: { company } }: Week): Promise<string[]> {
  const live = company
    .rows('certificationInstances')
    .filter(({ deleted, entityTypeID }) => !deleted && entityTypeID === EntityTypeID.CERTIFICATION_EMPLOYEES);
  return live
    .filter((one, at) =>
      live
        .slice(0, at)
        .some((other) => other.certificationID === one.certificationID && other.entityID === one.entityID),
    )
    .map(({ entityID, certificationID }) => `${String(entityID)} has ${String(certificationID)} twice`);
}
