/*
 * Shows a switch for keeping the PM chart data on the device, and starts the download that the
 * choice calls for. The choice lives in the database: `toggle` writes it there and then has it
 * read again. On opening, a check also starts the download if the data is wanted but incomplete.
 */
import { useEffect, useEffectEvent } from 'react';

import { Images } from '@/app/constants/images';
import { Switch } from '@/app/kit/controls/Switch';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { needingConnection, SettingsButton } from '@/app/tools/SettingsButton';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import {
  isChartDataComplete,
  isChartDataWanted,
  setChartDataKept,
} from '@/KorvaneLib/Database/tables/pm/chartData';
import { fetchWantedChartData } from '@/KorvaneLib/server/downloadChartData';

/** It outlives the screen. */
const startSync = () => void attempt('Settings.syncDownChartsData', fetchWantedChartData);

/** Whether downloads bring the PM chart data. Switching it on fetches them at once. */
export function ChartDataRow() {
  const isOnline = useHookInternetReachable();
  const isDownloading = useAppSelector((state) => state.downloading.isDownloading);
  const { value: isWanted = false, again } = useRead(isChartDataWanted, []);

  // The choice must be stored before the rest: both the new read and the download go by what is
  // stored. It needs a session, whose user owns the choice.
  const [toggle] = useAction('Settings.toggleChartData', async (isOn: boolean) => {
    await setChartDataKept(currentSession()!.userID, isOn, false);
    again();
    if (isOn) startSync();
  });

  // An effect event sees the current connection and download state without making the effect below
  // run again when they change.
  const fetchWhatIsOwed = useEffectEvent(async () => {
    if (!isOnline || isDownloading) return;
    // Asks the database and not `isWanted`, which is still false here until its read has ended.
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
