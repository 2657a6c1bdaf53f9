import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Spinner } from '@/app/kit/controls/Spinner';
import { attempt } from '@/app/kit/hooks/useAction';
import { useHook } from '@/app/kit/hooks/useHook';
import { useRead } from '@/app/kit/hooks/useRead';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { isChartDataComplete } from '@/KorvaneLib/Database/tables/pm/chartData';
import { chartDownloadSubject, downloadChartData } from '@/KorvaneLib/server/downloadChartData';

const offerDownload = () =>
  showAlertWithMultipleActions(
    translator('scenes.tools.charts.syncdata'),
    translator('scenes.tools.charts.syncdatamessage'),
    [
      { text: translator('global.no'), style: 'cancel' },
      {
        text: translator('global.yes'),
        onPress: () => void attempt('useChartData.download', downloadChartData),
      },
    ],
  );

/** Stands at the end of a row that needs the data. */
export const DownloadSign = ({ isComing }: { isComing: boolean }) =>
  isComing ? <Spinner /> : <Icon name={Images.DOWNLOAD_CIRCLE_OUTLINE} size={28} />;

/** Whether this device holds the PM chart data, which are downloaded only for those who ask, or they are on their way. */
export function useChartData() {
  const isComing = useHook(chartDownloadSubject);
  const isDownloading = useAppSelector((state) => state.downloading.isDownloading);
  const { value: isHere } = useRead(isChartDataComplete, [useVisits(), isDownloading, isComing]);
  return { isHere, isComing: isComing && !isHere, offerDownload };
}
