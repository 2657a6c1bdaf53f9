/*
 * Draws one planned line item as a card of short text lines. Small helpers turn the item into
 * strings, and LineText leaves out a line whose string is empty, so a helper returns '' to say
 * that there is nothing to show.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { formatDate } from '@/app/constants/dates';
import { Pressable } from '@/app/kit/controls/Pressable';
import { spanFieldText } from '@/app/kit/dates/TimerDuration';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { DividerHeight2 } from '@/app/kit/layouts/dividers';
import { memoRow } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
import { containsAll } from '@/KorvaneLib/Database/lists';
import { WEEKDAYS } from '@/KorvaneLib/Database/tables/jobs/AssignmentCollectionsTable';
import { countStarts, daysOf, type PlannedLineItem, totalOf, weekdayName, WORKING_DAYS } from './plan';

interface AssignmentCollectionInfoCardProps {
  item: PlannedLineItem;
  onCardClicked: (item: PlannedLineItem) => void;
}

const text = textsOf('scenes.jobs.jobbuilder');

/** For what is billed in no unit. */
export const DEFAULT_UNIT = 'hr';

/**
 * Days that match no group are listed by name, joined with commas in the order daysOf gives them.
 */
function occurrenceOf(item: PlannedLineItem): string {
  const days = daysOf(item);
  if (containsAll(days, WORKING_DAYS)) return text('weekdays');
  if (containsAll(days, ['saturday', 'sunday'])) return text('weekends');
  return days.length === WEEKDAYS.length ? text('everyday') : days.map(weekdayName).join(', ');
}

/**
 * Needs both dates. The result has the form "5 days (start - end)", with the count taken from
 * countStarts.
 */
function lengthOf({ startDate, endDate }: PlannedLineItem): string {
  if (!startDate || !endDate) return '';
  const dates = `${formatDate(startDate, 'MDY')} - ${formatDate(endDate, 'MDY')}`;
  const days = countStarts({ start: dayjs(startDate), end: dayjs(endDate) });
  return `${days} ${text('days')} (${dates})`;
}

/**
 * The clock times shown are those within startDate and endDate. startTime and endTime only decide
 * whether the line appears, and one missing value of the four hides it.
 */
const timesOf = ({ startTime, endTime, startDate, endDate }: PlannedLineItem): string =>
  startTime && endTime && startDate && endDate
    ? [startDate, endDate].map((date) => spanFieldText(dayjs(date), 'time')).join(' - ')
    : '';

/**
 * An empty string is falsy, so it draws nothing and leaves no gap in the card.
 */
const LineText = ({ id, children, isMain }: { id: string; children: string; isMain?: boolean }) =>
  children ? (
    <Text
      testID={id}
      numberOfLines={1}
      style={isMain ? globalSS.fs3 : [globalSS.fs2point5, globalSS.color_Gray700]}
    >
      {children}
    </Text>
  ) : null;

/** A planned line item in the builder's list. */
export const AssignmentCollectionInfoCard = memoRow(function AssignmentCollectionInfoCard({
  item,
  onCardClicked,
}: AssignmentCollectionInfoCardProps) {
  // An empty unit name falls back as well. With rate 45, quantity 8 and no unit, the line reads
  // "45 / hr (8 hr)" before number formatting.
  const unit = item.billingUnitOfMeasureName || DEFAULT_UNIT;
  return (
    <Pressable onPress={preventDoubleTap(() => onCardClicked(item))} style={styles.card}>
      <Text numberOfLines={1} style={[globalSS.fs3, globalSS.fw_bold]}>
        {item.billAsTypeDisplay}
      </Text>
      <LineText id="Line Item Duration">{timesOf(item)}</LineText>
      <View style={globalSS.mv4}>
        <DividerHeight2 />
      </View>
      <LineText id="Total" isMain>{`${text('total')}: $${shownNumber(totalOf([item]))}`}</LineText>
      <LineText id="Rate Per Hour">{`${shownNumber(item.rate ?? 0)} / ${unit} (${shownNumber(item.quantity ?? 0)} ${unit})`}</LineText>
      <LineText id="Assignment Length">{lengthOf(item)}</LineText>
      <LineText id="Assignment Occurrence">{occurrenceOf(item)}</LineText>
    </Pressable>
  );
});

/**
 * The shared card style is spread first, so that the gap and margins given here win over its own.
 */
const styles = StyleSheet.create({
  card: { ...globalSS.card, gap: 2, marginHorizontal: 16, marginVertical: 8 },
});
