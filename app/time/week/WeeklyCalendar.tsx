/*
 * Puts the week screen together: header, strip of days, scrolling list of day cells, and a footer
 * with the running timers and the week's total. The parent owns the shown week and its days; this
 * component only handles turning and scrolling. When a day lies in another week, the target is
 * kept in `pendingDay`, the strip is turned through `turnTo`, the parent is told of the new week,
 * and an effect scrolls once the days of that week have come in.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { type ReactElement, type ReactNode, useEffect, useRef, useState } from 'react';
import { type RefreshControlProps, Text, View } from 'react-native';

import { DATE_FORMAT } from '@/app/constants/formats';
import { Images } from '@/app/constants/images';
import { useToday } from '@/app/kit/hooks/useToday';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase, type FlatListHandle } from '@/app/kit/lists/FlatListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { textsOf, translator } from '@/app/strings/translator';
import type { TimerAssociationView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';
import { CalendarCell, hoursText } from './CalendarCell';
import { daysOf, type WeekDay } from './readWeek';
import { WeekPager } from './WeekPager';

interface WeeklyCalendarProps {
  weeks: readonly Dayjs[];
  shownWeek: Dayjs;
  onWeekChanged: (week: Dayjs) => void;
  /** None until they are read; `placeholder` stands there meanwhile. */
  days: readonly WeekDay[] | undefined;
  placeholder: ReactElement;
  refreshControl: ReactElement<RefreshControlProps>;
  runningTimers: ReactNode;
  /**
   * Asked for each day drawn; where it says no, the cell gets no callback and so shows no button.
   */
  canAddTime: (day: Dayjs) => boolean;
  addTimePressed: (day: Dayjs) => void;
  onTimerPressed: (timer: TimerAssociationView, day: Dayjs) => void;
  submitWeeklyTimers: () => void;
  onBackButtonPressed?: () => void;
}

const text = textsOf('scenes.time');

export function WeeklyCalendar({
  weeks,
  shownWeek,
  days,
  onBackButtonPressed,
  ...props
}: WeeklyCalendarProps) {
  const today = useToday();
  const list = useRef<FlatListHandle>(null);
  // An order to the strip, not the week now shown; null leaves the strip to the user.
  const [turnTo, setTurnTo] = useState<number | null>(null);
  /** The day to scroll to once its week is there. */
  const pendingDay = useRef<Dayjs | null>(dayjs());

  // Gives -1 both while the days are not read yet and when the day belongs to another week.
  const indexOf = (day: Dayjs) => days?.findIndex(({ date }) => date.isSame(day, 'day')) ?? -1;
  const scrollTo = (day: Dayjs) => list.current?.scrollToIndex({ index: indexOf(day), animated: true });

  // Has no dependency list, so it looks again after each render until the pending day turns up in
  // `days`. As `pendingDay` starts with the present moment, the first load scrolls to today by
  // itself.
  useEffect(() => {
    const index = pendingDay.current ? indexOf(pendingDay.current) : -1;
    if (index < 0) return;
    // Cleared before scrolling, so that later renders do not pull the list back after the user has
    // moved it. Being a ref, it can change without causing another render.
    pendingDay.current = null;
    list.current?.scrollToIndex({ index, animated: false });
  });

  const scrollToToday = () => {
    const now = dayjs();
    // Today is already in the list, so an animated scroll is enough and the strip stays where it
    // is.
    if (indexOf(now) >= 0) return scrollTo(now);
    const week = weeks.findIndex((start) => daysOf(start).some((day) => day.isSame(now, 'day')));
    // Today is in none of the weeks on offer: nothing moves, and no pending day is left behind.
    if (week < 0) return;
    // Has to be set together with the turn, since the effect finds its target here when the new
    // days arrive.
    pendingDay.current = now;
    setTurnTo(week);
  };

  return (
    <Page>
      <FormModalHeader
        label={shownWeek.format('MMM YYYY')}
        centerLabel
        leftView={
          <Row>
            {onBackButtonPressed ? (
              <HeaderRightLink
                icon={Images.ARROW_LEFT}
                accessibilityLabel={translator('spoken.back')}
                onPress={onBackButtonPressed}
              />
            ) : null}
            <HeaderRightLink
              label={text('today')}
              accessibilityLabel={text('today')}
              onPress={scrollToToday}
            />
          </Row>
        }
        labelRight={text('submit')}
        isRightEnabled
        onSubmit={() => props.submitWeeklyTimers()}
      />
      <WeekPager
        weeks={weeks}
        today={today}
        turnTo={turnTo}
        onSelectedDateChanged={scrollTo}
        onSelectedWeekChanged={(week) => {
          // Withdrawn once the strip has turned. If it stayed at 5, say, and the user swiped away,
          // pressing today again would set 5 once more, which is no change of state, and the strip
          // would not move.
          setTurnTo(null);
          props.onWeekChanged(week);
        }}
      />
      <Divider />
      <FlatListBase
        ref={list}
        keepsRows
        data={days ?? []}
        keyExtractor={({ date }) => date.format(DATE_FORMAT)}
        ListEmptyComponent={props.placeholder}
        refreshControl={props.refreshControl}
        renderItem={({ item: day }) => (
          <CalendarCell
            day={day}
            isToday={day.date.isSame(today, 'day')}
            onAddTime={props.canAddTime(day.date) ? () => props.addTimePressed(day.date) : undefined}
            onTimerPress={(timer) => props.onTimerPressed(timer, day.date)}
          />
        )}
      />
      <View style={globalSS.bg_color_primary}>
        <Divider />
        {props.runningTimers}
        <Text style={[globalSS.fs3, globalSS.fw_500, globalSS.text_center, globalSS.pv12]}>
          {text('weektotalbanner.weektotal')}: {days ? hoursText(days) : ''}
        </Text>
      </View>
    </Page>
  );
}
