/*
 * Runs MapView against a mock of react-native-maps and checks what it hands to the phone's map,
 * and when. The mocked components copy their latest props into module variables, which the tests
 * read and through which they call back as the phone would. A mocked map is ready only once a test
 * calls mockReady, so waiting and giving up are played through with fake timers. Settings and
 * records are shared: each test sets HAS_MAPS_KEY itself, and some clear a record before counting.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, type ReactNode } from 'react';
import { Text } from 'react-native';
import type { MapMarkerProps } from 'react-native-maps';

import { settings } from '@/platform/settings';
import { MapView } from './MapView';
import { PlainMapNotice } from './PlainMapNotice';
import type { MapHandle, Region } from './types';

/**
 * Jest lifts jest.mock above the imports and lets its factory use outer variables only when their
 * names begin with "mock", hence the prefix.
 */
const mockFit = jest.fn();
const mockFollow = jest.fn();
const mockPlaces: unknown[] = [];
let mockChildren: { key: string }[];
/** The pins that the phone is drawing again, and how often it was told to. */
const mockTracked = new Set<string>();
const mockRedraw = jest.fn();
let mockReady: () => void;
let mockInset: number;
/** Null while there is none. */
let mockMap: null | {
  initialRegion: Region;
  onRegionChangeComplete: (region: Region, details: { isGesture: boolean }) => void;
  onUserLocationChange: (event: { nativeEvent: object }) => void;
};
jest.mock('react-native-maps', () => {
  const { useEffect, useImperativeHandle } = jest.requireActual('react');
  return {
    __esModule: true,
    default: function Map({
      ref,
      initialRegion,
      onRegionChangeComplete,
      onUserLocationChange,
      onMapReady,
      onLayout,
      mapPadding,
      children,
    }: {
      ref: never;
      onMapReady: () => void;
      onLayout: (event: object) => void;
      mapPadding: { bottom: number };
      children: ReactNode;
    } & NonNullable<typeof mockMap>) {
      // Without a dependency list this runs after each render, so mockMap holds the newest
      // callbacks. The cleanup puts null there: on a rerender the effect fills it again at once,
      // after an unmount it stays null, which shows the tests that the map is gone.
      useEffect(() => {
        mockMap = { initialRegion, onRegionChangeComplete, onUserLocationChange };
        return () => void (mockMap = null);
      });
      useImperativeHandle(ref, () => ({ fitToCoordinates: mockFit, animateCamera: mockFollow }));
      // The layout comes before readiness; its height of 600 bounds the padding.
      mockReady = () => {
        onLayout({ nativeEvent: { layout: { width: 360, height: 600 } } });
        onMapReady();
      };
      mockInset = mapPadding.bottom;
      mockChildren = children as never;
      return children;
    },
    Marker({
      ref,
      coordinate,
      identifier,
      tracksViewChanges,
    }: MapMarkerProps & { ref: never; identifier: string }) {
      useImperativeHandle(ref, () => ({ redraw: () => mockRedraw(identifier) }));
      mockPlaces.push(coordinate);
      // A pin is in the set only while its latest render asked for tracking: the set tells a
      // state, not a history.
      mockTracked[tracksViewChanges ? 'add' : 'delete'](identifier);
    },
    Polyline: () => null,
  };
});

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a map that is fitted and padded at once is so when it is ready; the phone gets places and nothing else', () => {
  settings.HAS_MAPS_KEY = true;
  const map = createRef<MapHandle>();
  const pump = { identifier: 'pump', latitude: 53, longitude: 9, view: <Text>Pump</Text> };
  const region = { latitude: 0, longitude: 0, latitudeDelta: 5, longitudeDelta: 5 };
  render(<MapView ref={map} initialRegion={region} markers={[pump]} />);
  screen.rerender(<MapView ref={map} initialRegion={region} markers={[pump]} bottomInset={300} />);
  // Asked for more than there is, it must leave some room, or the phone's map ends the app.
  const padding = { top: 500, right: 0, bottom: 0, left: 0 };
  // The inset takes 300 of the 600 in height, so 300 remain and a top of 500 can't fit. What
  // reaches the phone has to add up to less than 250, which leaves over 50 for the pin.
  act(() => map.current!.fitToMarkers(['pump'], { padding }));
  expect(mockFit).not.toHaveBeenCalled();
  expect(mockInset).toBe(0);
  act(() => mockReady());
  expect(mockInset).toBe(300);
  act(() => jest.advanceTimersByTime(500));
  const [[places, { edgePadding }]] = mockFit.mock.calls;
  // An identifier or a view among the fields would fail here: only the coordinate may cross over
  // to the phone.
  expect(places[0]).toEqual({ latitude: 53, longitude: 9 });
  expect(edgePadding.top + edgePadding.bottom).toBeLessThan(250);
  expect(mockPlaces[0]).toEqual({ latitude: 53, longitude: 9 });
});

