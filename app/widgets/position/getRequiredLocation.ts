import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { LocationRow } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import { getCurretLocationDetails } from './getCurretLocationDetails';
import { LOCATION_ERROR, showPermissionAlert } from './handleLocationError';

/**
 * An unsaved record of where the phone is, for work that may not begin without one. Without a position the record has no
 * coordinates and names the reason. Null when the person refuses the position; they have been told.
 */
export async function getRequiredLocation(): Promise<Entity<LocationRow> | null> {
  try {
    const { latitude, longitude, timestamp } = await getCurretLocationDetails();
    const record = await tables.Location.getNewRecord();
    return { ...record, latitude, longitude, gpsCapturedOn: serverTime(timestamp) };
  } catch (error) {
    const { code } = error as { code?: number };
    if (code === undefined) throw error;
    if (code === LOCATION_ERROR.PERMISSION_DENIED) {
      showPermissionAlert('locationpermissionrequired');
      return null;
    }
    const name = `location services error code: ${code}`;
    return { ...(await tables.Location.getNewRecord()), name, gpsCapturedOn: serverTime() };
  }
}
