/*
 * Heads the home page with the weekday, the month and day, and the bell that leads to the
 * notifications. The day comes from `useToday`, and the press on the bell is passed up to the
 * caller.
 */
import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { useToday } from '@/app/kit/hooks/useToday';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { NotificationBell } from '@/app/widgets/notifications/NotificationBell';

export function DateHeaderView({ notificationPressed }: { notificationPressed: () => void }) {
  // Both lines are formatted from this one value, so weekday and date cannot disagree. `DD` pads
  // the day, as in 05.
  const today = dayjs(useToday());
  return (
    <Row spaceBetween style={styles.header}>
      <View style={globalSS.flex_shrink1}>
        <Text role="heading" style={styles.weekday}>
          {today.format('dddd')}
        </Text>
        <Text style={globalSS.fs5}>{today.format('MMM DD')}</Text>
      </View>
      <NotificationBell notificationPressed={notificationPressed} />
    </Row>
  );
}

const styles = StyleSheet.create({
  header: { paddingTop: 16, paddingLeft: 16, paddingRight: 6, paddingBottom: 12 },
  // Spanish and French write it small, but not where a line begins.
  weekday: { ...globalSS.f_size36, ...globalSS.fw_600, textTransform: 'capitalize' },
});
