import { fireEvent, render, screen } from '@testing-library/react-native';
import { FlatList, Text } from 'react-native';

import { HorizontalPager } from './HorizontalPager';

test('tells which item is in front: at first, after a turn, and when it has moved or another one has taken its place', () => {
  const heard: string[] = [];
  const pager = (names: string[]) => (
    <HorizontalPager
      dataList={names}
      width={100}
      initialIndex={1}
      keyExtractor={(name) => name}
      renderItem={({ item }) => <Text>{item}</Text>}
      itemChanged={({ index, item }) => heard.push(`${index} ${item}`)}
    />
  );
  const { rerender } = render(pager(['a', 'b', 'c']));
  const turn = (x: number) =>
    fireEvent.scroll(screen.UNSAFE_getByType(FlatList), { nativeEvent: { contentOffset: { x, y: 0 } } });
  turn(150);
  turn(175);
  expect(heard).toEqual(['1 b', '2 c']);
  // The last page has been dismissed, then the one before it.
  rerender(pager(['a', 'b']));
  rerender(pager(['a', 'd']));
  expect(heard.slice(2)).toEqual(['1 b', '1 d']);
  // Others have come before it, and gone again.
  rerender(pager(['b', 'c', 'a', 'd']));
  expect(heard.slice(4)).toEqual(['3 d']);
  turn(200);
  rerender(pager(['c', 'a', 'd']));
  expect(heard.slice(5)).toEqual(['2 a', '1 a']);
  rerender(pager(['a']));
  expect(screen.queryByTestId('Pagination Dot')).toBeNull();
});
