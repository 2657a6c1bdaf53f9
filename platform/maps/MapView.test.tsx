import { act, render } from '@testing-library/react-native';
import { createRef, type ReactNode } from 'react';
import { Text } from 'react-native';

import { MapView } from './MapView';
import type { MapHandle } from './types';

const mockFit = jest.fn();
const mockPlaces: unknown[] = [];
let mockReady: () => void;
jest.mock('react-native-maps', () => {
  const { useImperativeHandle } = jest.requireActual('react');
  return {
    __esModule: true,
    default: function Map({
      ref,
      onMapReady,
      children,
    }: {
      ref: never;
      onMapReady: () => void;
      children: ReactNode;
    }) {
      useImperativeHandle(ref, () => ({ fitToCoordinates: mockFit }));
      mockReady = onMapReady;
      return children;
    },
    Marker: ({ coordinate }: { coordinate: unknown }) => void mockPlaces.push(coordinate),
  };
});

test('a map that is fitted at once is fitted when it is ready; the phone gets places and nothing else', () => {
  const map = createRef<MapHandle>();
  const pump = { identifier: 'pump', latitude: 53, longitude: 9, view: <Text>Pump</Text> };
  const region = { latitude: 0, longitude: 0, latitudeDelta: 5, longitudeDelta: 5 };
  render(<MapView ref={map} initialRegion={region} markers={[pump]} />);
  map.current!.fitToMarkers(['pump']);
  expect(mockFit).not.toHaveBeenCalled();
  act(() => mockReady());
  expect(mockFit.mock.calls[0][0][0]).toEqual({ latitude: 53, longitude: 9 });
  expect(mockPlaces[0]).toEqual({ latitude: 53, longitude: 9 });
});
