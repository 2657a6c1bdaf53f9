import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';

/** The address that a public code stands for; null for a text that is no web page. What is encoded already stays so. */
export function portalAddress(code: string): string | null {
  const address = code.trim();
  return /^https?:\/\//i.test(address) ? encodeURI(address).replace(/%25([\da-f]{2})/gi, '%$1') : null;
}

/** Frees a code, unless it has been linked to something else in the meantime. */
export async function unlinkCode(identifierID: string, assetID: string): Promise<void> {
  await tables.Identifiers.changeEntity(identifierID, ({ entityID }) =>
    isSameID(entityID, assetID) ? { entityID: null, entityTypeID: null } : {},
  );
}
