import dayjs from 'dayjs';
import { Text } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';

export interface Day<Item> {
  /** The local date; empty for what has no start. */
  key: string;
  data: Item[];
}

/** The days in the order in which they first occur, each with its items in their order. */
export function byDay<Item>(
  items: readonly Item[],
  dateOf: (item: Item) => string | null | undefined,
): Day<Item>[] {
  const days = new Map<string, Day<Item>>();
  for (const item of items) {
    const key = dateOf(item) ?? '';
    if (!days.has(key)) days.set(key, { key, data: [] });
    days.get(key)!.data.push(item);
  }
  return [...days.values()];
}

export const newestFirst = <Item,>(days: readonly Day<Item>[]): Day<Item>[] =>
  [...days].sort((one, other) => (one.key < other.key ? 1 : -1));

export const DayHeading = ({ date, testID }: { date: string; testID?: string }) => (
  <Text
    testID={testID}
    role="heading"
    aria-level={2}
    style={[globalSS.fs3point5, globalSS.fw_bold, globalSS.mv8]}
  >
    {date ? dayjs(date).format('ddd[,] MMM Do') : ''}
  </Text>
);
