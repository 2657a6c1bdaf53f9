/*
 * Shows a horizontal strip with one page per week, where each day can be pressed. Swiping reports
 * the new week to the parent, and pressing a day reports that day; the strip keeps no state of its
 * own. The parent can also turn it by passing an index in `turnTo`.
 */
import type { Dayjs } from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { DATE_FORMAT } from '@/app/constants/formats';
import { Pressable } from '@/app/kit/controls/Pressable';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HEADER_FONT_SCALE } from '@/app/kit/windows/HeaderBar';
import { CURRENT_WEEK, daysOf } from './readWeek';

interface WeekPagerProps {
  /** The first day of each. */
  weeks: readonly Dayjs[];
  /**
   * Compared by calendar day, so it has to be a date that dayjs can parse.
   */
  today: string;
  /** The week to turn to, while there is one. */
  turnTo: number | null;
  onSelectedWeekChanged: (week: Dayjs) => void;
  onSelectedDateChanged: (day: Dayjs) => void;
}

/**
 * Both texts limit how far the system font setting may enlarge them, because the row has a fixed
 * height and larger text would not fit in it.
 */
const CarouselCell = ({ date, isToday, onPress }: { date: Dayjs; isToday: boolean; onPress: () => void }) => (
  <Pressable testID={date.format(DATE_FORMAT)} onPress={onPress} style={[globalSS.flex1, globalSS.ai_center]}>
    <Text
      maxFontSizeMultiplier={HEADER_FONT_SCALE}
      style={isToday ? [globalSS.fw_bold, globalSS.color_action] : globalSS.fw_500}
    >
      {date.format('ddd')}
    </Text>
    <Text
      maxFontSizeMultiplier={HEADER_FONT_SCALE}
      style={[styles.date, isToday ? globalSS.color_action : globalSS.color_label_secondary]}
    >
      {date.format('MMM D')}
    </Text>
  </Pressable>
);

/** The strip of days, turned a week at a time. */
export function WeekPager({
  weeks,
  today,
  turnTo,
  onSelectedWeekChanged,
  onSelectedDateChanged,
}: WeekPagerProps) {
  // The same width goes to the pager and to each page, so that one turn moves by exactly one week.
  const width = usePageWidth();
  // The strip opens at index `CURRENT_WEEK`, so `weeks` must hold the present week at that place.
  // Days are keyed by their number in the month, which cannot repeat within a week even across a
  // month's end: 30, 31, 1, 2.
  return (
    <HorizontalPager
      dataList={weeks}
      width={width}
      keyExtractor={(week) => week.format(DATE_FORMAT)}
      initialIndex={CURRENT_WEEK}
      selectedIndex={turnTo}
      animated={false}
      showDots={false}
      itemChanged={({ item }) => onSelectedWeekChanged(item)}
      style={globalSS.bg_color_primary}
      renderItem={({ item: week }) => (
        <View style={[styles.week, { width }]}>
          {daysOf(week).map((date) => (
            <CarouselCell
              key={date.date()}
              date={date}
              isToday={date.isSame(today, 'day')}
              onPress={() => onSelectedDateChanged(date)}
            />
          ))}
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({
  week: { flexDirection: 'row', height: 60 },
  date: { ...globalSS.fs2, ...globalSS.fw_500, ...globalSS.text_center },
});
