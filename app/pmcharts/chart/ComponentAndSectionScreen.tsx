/*
 * Puts the chart of the asset from the route on a screen and ties the header and the back action
 * to the selection. The selection lives here because three parts use it: the chart changes it,
 * while the header's cancel link and going back both reset it to NO_SELECTION. The gate around the
 * chart holds it back until the data is complete.
 */
import { useLayoutEffect, useState } from 'react';

import type { PMChartRoute } from '@/app/constants/routes';
import { Page } from '@/app/kit/layouts/boxes';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { headerArrow } from '@/app/kit/navigation/StackHeader';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { translator } from '@/app/strings/translator';

import { AssetChart, type ChartAsset } from './AssetChart';
import { ChartDataGate } from './ChartDataGate';
import { NO_SELECTION } from './selection';

/**
 * Merged into the global RouteParams, which gives the route its typed asset.
 */
declare global {
  interface RouteParams {
    [PMChartRoute.ASSET_PM_CHART]: { asset: ChartAsset };
  }
}

/** The chart of one asset, as a screen of its own. */
export function ComponentAndSectionScreen({
  navigation,
  route,
}: ScreenProps<typeof PMChartRoute.ASSET_PM_CHART>) {
  const { asset } = route.params;
  const [selection, setSelection] = useState(NO_SELECTION);
  const isSelecting = selection.enabled;
  // Back ends the selection first; with null there is no action of its own.
  useBackAction(isSelecting ? () => setSelection(NO_SELECTION) : null);

  // An empty part is replaced, not dropped: unit '12' without a description gives '12 - ' followed
  // by the translated placeholder.
  const title = [asset.unitID, asset.description]
    .map((part) => part || translator('scenes.reliability.assetdetails.na'))
    .join(' - ');
  useLayoutEffect(() => {
    const label = translator('global.cancel');
    const cancel = () => (
      <HeaderRightLink label={label} accessibilityLabel={label} onPress={() => setSelection(NO_SELECTION)} />
    );
    navigation.setOptions({ title, headerLeft: isSelecting ? cancel : headerArrow });
  }, [navigation, title, isSelecting]);

  // The key mounts a new chart for another asset, so open sections don't carry over. A saved asset
  // goes back into the route's params, from which the title is built.
  return (
    <ChartDataGate>
      <Page wide>
        <AssetChart
          key={asset.assetID}
          asset={asset}
          multiselectComponentFlow={selection}
          setMultiselectComponentFlow={setSelection}
          onAssetUpdate={(saved) => navigation.setParams({ asset: saved })}
        />
      </Page>
    </ChartDataGate>
  );
}
