import { CertificationsMobileNavigator } from '@/app/certifications/CertificationsMobileNavigator';
import type { TimeRoute, ToolsRoute } from '@/app/constants/routes';
import { AssetDetailsRoute, CommunicationHubRoute, PMChartRoute } from '@/app/constants/routes';
import { CommunicationHubNavigator } from '@/app/hub/CommunicationHubNavigator';
import { AssetJobsNavigator } from '@/app/jobs/AssetJobsNavigator';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { ComponentAndSectionScreen } from '@/app/pmcharts/chart/ComponentAndSectionScreen';
import type { IdentifierRow } from '@/KorvaneLib/Database/tables/scanning/IdentifiersTable';
import { AssetDetails } from './hub/AssetDetails';

export interface AssetDetailsParams {
  /** Only the first counts: the asset, or the scanned code that is linked to it. */
  data: readonly Partial<IdentifierRow>[];
  /** Goes on to this message in the asset's hub. */
  scrollToMessageID?: string | null;
  /** A bar with "Done", as in a window; false for the header of a stack. */
  showHeader?: boolean;
  onAssetDetailsModalClose?: () => void;
}

declare global {
  interface RouteParams {
    [ToolsRoute.ASSET_DETAILS]: AssetDetailsParams;
    [TimeRoute.ASSET_DETAILS]: AssetDetailsParams;
    [AssetDetailsRoute.ASSET_DETAILS]: undefined;
  }
}

type Name = typeof ToolsRoute.ASSET_DETAILS | typeof TimeRoute.ASSET_DETAILS;

const { Navigator, Screen } = createStack();

/** An asset and all that opens from it: a route of another stack, or the content of a `StackWindow`. */
export function AssetDetailsNavigator(props: ScreenProps<Name> | AssetDetailsParams) {
  const params = 'route' in props ? props.route.params : props;
  return (
    <Navigator key={params.data[0]?.entityID} screenOptions={stackOptions}>
      <Screen name={AssetDetailsRoute.ASSET_DETAILS} options={{ headerShown: params.showHeader === false }}>
        {() => <AssetDetails {...params} />}
      </Screen>
      <Screen name={PMChartRoute.ASSET_PM_CHART} getComponent={() => ComponentAndSectionScreen} />
      <Screen
        name={AssetDetailsRoute.CERTIFICATIONS}
        getComponent={() => CertificationsMobileNavigator}
        options={noHeader}
      />
      <Screen
        name={AssetDetailsRoute.ASSET_JOBS_NAVIGATOR}
        getComponent={() => AssetJobsNavigator}
        options={noHeader}
      />
      <Screen
        name={CommunicationHubRoute.COMMUNICATIONS_HUB}
        getComponent={() => CommunicationHubNavigator}
        options={noHeader}
      />
    </Navigator>
  );
}
