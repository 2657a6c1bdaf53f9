/*
 * Navigates to the asset details route with a list of one entity. The id is not checked, so null
 * or undefined is passed on unchanged.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ToolsRoute } from '@/app/constants/routes';
import type { Navigation } from '@/app/kit/navigation/routes';

/** Opens an asset on the tools' stack. */
export function openAsset(
  navigation: Pick<Navigation, 'navigate'>,
  assetID: string | null | undefined,
): void {
  navigation.navigate(ToolsRoute.ASSET_DETAILS, {
    data: [{ entityID: assetID, entityTypeID: EntityTypeID.assets }],
    showHeader: false,
  });
}
