/*
 * Checks which point `EditLocationMap` gives back when map movements and a late phone position
 * cross. The mocked map keeps its latest props so the test can fire region events itself, and the
 * mocked position waits until the test resolves it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import type { MapViewProps, Region } from '@/platform/maps/types';
import { EditLocationMap } from './EditLocationMap';

/**
 * Jest moves `jest.mock` above the imports and lets its factories use outside variables only when
 * their names begin with `mock`.
 */
let mockMap: MapViewProps;
const mockAnimate = jest.fn();
jest.mock('@/platform/maps/MapView', () => ({
  MapView: function Map(props: MapViewProps) {
    mockMap = props;
    jest
      .requireActual('react')
      .useImperativeHandle(props.ref, () => ({ animateToRegion: mockAnimate, fitToMarkers: jest.fn() }));
    return null;
  },
}));
let mockFound: (region: Region) => void;
jest.mock('@/app/widgets/position/getCurretLocationDetails', () => ({
  getCurretLocationDetails: () => new Promise<Region>((found) => (mockFound = found)),
}));

const near = { latitudeDelta: 0.005, longitudeDelta: 0.005 };
const start = { latitude: 10, longitude: 20 };
const gate = { latitude: 11, longitude: 21 };

test('what lies under the pin counts, also while the map glides on, and no late position takes it away', async () => {
  const closed = jest.fn();
  await render(<EditLocationMap {...start} moveToCurrentLoc onModalClosed={closed} />);
  // Save stays disabled until a completed region is reported. The false marks a change not made by
  // the person.
  await act(() => mockMap.onRegionChangeComplete!({ ...start, ...near }, false));
  await act(() => mockMap.onRegionChange!({ ...gate, ...near }, true));
  await act(async () => mockFound({ latitude: 50, longitude: 8, ...near }));
  expect(mockAnimate).not.toHaveBeenCalled();
  await fireEvent.press(screen.getByTestId('Save'));
  expect(closed).toHaveBeenCalledWith(gate);

  // Two presses before a position arrives must glide the map only once.
  await fireEvent.press(screen.getByTestId('My Location'));
  await fireEvent.press(screen.getByTestId('My Location'));
  await act(async () => mockFound({ latitude: 50, longitude: 8, ...near }));
  expect(mockAnimate).toHaveBeenCalledTimes(1);
});
