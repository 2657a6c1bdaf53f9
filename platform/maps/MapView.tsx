import { NavigationContext } from '@react-navigation/native';
import { type ReactElement, useContext, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import GoogleMap, {
  type MapMarker as MarkerHandle,
  Marker,
  Polyline,
  PROVIDER_GOOGLE,
} from 'react-native-maps';
import { shallowEqual } from 'react-redux';

import { settings } from '@/platform/settings';
import { PlainMap } from './PlainMap';
import { markerPadding, type Size } from './projection';
import type { Coordinate, MapHandle, MapMarker, MapViewProps } from './types';
import { useMapHandle } from './useMapHandle';

/** After so many milliseconds a marker's view is drawn for certain, and the map keeps its picture. */
const DRAWN = 500;

/** After so many milliseconds the map has taken what changed with a move: it hears of the move first, and a new padding ends it. */
const CHANGED = 100;

/** After so many milliseconds on the screen again, a map has its pins back for certain, if it ever gave them up. */
const BACK = 3000;

/** Only this reaches the phone: whatever else an object with a place holds, such as a view, can't be handed over. */
const placeOf = ({ latitude, longitude }: Coordinate): Coordinate => ({ latitude, longitude });

/** A map fitted to one place alone would show a few metres of it. */
const around = ({ latitude, longitude }: Coordinate): Coordinate[] => [
  { latitude: latitude - 0.001, longitude: longitude - 0.001 },
  { latitude: latitude + 0.001, longitude: longitude + 0.001 },
];

/** Whether two drawings of a pin look the same, which takes plain inputs such as its size and colour. */
const looksAlike = (one: ReactElement<object>, other: ReactElement<object>) =>
  one.type === other.type && shallowEqual(one.props, other.props);

function PictureMarker({ marker }: { marker: MapMarker }) {
  const { view } = marker;
  const pin = useRef<MarkerHandle>(null);
  const [drawn, setDrawn] = useState<MapMarker['view'] | null>(null);
  const isDrawn = drawn !== null && looksAlike(drawn, view);
  useEffect(() => {
    if (isDrawn) return;
    const timer = setTimeout(() => {
      // By itself the map sees that a view has another size, but not that its colour is another one.
      pin.current?.redraw();
      setDrawn(view);
    }, DRAWN);
    return () => clearTimeout(timer);
  }, [isDrawn, view]);
  return (
    <Marker
      ref={pin}
      identifier={marker.identifier}
      testID={marker.identifier}
      coordinate={placeOf(marker)}
      zIndex={marker.zIndex}
      tracksViewChanges={!isDrawn}
      onPress={marker.onPress && (() => marker.onPress?.())}
    >
      {view}
    </Marker>
  );
}

/**
 * In the order in which they came. The phone's map keeps a list of its own, in which whatever is put in before others
 * takes the place of a neighbour (`safeAddFeature`), and the neighbour's pin is lost. So what is new comes last.
 */
function useOrderOfArrival(children: readonly ReactElement[]): ReactElement[] {
  const [arrived, setArrived] = useState<readonly string[]>([]);
  const byKey = new Map(children.map((child) => [child.key!, child]));
  const order = [...new Set([...arrived.filter((key) => byKey.has(key)), ...byKey.keys()])];
  if (!shallowEqual(order, arrived)) setArrived(order);
  return order.map((key) => byKey.get(key)!);
}

/**
 * Below another screen the phone's map gives up what it shows, and takes the same back once it is shown again and ready.
 * What is taken out before that stays on the map for ever, and later pins take the places of others.
 */
function useHeldWhileAway(children: readonly ReactElement[]) {
  const navigation = useContext(NavigationContext);
  const [held, setHeld] = useState<readonly ReactElement[] | null>(null);
  const hold = useEffectEvent(() => setHeld((before) => before ?? children));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const stops = [
      navigation?.addListener('blur', () => {
        clearTimeout(timer);
        hold();
      }),
      navigation?.addListener('focus', () => (timer = setTimeout(() => setHeld(null), BACK))),
    ];
    return () => {
      clearTimeout(timer);
      for (const stop of stops) stop?.();
    };
  }, [navigation]);
  return { shown: held ?? children, letGo: () => setHeld(null) };
}

