/*
 * Lets one search for assets, open one, scan for one, or create one. The search lives in the
 * screen component and feeds both layouts, so its text and filters outlast a switch between list
 * and map. The map reports back what was placed or moved, which goes into the search again, and
 * the page it shows decides whether the header offers its buttons.
 */
import { useLayoutEffect, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import type { ToolsRoute } from '@/app/constants/routes';
import { CreateNewAsset } from '@/app/create/CreateNewAsset';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { AssetListCell } from '@/app/widgets/assets/AssetListCell';
import { AssetFilterTemplate } from '@/app/widgets/filters/filterTemplates';
import type { FoundEntity } from '@/app/widgets/filters/ScannedEntityWindow';
import { ALL_ASSETS, AssetListMap, type AssetMapPage } from './list/AssetListMap';
import { AssetSearchList } from './list/AssetSearchList';
import { useAssetSearch } from './list/useAssetSearch';
import { openAsset } from './openAsset';

declare global {
  interface RouteParams {
    [ToolsRoute.ASSETS]: { bottomTabNavigation?: boolean } | undefined;
  }
}

const text = textsOf('scenes.tools.asset_resource.asset');

/** All assets, as a list or as a map with that list on a sheet. */
export function AssetsList({ navigation, route }: ScreenProps<typeof ToolsRoute.ASSETS>) {
  const isTab = route.params?.bottomTabNavigation ?? false;
  // Undefined until the user's permissions are there, which hides the button for a new asset just
  // as a refusal does.
  const mayCreate = useAppSelector(
    (state) => state.currentUser.UserResourceGroupPermissions?.canCreateAssets,
  );
  const [showsMap, setShowsMap] = useState(false);
  // Held here and not in the map, because the header depends on it too.
  const [page, setPage] = useState<AssetMapPage>(ALL_ASSETS);
  const [isCreating, setIsCreating] = useState(false);
  // What was placed during this visit stays listed, or its new pin would vanish behind a filter.
  const [placedIDs, setPlacedIDs] = useState<readonly string[]>([]);
  const search = useAssetSearch({ template: AssetFilterTemplate, alsoIDs: placedIDs, visit: useVisits() });

  const showsList = page.name === 'allList';
  // The header's functions keep the values of the render that made them. Were `showsMap` missing
  // from the dependencies, the toggle would set the same value again and again, and its icon would
  // stand still.
  useLayoutEffect(() => {
    navigation.setOptions({
      title: text('headertitle'),
      headerLeft: isTab ? undefined : () => <HeaderBack />,
      headerRight: () =>
        showsList ? (
          <Row>
            <HeaderRightLink
              icon={showsMap ? Images.MAP : Images.MAP_OUTLINE}
              accessibilityLabel={showsMap ? 'Asset Map View Toggle' : 'Asset Map Outline Toggle'}
              onPress={() => setShowsMap(!showsMap)}
            />
            {mayCreate ? (
              <HeaderRightLink
                label={text('newasset')}
                accessibilityLabel={text('newasset')}
                onPress={preventDoubleTap(() => setIsCreating(true))}
              />
            ) : null}
          </Row>
        ) : null,
    });
  }, [navigation, isTab, showsList, showsMap, mayCreate]);

  // Only a result with a `unitID` is taken for an asset; the check also tells TypeScript which
  // kind it is. Anything else gets a short notice and the list stays.
  const onScanResult = (entity: FoundEntity) => {
    if ('unitID' in entity) openAsset(navigation, entity.assetID);
    else showAutoDismissAlert(text('headertitle'), translator('scenes.assets.noassetcode'));
  };
  // The set keeps an asset that is placed twice from being listed twice: a and b, then b and c,
  // give a, b, c. The search text is emptied as well.
  const onPlaced = (assetIDs: readonly string[]) => {
    setPlacedIDs([...new Set([...placedIDs, ...assetIDs])]);
    search.bar.searchTextChangedEvent('');
  };
  // Made once for both layouts, but it stands at another place in each, so React mounts it anew on
  // a switch. What has to survive that belongs in `search`.
  const list = (
    <AssetSearchList
      testID="Asset List Without Map"
      search={search}
      onScanResult={onScanResult}
      renderAsset={(asset) => (
        <AssetListCell item={asset} hasLink onPress={({ assetID }) => openAsset(navigation, assetID)} />
      )}
    />
  );

  // Until the search has assets, the map gets an empty list. The window for a new asset is mounted
  // only while it is open, so each opening starts afresh.
  return (
    <Page wide={showsMap}>
      {showsMap ? (
        <AssetListMap
          assets={search.assets ?? []}
          list={list}
          page={page}
          onPage={setPage}
          onPlaced={onPlaced}
          onMoved={search.keepListed}
        />
      ) : (
        list
      )}
      {isCreating ? (
        <CreateNewAsset onCancel={() => setIsCreating(false)} onSave={() => setIsCreating(false)} />
      ) : null}
    </Page>
  );
}
