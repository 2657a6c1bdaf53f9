/*
 * Drives HorizontalPager, and at the end Pager, through new lists, widths and scroll events. The
 * first test feeds offsets by hand and collects what `itemChanged` reports. The second replaces
 * the scroll view's `scrollTo` with one that is limited by the content's size, to prove that jumps
 * wait until that size is there.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { FlatList, ScrollView, Text } from 'react-native';

import { HorizontalPager } from './HorizontalPager';
import { Pager } from './Pager';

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
  // At 1.5 pages neither neighbour is seen enough, so nothing is told. At 1.75 the distance to
  // page 2 is 0.25, within the 0.3 allowed, and c is in front.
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
  expect(screen.queryByTestId('Pagination Dot')).not.toBeOnTheScreen();
});

test('a page that has just come, or grown wider, is jumped to when it has its size', async () => {
  let [furthest, seen] = [0, 0];
  /** In Android's order: a scroll that comes along with a drawing is cut off at the content that stood there before. */
  const draw = async (change: () => void, content: number, width: number) => {
    change();
    const { scrollTo } = screen.UNSAFE_getByType(ScrollView).instance as ScrollView;
    // Still limited by the old `furthest` while `change` runs: a jump made too early lands short.
    jest.mocked(scrollTo).mockImplementation((to) => {
      seen = Math.min((to as { x: number }).x, furthest);
    });
    furthest = content - width;
    await act(() => new Promise(requestAnimationFrame));
    return seen / width;
  };

  const photos = (names: string, selectedIndex: number | null, width = 100) => (
    <HorizontalPager
      dataList={[...names]}
      width={width}
      keyExtractor={String}
      renderItem={() => null}
      selectedIndex={selectedIndex}
    />
  );
  expect(await draw(() => render(photos('b', null)), 100, 100)).toBe(0);
  expect(await draw(() => screen.rerender(photos('bc', 1)), 200, 100)).toBe(1);
  const list = screen.UNSAFE_getByType(FlatList);
  // The mocked `scrollTo` sends no event, so the pager must be told that c is in front.
  fireEvent.scroll(list, { nativeEvent: { contentOffset: { x: 100, y: 0 } } });
  // c moves from place 1 to 2 when a comes before it, and the pager follows without a
  // `selectedIndex`.
  expect(await draw(() => screen.rerender(photos('abc', null)), 300, 100)).toBe(2);
  expect(await draw(() => screen.rerender(photos('abc', null, 200)), 600, 200)).toBe(2);
  // c is gone, so b, now the last page, comes to the front.
  expect(await draw(() => screen.rerender(photos('ab', null, 200)), 600, 200)).toBe(1);
  screen.unmount();

  const turn = (width: number) => () =>
    fireEvent(screen.UNSAFE_getByType(ScrollView), 'layout', { nativeEvent: { layout: { width } } });
  // Pager doesn't scroll while its width is 0; the layout events below give it one.
  await draw(() => render(<Pager pages={['parts', 'signature']} page={1} />), 0, 100);
  expect(await draw(turn(100), 200, 100)).toBe(1);
  expect(await draw(turn(200), 400, 200)).toBe(1);
});
