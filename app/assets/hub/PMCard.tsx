import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { PMChartRoute } from '@/app/constants/routes';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { textsOf, translator } from '@/app/strings/translator';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import type { AssetDetails } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import { isChartDataComplete } from '@/KorvaneLib/Database/tables/pm/chartData';
import { downloadChartData } from '@/KorvaneLib/server/downloadChartData';
import { HubButton } from './HubButton';

const text = textsOf('scenes.reliability.assetdetails');

/** The way to an asset's PM chart, whose data are downloaded only for those who ask. */
export function PMCard({ asset }: { asset: AssetDetails }) {
  const navigation = useStackNavigation();
  const isConnected = useHookInternetReachable();
  const { value: isHere, again } = useRead(isChartDataComplete, [useVisits()]);

  const syncDownChartsData = () => attempt('PMCard.syncDownChartsData', downloadChartData).then(again);

  const pmCardPressed = () => {
    if (isHere) return navigation.navigate(PMChartRoute.ASSET_PM_CHART, { asset });
    showAlertWithMultipleActions(
      translator('scenes.tools.charts.syncdata'),
      translator('scenes.tools.charts.syncdatamessage'),
      [
        { text: translator('global.no'), style: 'cancel' },
        { text: translator('global.yes'), onPress: () => void syncDownChartsData() },
      ],
    );
  };

  const isAvailable = isConnected || Boolean(isHere);
  const label = text('preventativemaintenance');
  return (
    <HubButton
      icon={Images.WRENCH_OUTLINE}
      label={isAvailable ? label : `${label} ${text('requiresconnection')}`}
      disabled={!isAvailable}
      trailingIcon={isConnected && isHere === false ? Images.DOWNLOAD_CIRCLE_OUTLINE : undefined}
      onPress={pmCardPressed}
    />
  );
}
