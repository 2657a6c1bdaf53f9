/*
 * Shows an asset's place on a small map that can't be moved by hand, with buttons to set the place
 * and to open its history. The map itself takes no gestures for zooming or scrolling; a
 * transparent layer over it turns a tap anywhere into `onPress`. When the coordinates change, an
 * effect moves the map to them.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf } from '@/app/strings/translator';
import { markersOf } from '@/app/widgets/maps/mapControls';
import { FAR, type Place, pointOf } from '@/app/widgets/maps/places';
import { MapView } from '@/platform/maps/MapView';
import type { MapHandle } from '@/platform/maps/types';
import { settings } from '@/platform/settings';

const text = textsOf('scenes.reliability.assetdetails');

/** Half the screen's shorter side. */
export function useMapCardHeight(): number {
  const { width, height } = useWindowDimensions();
  // On a screen of 400 by 800 this is 200, and it stays 200 when the device is turned.
  return Math.min(width, height) / 2;
}

interface AssetLocationCardProps {
  locationDetails: Place | null;
  /** For a tap on the map. */
  onPress: () => void;
  onOverlayButtonClicked: () => void;
  onHistoryButtonClicked: () => void;
}

/** A small map of where an asset is. When its place is taken away, the map stays there without the pin. */
export function AssetLocationCard({
  locationDetails,
  onPress,
  onOverlayButtonClicked,
  onHistoryButtonClicked,
}: AssetLocationCardProps) {
  // Needed because the map is moved by a call on its handle once it is mounted.
  const map = useRef<MapHandle>(null);
  const point = pointOf(locationDetails);
  // Taken out as plain numbers so that the effect compares values. A point object made anew with
  // the same coordinates would otherwise start the animation again.
  const { latitude, longitude } = point ?? {};
  useEffect(() => {
    // Tests for undefined and not for truth, as 0 is a valid latitude and longitude. Without a
    // point nothing is called, which is why the map stays where it was.
    if (latitude !== undefined && longitude !== undefined)
      map.current?.animateToRegion({ latitude, longitude, ...FAR }, 500);
  }, [latitude, longitude]);

  // Goes by the location's id and not by its coordinates, so a place without a point but with an
  // id is still one to update.
  const label = text(locationDetails?.locationID ? 'updateassetlocation' : 'setassetlocation');
  // The order matters: the layer that catches taps covers the whole map, and the two buttons come
  // after it so that they lie on top and get their own taps.
  return (
    <View style={[styles.card, { height: useMapCardHeight() }]}>
      <MapView
        ref={map}
        mapType="hybrid"
        initialRegion={{ ...(point ?? settings.DEFAULT_MAP_CENTER), ...FAR }}
        minZoomLevel={16}
        zoomEnabled={false}
        scrollEnabled={false}
        markers={markersOf(locationDetails)}
      />
      <Pressable
        {...testProps(text('viewlocation'))}
        onPress={preventDoubleTap(onPress)}
        style={StyleSheet.absoluteFill}
      />
      <Pressable
        {...testProps(label)}
        onPress={preventDoubleTap(onOverlayButtonClicked)}
        style={[styles.button, styles.update]}
      >
        <Text style={[globalSS.fs2point5, globalSS.fw_600, globalSS.color_action]}>{label}</Text>
      </Pressable>
      <Pressable
        {...testProps(text('historicallocations.title'))}
        onPress={preventDoubleTap(onHistoryButtonClicked)}
        style={[styles.button, styles.history]}
      >
        <Icon name={Images.HISTORY} size={28} />
      </Pressable>
    </View>
  );
}

/**
 * The card hides what overflows, or the map's square corners would show beyond the rounded ones.
 * The buttons are placed absolutely within the card and take no room from the map.
 */
const styles = StyleSheet.create({
  card: { borderRadius: 8, overflow: 'hidden' },
  button: { position: 'absolute', borderRadius: 8, backgroundColor: 'rgba(255,255,255,0.85)' },
  update: { bottom: 8, alignSelf: 'center', paddingHorizontal: 16 },
  history: { top: 8, right: 8 },
});
