/*
 * Draws the button for an asset's PM chart. With the chart data on the device a press opens the
 * chart, even offline; without them it offers the download, which takes a connection.
 */
import { Images } from '@/app/constants/images';
import { PMChartRoute } from '@/app/constants/routes';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { textsOf } from '@/app/strings/translator';
import { DownloadSign, useChartData } from '@/app/widgets/hooks/useChartData';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import type { AssetDetails } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import { HubButton } from './HubButton';

const text = textsOf('scenes.reliability.assetdetails');

/** The way to an asset's PM chart, whose data are downloaded only for those who ask. */
export function PMCard({ asset }: { asset: AssetDetails }) {
  const navigation = useStackNavigation();
  const isConnected = useHookInternetReachable();
  const { isHere, isComing, offerDownload } = useChartData();
  const open = () => navigation.navigate(PMChartRoute.ASSET_PM_CHART, { asset });

  // Offline and without data the button is disabled and its label says that a connection is
  // needed. An isHere that isn't known yet counts as absent here, but the download sign waits for
  // a definite false.
  const isAvailable = isConnected || Boolean(isHere);
  const label = text('preventativemaintenance');
  return (
    <HubButton
      icon={Images.WRENCH_OUTLINE}
      label={isAvailable ? label : `${label} ${text('requiresconnection')}`}
      disabled={!isAvailable || isComing}
      trailing={isConnected && isHere === false ? <DownloadSign isComing={isComing} /> : null}
      onPress={isHere ? open : offerDownload}
    />
  );
}
