import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, type ReactNode } from 'react';
import { Text } from 'react-native';

import { settings } from '@/platform/settings';
import { MapView } from './MapView';
import { PlainMapNotice } from './PlainMapNotice';
import type { MapHandle } from './types';

const mockFit = jest.fn();
const mockPlaces: unknown[] = [];
let mockReady: () => void;
let mockInset: number;
jest.mock('react-native-maps', () => {
  const { useImperativeHandle } = jest.requireActual('react');
  return {
    __esModule: true,
    default: function Map({
      ref,
      onMapReady,
      mapPadding,
      children,
    }: {
      ref: never;
      onMapReady: () => void;
      mapPadding: { bottom: number };
      children: ReactNode;
    }) {
      useImperativeHandle(ref, () => ({ fitToCoordinates: mockFit }));
      mockReady = onMapReady;
      mockInset = mapPadding.bottom;
      return children;
    },
    Marker: ({ coordinate }: { coordinate: unknown }) => void mockPlaces.push(coordinate),
  };
});

test('a map that is fitted and padded at once is so when it is ready; the phone gets places and nothing else', () => {
  settings.HAS_MAPS_KEY = true;
  const map = createRef<MapHandle>();
  const pump = { identifier: 'pump', latitude: 53, longitude: 9, view: <Text>Pump</Text> };
  const region = { latitude: 0, longitude: 0, latitudeDelta: 5, longitudeDelta: 5 };
  render(<MapView ref={map} initialRegion={region} markers={[pump]} />);
  screen.rerender(<MapView ref={map} initialRegion={region} markers={[pump]} bottomInset={300} />);
  map.current!.fitToMarkers(['pump']);
  expect(mockFit).not.toHaveBeenCalled();
  expect(mockInset).toBe(0);
  act(() => mockReady());
  expect(mockInset).toBe(300);
  expect(mockFit.mock.calls[0][0][0]).toEqual({ latitude: 53, longitude: 9 });
  expect(mockPlaces[0]).toEqual({ latitude: 53, longitude: 9 });
});

test("without a key the phone's map is left alone: markers stand on a blank ground that says why, and can be moved", () => {
  settings.HAS_MAPS_KEY = false;
  mockPlaces.length = 0;
  const map = createRef<MapHandle>();
  const [pressed, moved] = [jest.fn(), jest.fn()];
  const markers = [
    { identifier: 'pump', latitude: 53, longitude: 9, view: <Text>Pump</Text>, onPress: pressed },
    { identifier: 'mill', latitude: 53.2, longitude: 9.2, view: <Text>Mill</Text> },
  ];
  const region = { latitude: 0, longitude: 0, latitudeDelta: 5, longitudeDelta: 5 };
  render(
    <PlainMapNotice value="No key">
      <MapView
        ref={map}
        testID="map"
        initialRegion={region}
        markers={markers}
        onRegionChangeComplete={moved}
      />
    </PlainMapNotice>,
  );
  map.current!.fitToMarkers(['pump', 'mill']);
  const ground = () => screen.getByTestId('map').props;
  act(() => ground().onLayout({ nativeEvent: { layout: { width: 360, height: 600 } } }));
  const middle = { latitude: expect.closeTo(53.1), longitude: expect.closeTo(9.1) };
  expect(moved.mock.calls).toEqual([[expect.objectContaining(middle), false]]);

  const finger = (pageX: number, pageY: number) => ({ nativeEvent: { touches: [], pageX, pageY } });
  ground().onTouchStart(finger(100, 100));
  act(() => ground().onResponderMove(finger(200, 200)));
  act(() => ground().onResponderRelease());
  expect(moved).toHaveBeenCalledTimes(2);
  const [dragged, byPerson] = moved.mock.lastCall;
  expect([dragged.latitude > 53.1, dragged.longitude < 9.1, byPerson]).toEqual([true, true, true]);

  fireEvent.press(screen.getByText('Pump'));
  expect(pressed).toHaveBeenCalled();
  expect(screen.getByText('No key')).toBeTruthy();
  expect(mockPlaces).toEqual([]);
});
