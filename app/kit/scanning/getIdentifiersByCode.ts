import { tables } from '../../../KorvaneLib/Database/registry';
import type { IdentifierRow } from '../../../KorvaneLib/Database/tables/scanning/IdentifiersTable';

/** What a scanned code is linked to, as a list of one; null when it is linked to nothing. */
export async function getIdentifiersByCode(code: string): Promise<[IdentifierRow] | null> {
  const identifier = await tables.Identifiers.getIdentifierByCode(code);
  return identifier && [identifier];
}
