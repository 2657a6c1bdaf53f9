/*
 * Shows one figure with its title and icon as a button. The card reads its own figure by `id`
 * through `readHomeCount`, and reads it again when the user, the download state, the start of the
 * week, the visit or the day changes. The result is either a number or a set of weekly hours, and
 * `Value` chooses how to show it, including the states of waiting and failure.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Spinner } from '@/app/kit/controls/Spinner';
import { useRead } from '@/app/kit/hooks/useRead';
import { useShownValue } from '@/app/kit/hooks/useShownValue';
import { useToday } from '@/app/kit/hooks/useToday';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { shownNumber } from '@/app/strings/decimalMark';
import type { HomeItem } from './getHomeScreenData';
import { readHomeCount, type WeeklyHours } from './readHomeCount';

const Hours = ({ icon, color, hours }: { icon: string; color: string; hours: number }) => (
  <Row style={styles.status}>
    <Icon name={icon} size={20} color={color} />
    <Text style={[styles.value, { color }]}>{shownNumber(hours)}</Text>
  </Row>
);

/**
 * Submitted and approved hours are shown even at 0. Rejected hours appear from 1 upwards, so the
 * third figure is usually there only when something needs attention.
 */
const WeeklyHoursRow = ({ submitted, approved, rejected }: WeeklyHours) => (
  <Row style={styles.hours}>
    <Hours icon={Images.CHECK_CIRCLE_OUTLINE} color={globalStyles.colorAction} hours={submitted} />
    <Hours icon={Images.CHECK_CIRCLE} color={globalStyles.colorBlack} hours={approved} />
    {rejected >= 1 ? (
      <Hours icon={Images.CLOSE_CIRCLE} color={globalStyles.colorError} hours={rejected} />
    ) : null}
  </Row>
);

/**
 * The order of the checks matters: hours are told from a plain count by being an object, then a
 * missing value means waiting unless the read has failed. What is left is a count, or a dash after
 * a failure. `??` and not `||` keeps a count of 0 visible as 0.
 */
function Value({ value, failed }: { value: number | WeeklyHours | undefined; failed: boolean }) {
  if (typeof value === 'object') return <WeeklyHoursRow {...value} />;
  if (value === undefined && !failed) {
    return <Spinner {...testProps('loader')} size="small" style={styles.loader} />;
  }
  return <Text style={[styles.value, globalSS.color_action]}>{value ?? '–'}</Text>;
}

interface HomeCardProps {
  item: HomeItem;
  /**
   * Called on a press anywhere on the card, as the whole card is one button.
   */
  onPress: () => void;
  /** Counts anew when it changes. */
  visits: number;
}

/** A figure of the user's day or week, and the way to the work behind it. */
export function HomeCard({ item: { id, title, subTitle, icon }, onPress, visits }: HomeCardProps) {
  const user = useShownValue(useAppSelector((state) => state.currentUser));
  const isDownloading = useShownValue(useAppSelector((state) => state.downloading.isDownloading));
  const weekStart = useAppSelector((state) => state.globalSettings.dayStartSetting.value);
  // Only `id` and `user` go into the read. The other entries are listed because a change in any of
  // them can make the figure out of date. `useToday` is a hook, so this list has to be built on
  // every render, never behind a condition.
  const { value, error } = useRead(
    () => readHomeCount(id, user),
    [id, user, isDownloading, weekStart, visits, useToday()],
  );
  // Screen readers get the bare figures as the value: hours of 32, 8 and 0 become "32, 8, 0",
  // including rejected hours that the card leaves out. Until there is a value the text is empty.
  return (
    <Pressable
      {...testProps(title)}
      accessibilityValue={{
        text: String((typeof value === 'object' ? Object.values(value).join(', ') : value) ?? ''),
      }}
      onPress={onPress}
      style={styles.card}
    >
      <Icon name={icon} size={75} color={globalStyles.colorAction} />
      <View style={styles.texts}>
        <Text style={[globalSS.fs3point5, globalSS.fw_bold]}>{title}</Text>
        <Value value={value} failed={Boolean(error)} />
        <Text style={[globalSS.fs3, globalSS.color_label_secondary]}>{subTitle}</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { ...globalSS.card, flexDirection: 'row', alignItems: 'center', marginHorizontal: 12, marginTop: 12 },
  texts: { flex: 1, justifyContent: 'space-between', gap: 4, paddingLeft: 16 },
  value: { ...globalSS.fs4point5, ...globalSS.fw_bold },
  hours: { columnGap: 16, flexWrap: 'wrap' },
  status: { gap: 4 },
  loader: { width: 25, height: 25 },
});
