import { useEffect, useEffectEvent } from 'react';

import { Images } from '@/app/constants/images';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { Switch } from '@/app/kit/controls/Switch';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { needingConnection, SettingsButton } from '@/app/tools/SettingsButton';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { isChartDataComplete } from '@/KorvaneLib/Database/tables/pm/chartData';
import { isChartDataWanted } from '@/KorvaneLib/server/agentConfiguration';
import { fetchChartData } from '@/KorvaneLib/server/downloadChartData';
import Korvane from '@/KorvaneLib/server/Korvane';
import { keyValueStore } from '@/platform/keyValueStore';

const { SYNC_PM_CHARTS_DATA_SETTING, PM_CHART_DATA_IS_SYNCED } = AsyncStorageKeys;

/** The data count as here only after a run that left nothing out. */
async function syncDownChartsData(): Promise<void> {
  const key = Korvane.getChartsDataAsyncStorageKey(PM_CHART_DATA_IS_SYNCED);
  const { ok } = await fetchChartData();
  // Switched off meanwhile, they would grow old unnoticed.
  if (ok && (await isChartDataWanted())) await keyValueStore.set(key, 'true');
}

/** It outlives the screen. */
const startSync = () => void attempt('Settings.syncDownChartsData', syncDownChartsData);

/** Whether downloads bring the PM chart data. Switching it on fetches them whole. */
export function ChartDataRow() {
  const isOnline = useHookInternetReachable();
  const isDownloading = useAppSelector((state) => state.downloading.isDownloading);
  const { value: isWanted = false, again } = useRead(isChartDataWanted, []);

  const [toggle] = useAction('Settings.toggleChartData', async (isOn: boolean) => {
    await keyValueStore.set(Korvane.getChartsDataAsyncStorageKey(PM_CHART_DATA_IS_SYNCED), 'false');
    await keyValueStore.set(Korvane.getChartsDataAsyncStorageKey(SYNC_PM_CHARTS_DATA_SETTING), String(isOn));
    again();
    if (isOn) startSync();
  });

  const fetchWhatIsOwed = useEffectEvent(async () => {
    if (!isOnline || isDownloading) return;
    if ((await isChartDataWanted()) && !(await isChartDataComplete())) startSync();
  });
  useEffect(() => void attempt('Settings.checkChartData', () => fetchWhatIsOwed()), []);

  const label = needingConnection(translator('scenes.tools.settings.titlepmchartingdata'), isOnline);
  return (
    <SettingsButton
      icon={Images.DOWNLOAD}
      label={label}
      disabled={!isOnline}
      right={
        <Switch
          accessibilityLabel={`${label} Toggle Switch ${isWanted}`}
          value={isWanted}
          disabled={!isOnline}
          onValueChange={toggle}
        />
      }
    />
  );
}
