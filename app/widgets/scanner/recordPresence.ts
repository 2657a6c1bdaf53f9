import { EntityTypeID } from '@/app/constants/entityTypes';
import { store } from '@/app/store/store';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';

/** Whoever scans an asset's code has been there. Runs beside the scan, which must neither wait for it nor fail with it. */
export async function recordPresence(code: string): Promise<void> {
  try {
    const { userID } = store.getState().currentUser;
    const identifier = userID && (await tables.Identifiers.getIdentifierByCode(code, true));
    if (!identifier || identifier.entityTypeID !== EntityTypeID.assets) return;
    await tables.PresenceAction.createPresenceActionRecordFromScan(userID, identifier);
  } catch (error) {
    reportDatabaseError(messageOf(error, 'recordPresence'), 'recordPresence');
  }
}
