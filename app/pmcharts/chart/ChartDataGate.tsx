/*
 * Checks whether the device holds the complete chart data and renders the children only then.
 * Otherwise it shows the header with a spinner, a retry or a notice that there is no internet, and
 * starts the download by itself when online. The end of a download triggers the check again, and
 * that result, not the download's own, opens the gate.
 */
import { type PropsWithChildren, type ReactNode, useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { useShownValue } from '@/app/kit/hooks/useShownValue';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { Page } from '@/app/kit/layouts/boxes';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { isChartDataComplete } from '@/KorvaneLib/Database/tables/pm/chartData';
import { downloadChartData, fetchNewsForPrograms } from '@/KorvaneLib/server/downloadChartData';

/**
 * Shows its children once the device has all chart data, and downloads them when it hasn't. With only part of them, a
 * chart would seem to have no tasks, and a program would be copied to its assets a second time.
 */
export function ChartDataGate({ header, children }: PropsWithChildren<{ header?: ReactNode }>) {
  const visits = useVisits();
  const isOnline = useShownValue(useHookInternetReachable());
  // Checked anew whenever visits changes, and through again after a download or a failed read.
  const { value: isComplete, reading, error, again } = useRead(isChartDataComplete, [visits]);
  // Using finally runs the check after a failed download as well, while the failure itself still
  // reaches useAction.
  const [syncDownChartsData, isDownloading] = useAction('ChartDataGate.download', () =>
    downloadChartData().finally(again),
  );

  // As an effect event it can be called from the effect without being a dependency, so a new
  // function on a later render doesn't start another download.
  const download = useEffectEvent(syncDownChartsData);
  useEffect(() => {
    // Compared with false on purpose: before the first check has ended the value is undefined, and
    // that must not start a download. With isOnline as a dependency, the download also starts when
    // the connection comes back.
    if (isComplete === false && isOnline) download();
  }, [isComplete, isOnline, visits]);

  useEffect(() => {
    // Not awaited, so the chart is shown without waiting for the news.
    if (isComplete && isOnline) void fetchNewsForPrograms();
  }, [isComplete, isOnline, visits]);

  // From here on the children stand alone, without the header and the page around it, so they have
  // to bring their own.
  if (isComplete) return children;
  const body = () => {
    // The order matters: a failed check comes before the spinner, and the retry appears only when
    // nothing is running. Offline the body stays empty, since the banner below tells why.
    if (error) return <ReadFailure again={again} />;
    if (reading || isDownloading) return <ListActivityIndicator />;
    return isOnline ? (
      <EmptyState
        icon={Images.ALERT_OUTLINE}
        text={translator('scenes.nochartdata')}
        actionText={translator('utils.alerts.actions.retry')}
        onAction={() => syncDownChartsData()}
      />
    ) : null;
  };
  return (
    <Page wide>
      {header}
      <View style={globalSS.flex1}>{body()}</View>
      {isOnline || reading ? null : (
        <Text style={styles.banner}>{translator('utils.alerts.title.nointerneterror')}</Text>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  banner: { ...globalSS.bg_color_error, ...globalSS.color_white, ...globalSS.text_center, lineHeight: 40 },
});