test('the first steps of the phone do not end the zoom to its position', () => {
  settings.HAS_MAPS_KEY = true;
  const region = { latitude: 0, longitude: 0, latitudeDelta: 5, longitudeDelta: 5 };
  render(<MapView initialRegion={region} showsUserLocation followsUserLocation />);
  // The same step is given twice: just after the start it must leave the camera alone, 5000 ms
  // later it must move it.
  const step = () => mockMap!.onUserLocationChange({ nativeEvent: { coordinate: region } });
  step();
  expect(mockFollow).not.toHaveBeenCalled();
  jest.advanceTimersByTime(5000);
  step();
  expect(mockFollow).toHaveBeenCalledTimes(1);
});

test('the phone gets what is new behind what is there, and draws a pin again whose looks have changed', () => {
  settings.HAS_MAPS_KEY = true;
  const region = { latitude: 0, longitude: 0, latitudeDelta: 5, longitudeDelta: 5 };
  const [start, end] = [
    { latitude: 53, longitude: 9 },
    { latitude: 54, longitude: 9 },
  ];
  // Each call builds new view elements, so a pin has to count as changed by what its view holds,
  // not by identity. Being selected turns numberOfLines from 1 to 2, the one difference in looks.
  const show = (identifiers: string[], selected?: string, coordinates = [start]) =>
    screen.rerender(
      <MapView
        initialRegion={region}
        lines={[{ coordinates, color: 'blue', width: 3 }]}
        markers={identifiers.map((identifier) => ({
          ...start,
          identifier,
          view: <Text numberOfLines={identifier === selected ? 2 : 1} />,
        }))}
      />,
    );
  const keys = () => mockChildren.map(({ key }) => key);
  const isAgain = (identifier: string) => mockTracked.has(identifier);

  render(<Text />);
  show(['mill', 'pump']);
  act(() => jest.advanceTimersByTime(1000));
  expect([keys(), isAgain('mill')]).toEqual([['mill', 'pump'], false]);
  show(['crane', 'pump', 'mill'], 'mill', [start, end]);
  // The markers came as crane, pump, mill, yet mill and pump keep their places and the new ones
  // follow. The line is new as well: with a single point it was left out before.
  expect(keys()).toEqual(['mill', 'pump', 'line 0', 'crane']);
  expect([isAgain('mill'), isAgain('pump')]).toEqual([true, false]);
  mockRedraw.mockClear();
  act(() => jest.advanceTimersByTime(1000));
  expect(mockRedraw.mock.calls).toEqual([['mill'], ['crane']]);
  show(['crane', 'mill'], 'mill', [start, end]);
  expect([keys(), isAgain('mill')]).toEqual([['mill', 'line 0', 'crane'], false]);
});

test("another screen ends the phone's map; on return there is a new one, where the person had left it", () => {
  settings.HAS_MAPS_KEY = true;
  const hear: Record<string, () => void> = {};
  let isFocused = true;
  const navigation = {
    isFocused: () => isFocused,
    addListener: (event: string, listener: () => void) => void (hear[event] = listener),
  };
  const map = createRef<MapHandle>();
  const opening = { latitude: 0, longitude: 0, latitudeDelta: 5, longitudeDelta: 5 };
  // The inset equals the number of pins, so a 2 after the return shows that the new map got the
  // props of a rerender made while there was none.
  const mapWith = (...identifiers: string[]) => (
    <NavigationContext value={navigation as never}>
      <MapView
        ref={map}
        initialRegion={opening}
        bottomInset={identifiers.length}
        markers={identifiers.map((identifier) => ({
          identifier,
          latitude: 53,
          longitude: 9,
          view: <Text />,
        }))}
      />
    </NavigationContext>
  );
  const turn = (event: 'blur' | 'focus') =>
    act(() => {
      isFocused = event === 'focus';
      hear[event]!();
    });
  mockFit.mockClear();
  render(mapWith('mill', 'pump', 'crane'));
  act(() => map.current!.fitToMarkers(['mill']));
  act(() => mockReady());
  act(() => jest.advanceTimersByTime(500));
  const left = { latitude: 53, longitude: 9, latitudeDelta: 1, longitudeDelta: 1 };
  act(() => mockMap!.onRegionChangeComplete(left, { isGesture: true }));

  turn('blur');
  expect(mockMap).toBeNull();
  screen.rerender(mapWith('crane', 'pump'));
  turn('focus');
  expect(mockMap!.initialRegion).toEqual(left);
  expect(mockInset).toBe(2);
  // Mill went while there was no map. Pump still stands before crane, as in the first render,
  // though the props now name crane first.
  expect(mockChildren.map(({ key }) => key)).toEqual(['pump', 'crane']);
  act(() => mockReady());
  act(() => jest.advanceTimersByTime(500));
  // Still the single fit from before the blur: repeating it would lose the region where the person
  // had left the map.
  expect(mockFit).toHaveBeenCalledTimes(1);

  // One that doesn't come is tried again.
  turn('blur');
  turn('focus');
  // mockReady isn't called this time, so the wait runs out and the map is taken away until the
  // next focus.
  act(() => jest.advanceTimersByTime(11_000));
  expect(mockMap).toBeNull();
  turn('blur');
  turn('focus');
  expect(mockMap!.initialRegion).toEqual(left);
});

