import { type ReactElement, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import GoogleMap, {
  type MapMarker as MarkerHandle,
  Marker,
  Polyline,
  PROVIDER_GOOGLE,
} from 'react-native-maps';
import { shallowEqual } from 'react-redux';

import { settings } from '@/platform/settings';
import { useIsInFront } from '@/platform/useIsInFront';
import { PlainMap } from './PlainMap';
import { markerPadding, type Size } from './projection';
import type { Coordinate, MapHandle, MapMarker, MapViewProps } from './types';
import { ARRIVAL, useMapHandle } from './useMapHandle';

/** After so many milliseconds a marker's view is drawn for certain, and the map keeps its picture. */
const DRAWN = 500;

/** After so many milliseconds the map has taken what changed with a move: it hears of the move first, and a new padding ends it. */
const CHANGED = 100;

/** A phone without Google's services never gets a map ready. Seconds. */
const PATIENCE = 10;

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

export function MapView({ lines = [], ...props }: MapViewProps) {
  // A line of a single point shows nothing, and without any it is no line to the phone, which then ends the app.
  const drawn = lines.filter(({ coordinates }) => coordinates.length > 1);
  return settings.HAS_MAPS_KEY ? (
    <PhoneMap {...props} lines={drawn} />
  ) : (
    <PlainMap {...props} lines={drawn} />
  );
}

/** Whether a map has come since the app began. Then one that didn't is worth another try. */
let hasCome = false;

/** Whether a map that is awaited for so long never comes. The seconds count only while the app is in front. */
function useIsMissing(isAwaited: boolean): boolean {
  const [isMissing, setIsMissing] = useState(false);
  if (isMissing && !isAwaited && hasCome) setIsMissing(false);
  useEffect(() => {
    if (!isAwaited) return;
    let seconds = 0;
    const clock = setInterval(() => {
      seconds += 1;
      if (seconds >= PATIENCE) setIsMissing(true);
    }, 1000);
    return () => clearInterval(clock);
  }, [isAwaited]);
  return isMissing;
}

/**
 * The phone's own map is there only while its screen is in front. When that is covered, the phone takes the map down, and
 * each return would build one more over it, of which only the last is ever ended.
 */
function PhoneMap({ ref, ...props }: MapViewProps) {
  const { markers = [], lines = [], bottomInset = 0, onPress, onLongPress } = props;
  const { onRegionChange, onRegionChangeComplete } = props;
  const { showsUserLocation = false, followsUserLocation = false } = props;
  const shownAt = useRef(0);
  useEffect(() => {
    shownAt.current = Date.now();
  }, [showsUserLocation]);
  const map = useRef<GoogleMap>(null);
  const isInFront = useIsInFront();
  const [isReady, setIsReady] = useState(false);
  if (isReady && !isInFront) setIsReady(false);
  const isMissing = useIsMissing(isInFront && !isReady);
  const [plainMap, setPlainMap] = useState<MapHandle | null>(null);
  /** Where the person has left it. */
  const [region, setRegion] = useState(props.initialRegion);
  // A padding that changes between the layout and the map's arrival ends the app (`applyBaseMapPadding`).
  const [firstInset, setFirstInset] = useState(bottomInset);
  if (!isInFront && firstInset !== bottomInset) setFirstInset(bottomInset);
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
  const endMove = useMapHandle(ref, isMissing ? plainMap : handle);
  const children = useOrderOfArrival([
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
  if (isMissing) return <PlainMap {...props} ref={setPlainMap} />;
  if (!isInFront) return <View style={StyleSheet.absoluteFill} />;
  return (
    <GoogleMap
      ref={map}
      testID={props.testID}
      initialRegion={region}
      onMapReady={() => {
        hasCome = true;
        setIsReady(true);
        onRegionChangeComplete?.(region, false);
      }}
      onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}
      provider={PROVIDER_GOOGLE}
      style={StyleSheet.absoluteFill}
      mapType={props.mapType ?? 'satellite'}
      mapPadding={{ top: 0, right: 0, bottom: isReady ? bottomInset : firstInset, left: 0 }}
      toolbarEnabled={props.toolbarEnabled ?? false}
      minZoomLevel={props.minZoomLevel}
      maxZoomLevel={props.maxZoomLevel}
      zoomEnabled={props.zoomEnabled}
      scrollEnabled={props.scrollEnabled}
      zoomControlEnabled={false}
      rotateEnabled={false}
      moveOnMarkerPress={false}
      showsMyLocationButton={false}
      showsUserLocation={showsUserLocation}
      onUserLocationChange={({ nativeEvent }) => {
        if (!followsUserLocation || !showsUserLocation || !nativeEvent.coordinate) return;
        if (Date.now() - shownAt.current < ARRIVAL) return;
        map.current?.animateCamera({ center: nativeEvent.coordinate });
      }}
      onPress={({ nativeEvent }) => {
        // Markers are heard of here as well.
        if (nativeEvent.action !== 'marker-press') onPress?.(nativeEvent.coordinate);
      }}
      onLongPress={({ nativeEvent }) => onLongPress?.(nativeEvent.coordinate)}
      onRegionChange={onRegionChange && ((now, { isGesture = false }) => onRegionChange(now, isGesture))}
      onRegionChangeComplete={(now, details) => {
        endMove();
        setRegion(now);
        onRegionChangeComplete?.(now, details.isGesture ?? false);
      }}
    >
      {children}
    </GoogleMap>
  );
}
