import { useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Map, { Marker, Polyline, PROVIDER_GOOGLE } from 'react-native-maps';

import { settings } from '@/platform/settings';
import { PlainMap } from './PlainMap';
import type { Coordinate, MapHandle, MapMarker, MapViewProps } from './types';
import { useMapHandle } from './useMapHandle';

/** After so many milliseconds a marker's view is drawn for certain, and the map keeps its picture. */
const DRAWN = 500;

/** Only this reaches the phone: whatever else an object with a place holds, such as a view, can't be handed over. */
const placeOf = ({ latitude, longitude }: Coordinate): Coordinate => ({ latitude, longitude });

/** A map fitted to one place alone would show a few metres of it. */
const around = ({ latitude, longitude }: Coordinate): Coordinate[] => [
  { latitude: latitude - 0.001, longitude: longitude - 0.001 },
  { latitude: latitude + 0.001, longitude: longitude + 0.001 },
];

function PictureMarker({ marker }: { marker: MapMarker }) {
  const [isDrawn, setIsDrawn] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsDrawn(true), DRAWN);
    return () => clearTimeout(timer);
  }, []);
  return (
    <Marker
      identifier={marker.identifier}
      testID={marker.identifier}
      coordinate={placeOf(marker)}
      zIndex={marker.zIndex}
      tracksViewChanges={!isDrawn}
      onPress={marker.onPress && (() => marker.onPress?.())}
    >
      {marker.view}
    </Marker>
  );
}

export const MapView = (props: MapViewProps) =>
  settings.HAS_MAPS_KEY ? <PhoneMap {...props} /> : <PlainMap {...props} />;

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
  const map = useRef<Map>(null);
  const [isReady, setIsReady] = useState(false);
  // A padding that changes between the layout and the map's arrival ends the app (`applyBaseMapPadding`).
  const [firstInset] = useState(bottomInset);
  const handle = useMemo(
    (): MapHandle => ({
      animateToRegion({ latitudeDelta, longitudeDelta, ...place }, duration = 500) {
        map.current?.animateToRegion({ ...placeOf(place), latitudeDelta, longitudeDelta }, duration);
      },
      // By their places, since markers that have only just been drawn aren't known to the map yet.
      fitToMarkers(identifiers, { padding, animated = true } = {}) {
        const places = markers.filter(({ identifier }) => identifiers.includes(identifier)).map(placeOf);
        if (places.length === 0) return;
        map.current?.fitToCoordinates([...places, ...around(places[0]!)], { edgePadding: padding, animated });
      },
    }),
    [markers],
  );
  useMapHandle(ref, isReady ? handle : null);
  return (
    <Map
      {...others}
      ref={map}
      onMapReady={() => setIsReady(true)}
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
      {lines.map(({ coordinates, color, width }, index) => (
        <Polyline
          key={index}
          coordinates={coordinates.map(placeOf)}
          strokeColor={color}
          strokeWidth={width}
          zIndex={index}
        />
      ))}
      {markers.map((marker) => (
        <PictureMarker key={marker.key ?? marker.identifier} marker={marker} />
      ))}
    </Map>
  );
}
