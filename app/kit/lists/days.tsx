/*
 * Orders groups by comparing their keys as plain text, which puts a group with an empty key last,
 * and draws the heading for one date.
 */
import dayjs from 'dayjs';
import { Text } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import type { Group } from './groupBy';

/** Of groups whose key is a local date. */
export const newestFirst = <Item,>(days: readonly Group<Item>[]): Group<Item>[] =>
  [...days].sort((one, other) => (one.key < other.key ? 1 : -1));

/**
 * An empty `date`, the key that `groupBy` gives to rows without one, leaves the heading blank and
 * never reaches `dayjs`.
 */
export const DayHeading = ({ date, testID }: { date: string; testID?: string }) => (
  <Text
    testID={testID}
    role="heading"
    aria-level={2}
    style={[globalSS.fs3point5, globalSS.fw_bold, globalSS.mv8, globalSS.flex_shrink1]}
  >
    {date ? dayjs(date).format('ddd[,] MMM Do') : ''}
  </Text>
);
