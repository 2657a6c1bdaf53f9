import { TrackEvent } from '@/app/constants/events';
import type { IdentifierRow } from '@/KorvaneLib/Database/tables/scanning/IdentifiersTable';
import { trackEvent } from '@/platform/analytics';

/** What reads the codes: the camera, or the phone held near a tag. */
export const ScanTypes = { QRCODE: 'qrCode', NFC: 'nfc' } as const;

export type ScanType = (typeof ScanTypes)[keyof typeof ScanTypes];

/** Notes that a scanned code led somewhere. */
export function trackScanEvent([identifier]: readonly [
  IdentifierRow & { createdByID?: string | null; updatedByID?: string | null },
]): void {
  const { identifierID, code, entityID, identifierTypeID, entityTypeID } = identifier;
  const { updatedByID, createdByID, updatedOn, createdOn } = identifier;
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