export function MapView({ lines = [], ...props }: MapViewProps) {
  // A line of a single point shows nothing, and without any it is no line to the phone, which then ends the app.
  const drawn = lines.filter(({ coordinates }) => coordinates.length > 1);
  return settings.HAS_MAPS_KEY ? (
    <PhoneMap {...props} lines={drawn} />
  ) : (
    <PlainMap {...props} lines={drawn} />
  );
}

function PhoneMap({
  ref,
  markers = [],
  lines = [],
  bottomInset = 0,
  mapType = 'satellite',
  toolbarEnabled = false,
  showsUserLocation = false,
  followsUserLocation = false,
  onPress,
  onLongPress,
  onRegionChangeComplete,
  ...others
}: MapViewProps) {
  const map = useRef<GoogleMap>(null);
  const [isReady, setIsReady] = useState(false);
  // A padding that changes between the layout and the map's arrival ends the app (`applyBaseMapPadding`).
  const [firstInset] = useState(bottomInset);
  const [size, setSize] = useState<Size | null>(null);
  const handle = useMemo((): MapHandle | null => {
    if (!isReady || !size) return null;
    const move = (make: (map: GoogleMap) => void) =>
      setTimeout(() => {
        if (map.current) make(map.current);
      }, CHANGED);
    return {
      animateToRegion({ latitudeDelta, longitudeDelta, ...place }, duration = 500) {
        move((now) => now.animateToRegion({ ...placeOf(place), latitudeDelta, longitudeDelta }, duration));
      },
      // By their places, since markers that have only just been drawn aren't known to the map yet.
      fitToMarkers(identifiers, { padding, animated = true } = {}) {
        const places = markers.filter(({ identifier }) => identifiers.includes(identifier)).map(placeOf);
        if (places.length === 0) return;
        const edgePadding = markerPadding({ ...size, height: size.height - bottomInset }, padding);
        move((now) => now.fitToCoordinates([...places, ...around(places[0]!)], { edgePadding, animated }));
      },
    };
  }, [isReady, size, markers, bottomInset]);
  useMapHandle(ref, handle);
  const { shown, letGo } = useHeldWhileAway([
    ...lines.map(({ coordinates, color, width }, index) => (
      <Polyline
        key={`line ${index}`}
        coordinates={coordinates.map(placeOf)}
        strokeColor={color}
        strokeWidth={width}
        zIndex={index}
      />
    )),
    ...markers.map((marker) => <PictureMarker key={marker.key ?? marker.identifier} marker={marker} />),
  ]);
  const children = useOrderOfArrival(shown);
  return (
    <GoogleMap
      {...others}
      ref={map}
      onMapReady={() => {
        setIsReady(true);
        letGo();
      }}
      onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}
      provider={PROVIDER_GOOGLE}
      style={StyleSheet.absoluteFill}
      mapType={mapType}
      mapPadding={{ top: 0, right: 0, bottom: isReady ? bottomInset : firstInset, left: 0 }}
      toolbarEnabled={toolbarEnabled}
      zoomControlEnabled={false}
      rotateEnabled={false}
      moveOnMarkerPress={false}
      showsMyLocationButton={false}
      showsUserLocation={showsUserLocation}
      onUserLocationChange={({ nativeEvent }) => {
        if (!followsUserLocation || !showsUserLocation || !nativeEvent.coordinate) return;
        map.current?.animateCamera({ center: nativeEvent.coordinate });
      }}
      onPress={({ nativeEvent }) => {
        // Markers are heard of here as well.
        if (nativeEvent.action !== 'marker-press') onPress?.(nativeEvent.coordinate);
      }}
      onLongPress={({ nativeEvent }) => onLongPress?.(nativeEvent.coordinate)}
      onRegionChangeComplete={(region, details) =>
        onRegionChangeComplete?.(region, details.isGesture ?? false)
      }
    >
      {children}
    </GoogleMap>
  );
}
