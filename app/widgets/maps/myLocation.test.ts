/*
 * Checks that hiding the position while it is still being looked up discards the late answer, and
 * that asking again works as usual.
 */
import { act, renderHook } from '@testing-library/react-native';

import type { Region } from '@/platform/maps/types';
import { useMyLocation } from './myLocation';

/**
 * Holds the resolver of each lookup, so that the test decides when a position arrives. The mock
 * prefix lets the hoisted factory refer to it.
 */
const mockFound: ((region: Region) => void)[] = [];
jest.mock('@/app/widgets/position/getCurretLocationDetails', () => ({
  getCurretLocationDetails: () => new Promise<Region>((found) => mockFound.push(found)),
}));

test('a position that comes when the person has moved the map on neither takes it there nor follows the phone', async () => {
  const animateToRegion = jest.fn();
  const map = { current: { animateToRegion, fitToMarkers: jest.fn() } };
  const { result } = await renderHook(() => useMyLocation(map));
  await act(() => result.current.moveToCurrentLocation());
  // Leaving the fetching state runs the effect's cleanup, which makes the pending answer count for
  // nothing.
  await act(() => result.current.hide());
  const find = () => act(async () => mockFound.pop()!({} as Region));
  await find();
  expect(result.current.show).toBe(false);
  expect(animateToRegion).not.toHaveBeenCalled();

  await act(() => result.current.moveToCurrentLocation());
  await find();
  expect(result.current.show).toBe(true);
  expect(animateToRegion).toHaveBeenCalledTimes(1);
});
