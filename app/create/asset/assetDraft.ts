import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { AssetWithLinks } from './assetLinks';

/** An asset in its editor. */
export type AssetDraft = Omit<AssetWithLinks, 'fileIDs'> & { fileIDs: string[] };

/** The stored asset, or without an id a new one. */
export async function loadAssetData(assetID: string | null | undefined): Promise<AssetDraft> {
  // Without a list of groups it would count as one whose groups are unknown, and be planned by nobody.
  if (!assetID) return { ...(await tables.Asset.getNewRecord()), fileIDs: [], assetGroupIDs: [] };
  const details = await tables.Asset.getAssetData(assetID);
  if (!details) throw new Error('The asset is not on this device');
  const { type, clientName, ...asset } = details;
  return { ...asset, assetType: type, client: clientName };
}

/** Saves what was changed since `base` was read, or without it all of a new asset. Each new place enters its history. */
export function saveAsset(
  base: AssetDraft | null,
  edited: AssetDraft,
  customFields: readonly CustomFieldView[],
): Promise<AssetRow> {
  return inTransaction(async ({ Asset, AssetLocation, CustomFields }) => {
    const saved = await Asset.saveEdited(base, edited);
    const assetID = Asset.getEntityID(saved);
    if (!base || base.locationID !== edited.locationID)
      await AssetLocation.saveAssetLocation(assetID, edited.locationID);
    await CustomFields.saveCustomFieldViewsWithValues(customFields, assetID, Asset);
    return saved;
  });
}
