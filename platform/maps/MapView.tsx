import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Map, { Marker, Polyline, PROVIDER_GOOGLE } from 'react-native-maps';

import type { MapMarker, MapViewProps } from './types';

/** After so many milliseconds a marker's view is drawn for certain, and the map keeps its picture. */
const DRAWN = 500;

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
      coordinate={marker}
      zIndex={marker.zIndex}
      tracksViewChanges={!isDrawn}
      onPress={marker.onPress && (() => marker.onPress?.())}
    >
      {marker.view}
    </Marker>
  );
}

export function MapView({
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
  ...settings
}: MapViewProps) {
  const map = useRef<Map>(null);
  useImperativeHandle(
    ref,
    () => ({
      animateToRegion: (region, duration = 500) => map.current?.animateToRegion(region, duration),
      fitToMarkers: (identifiers, { padding, animated = true } = {}) =>
        map.current?.fitToSuppliedMarkers([...identifiers], { edgePadding: padding, animated }),
    }),
    [],
  );
  return (
    <Map
      {...settings}
      ref={map}
      provider={PROVIDER_GOOGLE}
      style={StyleSheet.absoluteFill}
      mapType={mapType}
      mapPadding={{ top: 0, right: 0, bottom: bottomInset, left: 0 }}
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
          coordinates={[...coordinates]}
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
