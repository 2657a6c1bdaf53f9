/*
 * Shows one day between two arrows, and opens a date dialog when the day itself is pressed. The
 * date belongs to the caller: arrows and dialog only report a wish through onSelectDate, and the
 * display changes once a new date comes in. The only state kept here is whether the dialog is
 * open.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { DateTimeDialog } from '@/app/kit/dates/DateTimeDialog';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

interface DateCounterProps {
  date: string;
  dateFormat?: string;
  onSelectDate: (date: Dayjs) => void;
}

/** A day, with the ways to the one before, the one after, and any other. */
export function DateCounter({ date, dateFormat = 'ddd, MMM DD', onSelectDate }: DateCounterProps) {
  const [isPicking, setPicking] = useState(false);
  // Parsed again on each render, so the arrows count from the date that is shown.
  const day = dayjs(date);
  // Steps by calendar day, which carries over month ends: from 31 January, 1 leads to 1 February.
  // The guard keeps a quick second tap from asking again.
  const arrow = (id: string, icon: string, days: number) => (
    <Pressable {...testProps(id)} onPress={preventDoubleTap(() => onSelectDate(day.add(days, 'day')))}>
      <Icon name={icon} size={24} />
    </Pressable>
  );
  return (
    <Row spaceBetween style={styles.row}>
      {arrow('Previous Date Arrow', Images.CHEVRON_LEFT, -1)}
      <Pressable
        {...testProps('Current Date')}
        accessibilityValue={{ text: day.format(dateFormat) }}
        onPress={() => setPicking(true)}
      >
        <Text style={[globalSS.fs3, globalSS.fw_bold]}>{day.format(dateFormat)}</Text>
      </Pressable>
      {arrow('Next Date Arrow', Images.CHEVRON_RIGHT, 1)}
      {isPicking ? (
        <DateTimeDialog
          mode="date"
          value={day.toDate()}
          onAnswer={(picked) => {
            // Closed for any answer; one without a date leaves the day as it was.
            setPicking(false);
            if (picked) onSelectDate(dayjs(picked));
          }}
        />
      ) : null}
    </Row>
  );
}

const styles = StyleSheet.create({ row: { minWidth: 250, alignSelf: 'center' } });
