import { showAutoDismissAlert } from '@/app/constants/alerts';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { ProductRow } from '@/KorvaneLib/Database/tables/inventory/ProductsTable';
import type { IdentifierRow } from '@/KorvaneLib/Database/tables/scanning/IdentifiersTable';

/** What a scanned code is linked to, as a list of one; null when it is linked to nothing. */
export async function getIdentifiersByCode(code: string): Promise<[IdentifierRow] | null> {
  const identifier = await tables.Identifiers.getIdentifierByCode(code);
  return identifier && [identifier];
}

/** The scanned asset or part. There is no entity when the device doesn't have it. */
export type ScannedEntity = { type: 'Asset'; entity?: AssetRow } | { type: 'Products'; entity?: ProductRow };

/** Tells the person, and gives null, when the code leads to neither an asset nor a part. */
export async function getEtityDetailsFromScanCode(code: string): Promise<ScannedEntity | null> {
  const identifier = await tables.Identifiers.getIdentifierByCode(code);
  switch (identifier?.entityTypeID) {
    case EntityTypeID.assets:
      return { type: 'Asset', entity: (await tables.Asset.getEntity(identifier.entityID)) ?? undefined };
    case EntityTypeID.products:
      return {
        type: 'Products',
        entity: (await tables.Products.getEntity(identifier.entityID)) ?? undefined,
      };
    default:
      showAutoDismissAlert(
        translator('scenes.tools.inventory.qrscantitle'),
        translator('scenes.tools.inventory.qrunassociatedmessage'),
      );
      return null;
  }
}
