/*
 * Shows a bar while at least one timer runs, and nothing when the list is empty. With exactly one
 * timer the bar carries a ticking clock and a press opens that timer; with several it shows their
 * number and a press opens a modal list to choose from. Whether that list is open is the bar's own
 * state, while the timers and the reaction to a chosen one come from the parent.
 */
import dayjs from 'dayjs';
import { useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { secondsToHms } from '@/app/kit/dates/secondsToHms';
import { useIsInFront } from '@/platform/useIsInFront';
import { RenderSaveHeaderFlatListPage } from '@/app/kit/layouts/RenderSaveHeaderFlatListPage';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { MAX_TIMER_TIME_IN_SECONDS, type TimerRow } from '@/KorvaneLib/Database/tables/time/TimersTable';

/** How long a timer has been running. It asks the phone's clock, since ticks stand still in the background. */
function Clock({ startMoment, style }: { startMoment: string | null; style?: StyleProp<TextStyle> }) {
  // The moment of the last tick, not a counter: the running time is worked out from it anew at
  // each render, so missed ticks cost nothing.
  const [now, setNow] = useState(() => dayjs());
  const isInFront = useIsInFront();
  useEffect(() => {
    // No ticks while the screen is not in front. Coming back changes `isInFront`, which runs the
    // effect again.
    if (!isInFront) return;
    const tick = () => setNow(dayjs());
    // The timeout ticks at once on return; with the interval alone, the old time would stay on
    // screen for another second.
    const timers = [setTimeout(tick), setInterval(tick, 1000)] as const;
    // Runs when `isInFront` changes and on unmount, so two intervals never tick side by side.
    return () => {
      clearTimeout(timers[0]);
      clearInterval(timers[1]);
    };
  }, [isInFront]);
  // Whole seconds since the start, cut off at the maximum: a start of 10:00:00 seen at 10:01:05
  // gives 65 seconds. Past the limit the clock stands still at the limit.
  return (
    <Text style={style}>
      {secondsToHms(Math.min(now.diff(startMoment, 'second'), MAX_TIMER_TIME_IN_SECONDS))}
    </Text>
  );
}

interface RunningTimersProps {
  timers: readonly TimerRow[];
  onTimerPressed: (timer: TimerRow) => void;
}

/**
 * The list of several timers. There is nothing to save, so both ways out of the header do the same
 * and close it.
 */
const RunningTimers = ({
  timers,
  onTimerPressed,
  onDonePressed,
}: RunningTimersProps & { onDonePressed: () => void }) => (
  <RenderSaveHeaderFlatListPage
    isModal
    title={translator('scenes.time.runningtimer_plural')}
    formModalHeaderProps={{ labelLeft: undefined, labelRight: translator('global.done') }}
    onCancelPressed={onDonePressed}
    onSavePressed={onDonePressed}
    flatListProps={{
      data: timers,
      keyExtractor: ({ timerID }) => timerID!,
      renderItem: ({ item }) => (
        <Pressable onPress={() => onTimerPressed(item)} style={[globalSS.card, globalSS.mb8]}>
          <Text style={globalSS.fs3}>{tables.Timers.getDateFormatted(item)}</Text>
        </Pressable>
      ),
    }}
  />
);

/** Leads to the timer that runs, or to the list of several. */
export function RunningTimersBar({ timers, onTimerPressed }: RunningTimersProps) {
  // The list is drawn apart from the bar, so it stays open when the number of timers changes
  // underneath it; only a choice or a press on done closes it.
  const [isListOpen, setIsListOpen] = useState(false);
  // Null for no timers as well as for several. It decides three things together: the label, the
  // clock and where a press leads.
  const only = timers.length === 1 ? timers[0]! : null;
  return (
    <>
      {timers.length > 0 ? (
        <Pressable
          testID="Running Timers"
          onPress={() => (only ? onTimerPressed(only) : setIsListOpen(true))}
          style={styles.bar}
        >
          <Icon name={Images.CLOCK_OUTLINE} size={20} color={globalStyles.colorWhite} style={globalSS.mr6} />
          <Text style={styles.text}>
            {only
              ? translator('scenes.time.runningtimer')
              : `${timers.length} ${translator('scenes.time.runningtimer_plural')}`}
            {only ? <Clock startMoment={only.start} style={styles.digits} /> : null}
          </Text>
        </Pressable>
      ) : null}
      {isListOpen ? (
        <RunningTimers
          timers={timers}
          onDonePressed={() => setIsListOpen(false)}
          onTimerPressed={(timer) => {
            // The list closes before the parent hears of the choice, so it no longer lies open
            // over whatever the parent shows next.
            setIsListOpen(false);
            onTimerPressed(timer);
          }}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', ...globalSS.bg_color_success },
  text: { ...globalSS.fs3, ...globalSS.fw_500, ...globalSS.color_white },
  digits: { fontVariant: ['tabular-nums'] },
});
