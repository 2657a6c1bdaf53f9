/*
 * Sends one analytics event about the first identifier of a list, in the shape that
 * `getIdentifiersByCode` gives when it finds one.
 */
import type { IdentifierRow } from '../../../KorvaneLib/Database/tables/scanning/IdentifiersTable';
import { trackEvent } from '../../../platform/analytics';
import { TrackEvent } from '../../constants/events';

/** Notes that a scanned code led somewhere. */
export function trackScanEvent([identifier]: readonly [
  IdentifierRow & { createdByID?: string | null; updatedByID?: string | null },
]): void {
  const { identifierID, code, entityID, identifierTypeID, entityTypeID } = identifier;
  const { updatedByID, createdByID, updatedOn, createdOn } = identifier;
  // Fields are picked by name, so anything else the row carries stays out of the event.
  trackEvent(TrackEvent.SCANNED_QR_CODE, {
    identifierID,
    code,
    entityID,
    identifierTypeID,
    entityTypeID,
    updatedByID,
    createdByID,
    updatedOn,
    createdOn,
  });
}
