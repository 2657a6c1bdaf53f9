/*
 * Renders FlatListBase with a hundred rows, then with changing lengths. A mock inside a memoRow
 * cell records which rows are drawn again after a press. The end event is fired by hand, since no
 * real scrolling happens here.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { FlatList, Text } from 'react-native';

import { FlatListBase } from './FlatListBase';
import { memoRow } from './memoRow';

const names = (length: number) => Array.from({ length }, (_, index) => `Row ${index}`);

test('a tick draws its row alone, and the other rows still call the newest handler', () => {
  const drawn = jest.fn();
  const Cell = memoRow(
    ({ name, isTicked, onPress }: { name: string; isTicked: boolean; onPress: () => void }) => {
      drawn(name);
      return <Text onPress={onPress}>{isTicked ? `${name} ticked` : name}</Text>;
    },
  );
  function Ticks() {
    const [ticked, setTicked] = useState<string[]>([]);
    return (
      <FlatListBase
        data={names(100)}
        keyExtractor={String}
        renderItem={({ item }) => (
          <Cell name={item} isTicked={ticked.includes(item)} onPress={() => setTicked([...ticked, item])} />
        )}
      />
    );
  }
  render(<Ticks />);
  drawn.mockClear();
  fireEvent.press(screen.getByText('Row 3'));
  // Row 99 wasn't drawn again by the first tick. With the handler from its first drawing it would
  // still see an empty `ticked`, and Row 3 would lose its tick.
  fireEvent.press(screen.getByText('Row 99'));
  expect(drawn.mock.calls).toEqual([['Row 3'], ['Row 99']]);
  expect(screen.getAllByText(/ticked/)).toHaveLength(2);
});

test('the end is told once for the rows that are there, and never for none', () => {
  const onEndReached = jest.fn();
  const list = (length: number) => (
    <FlatListBase
      data={names(length)}
      keyExtractor={String}
      renderItem={() => null}
      onEndReached={onEndReached}
    />
  );
  render(list(0));
  const told = [0, 5, 5, 10, 5].map((length) => {
    screen.rerender(list(length));
    fireEvent(screen.UNSAFE_getByType(FlatList), 'endReached');
    return onEndReached.mock.calls.length;
  });
  // Five rows drawn twice are told once. After ten, five count as new again, so the total ends at
  // 3.
  expect(told).toEqual([0, 1, 1, 2, 3]);
});