test('a map that never comes gives way to a plain one, on which nobody has chosen a place yet', () => {
  settings.HAS_MAPS_KEY = true;
  const [map, heard] = [createRef<MapHandle>(), jest.fn()];
  const opening = { latitude: 0, longitude: 0, latitudeDelta: 5, longitudeDelta: 5 };
  const pump = { identifier: 'pump', latitude: 53, longitude: 9, view: <Text>Pump</Text> };
  render(
    <PlainMapNotice value="No map">
      <MapView
        ref={map}
        testID="map"
        initialRegion={opening}
        markers={[pump]}
        onRegionChangeComplete={heard}
      />
    </PlainMapNotice>,
  );
  act(() => jest.advanceTimersByTime(9000));
  expect(screen.queryByText('No map')).not.toBeOnTheScreen();
  act(() => jest.advanceTimersByTime(2000));
  expect(screen.getByText('No map')).toBeTruthy();
  const layout = { nativeEvent: { layout: { width: 360, height: 600 } } };
  act(() => screen.getByTestId('map').props.onLayout(layout));
  // Being laid out is no choice of a place, so the opening region isn't reported. The fit below
  // is, with false because no finger made it.
  expect(heard).not.toHaveBeenCalled();
  act(() => map.current!.fitToMarkers(['pump']));
  expect(heard.mock.calls).toEqual([[expect.objectContaining({ longitude: expect.closeTo(9) }), false]]);
});

test("without a key the phone's map is left alone: markers stand on a blank ground that says why, and can be moved", () => {
  settings.HAS_MAPS_KEY = false;
  // Emptied in place, since the mocked Marker pushes into this very array; the last line then
  // proves that none was drawn.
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
        // Android ends the app at a line without a second point.
        lines={[0, 1, 2].map((points) => ({
          coordinates: markers.slice(0, points),
          color: 'blue',
          width: 3,
        }))}
        onRegionChangeComplete={moved}
      />
    </PlainMapNotice>,
  );
  // Asked before the ground has a size, the fit waits for the layout and is reported once.
  act(() => map.current!.fitToMarkers(['pump', 'mill']));
  const ground = () => screen.getByTestId('map').props;
  act(() => ground().onLayout({ nativeEvent: { layout: { width: 360, height: 600 } } }));
  // Somewhat above their middle, since pins stand on their places.
  const middle = { latitude: expect.closeTo(53.1, 1), longitude: expect.closeTo(9.1) };
  // One digit allows less than 0.05 around 53.1, room for the shift upwards; the longitude, with
  // the usual two, has to be within 0.005 of 9.1.
  expect(moved.mock.calls).toEqual([[expect.objectContaining(middle), false]]);

  const finger = (pageX: number, pageY: number) => ({ nativeEvent: { touches: [], pageX, pageY } });
  ground().onTouchStart(finger(100, 100));
  act(() => ground().onResponderMove(finger(200, 200)));
  act(() => ground().onResponderRelease());
  // The finger pulls the ground 100 to the right and 100 down, so the middle comes to lie further
  // north and west. The whole drag gives one report, marked as the person's.
  expect(moved).toHaveBeenCalledTimes(2);
  const [dragged, byPerson] = moved.mock.lastCall;
  expect([dragged.latitude > 53.1, dragged.longitude < 9.1, byPerson]).toEqual([true, true, true]);

  fireEvent.press(screen.getByText('Pump'));
  expect(pressed).toHaveBeenCalled();
  expect(screen.getByText('No key')).toBeTruthy();
  expect(mockPlaces).toEqual([]);
});
