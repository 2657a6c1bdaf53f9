/*
 * Draws one day of the weekly list: weekday and date, the day's hours, an optional button for
 * adding time, and a card for each of its timers. The hours come from `hoursText`, which takes a
 * list of days, so the same function gives the total of a single day here and of a whole week in
 * the calendar. The cell holds no state; presses go straight up through its callbacks.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { StyleSheet, Text, View } from 'react-native';

import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { textsOf } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TimerAssociationView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';
import { ownTimers, type WeekDay } from './readWeek';
import { TimerCard } from './TimerCard';

const text = textsOf('scenes.time.calendarcell');

/** The plural follows the whole hours. */
export function hoursText(days: readonly WeekDay[]): string {
  // Only the timers that `ownTimers` picks from the days are counted, so a day can show cards that
  // add nothing to its hours.
  const time = tables.Timers.calculateHours(ownTimers(days));
  // `time` is shown with its fraction while `count` is cut down: 1.5 hours gives a count of 1, and
  // 0.75 gives 0.
  return text('hours', { time: shownNumber(time), count: Math.floor(Number(time)) });
}

interface CalendarCellProps {
  day: WeekDay;
  isToday: boolean;
  /** Without it no time can be added on this day. */
  onAddTime?: () => void;
  onTimerPress: (timer: TimerAssociationView) => void;
}

/**
 * A card's key joins the timer's ID with its start, so two cards with the same ID stay apart as
 * long as their starts differ.
 */
export const CalendarCell = ({ day, isToday, onAddTime, onTimerPress }: CalendarCellProps) => (
  <>
    <View style={[globalSS.ph16, globalSS.pv12]}>
      <View testID={`${day.date.format('DD')} Tab`} style={styles.dayRow}>
        <Row style={styles.left}>
          <View style={styles.date}>
            <Text style={[globalSS.fw_bold, globalSS.uppercase]}>{day.date.format('ddd')}</Text>
            <View style={[styles.badge, isToday && globalSS.bg_color_action]}>
              <Text style={isToday && globalSS.color_white}>{day.date.format('DD')}</Text>
            </View>
          </View>
          <Text style={[globalSS.color_Gray700, globalSS.flex_shrink1]}>{hoursText([day])}</Text>
        </Row>
        {onAddTime ? (
          <Button
            text={text('addtime')}
            buttonType={ButtonTypes.PRIMARY}
            onPress={onAddTime}
            style={styles.right}
          />
        ) : null}
      </View>
      {day.timers.map((shown) => (
        <TimerCard
          key={`${shown.timer.timerID} ${shown.timer.start}`}
          shown={shown}
          onPress={() => onTimerPress(shown.timer)}
        />
      ))}
    </View>
    <Divider />
  </>
);

/**
 * The two widths add up to the full row, so the button keeps its place on the right however long
 * the hours text is.
 */
const styles = StyleSheet.create({
  dayRow: { flexDirection: 'row', alignItems: 'center', minHeight: TOUCH_SIZE },
  left: { width: '35%' },
  right: { width: '65%' },
  date: { minWidth: 40, alignItems: 'center', marginRight: 8 },
  badge: { minWidth: 28, minHeight: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
});
