/*
 * A region in state and the measured size give a projection, which places lines and markers and
 * turns presses back into coordinates. The handle sets a region with the mover 'screen'; fingers
 * change it step by step without a mover, and letting go sets 'person'. An effect reports the
 * region only when there is a mover, so neither the opening region nor the steps of a drag are
 * told. Before the first layout there is no handle, and no markers or lines are drawn.
 */
import { useContext, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { type GestureResponderEvent, Pressable, StyleSheet, Text, View } from 'react-native';
import Svg, { Polyline } from 'react-native-svg';

import { PlainMapNotice } from './PlainMapNotice';
import { type Point, projection, regionAround, type Size } from './projection';
import type { MapHandle, MapViewProps, Region } from './types';
import { useMapHandle } from './useMapHandle';

/** Points that a finger may slip during a tap. */
const SLIP = 8;
/** Degrees from top to bottom: a few metres, and the earth. Lines far beyond the screen end the app. */
const CLOSEST = 0.0001;
const WIDEST = 180;
/** The side of the box in which a marker stands. */
const MARKER_ROOM = 200;

/** The middle of the fingers, and how far apart they are; 0 for a single one. */
function gripOf({
  nativeEvent: { touches, pageX, pageY },
}: GestureResponderEvent): Point & { spread: number } {
  // Page positions stay comparable whichever child is touched. Fingers at (100, 200) and (160,
  // 280) give the middle (130, 240) and a spread of 100. Further fingers are ignored.
  const [one, other] = touches;
  if (!one || !other) return { x: pageX, y: pageY, spread: 0 };
  const spread = Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY);
  return { x: (one.pageX + other.pageX) / 2, y: (one.pageY + other.pageY) / 2, spread };
}

/** Markers and lines on a blank ground, for a build without a key: the phone's own map would end the app then. */
export function PlainMap(props: MapViewProps) {
  const { ref, markers = [], lines = [], bottomInset = 0, scrollEnabled = true, zoomEnabled = true } = props;
  const notice = useContext(PlainMapNotice);
  const [layout, setLayout] = useState<Size | null>(null);
  const [{ region, mover }, setView] = useState<{ region: Region; mover?: 'screen' | 'person' }>({
    region: props.initialRegion,
  });
  // The projection centres on the free part: 800 high with an inset of 200 counts as 600. At least
  // 1 remains, since a height of 0 would make the scale 0, by which `placeOf` divides.
  const size = useMemo(
    () => layout && { width: layout.width, height: Math.max(layout.height - bottomInset, 1) },
    [layout, bottomInset],
  );

  // Both methods jump straight to the new region, whatever duration or animation is asked for.
  // Without a matching marker the view stays as it is.
  const handle = useMemo(
    (): MapHandle | null =>
      size && {
        animateToRegion: (next) => setView({ region: next, mover: 'screen' }),
        fitToMarkers(identifiers, { padding } = {}) {
          const places = markers.filter(({ identifier }) => identifiers.includes(identifier));
          if (places.length > 0) setView({ region: regionAround(places, size, padding), mover: 'screen' });
        },
      },
    [markers, size],
  );
  useMapHandle(ref, handle);
  const tellMove = useEffectEvent(() => props.onRegionChangeComplete?.(region, mover === 'person'));
  useEffect(() => {
    if (mover) tellMove();
  }, [region, mover]);

  const grip = useRef({ x: 0, y: 0, spread: 0 });
  // Asked in the capture phase, so a move is taken from the pressables inside while a tap is left
  // to them. A slip of 6 by 5 points (7.8) is still a tap, 6 by 6 (8.5) is a move.
  const isMove = (event: GestureResponderEvent) => {
    const { x, y, spread } = gripOf(event);
    return spread > 0
      ? zoomEnabled
      : scrollEnabled && Math.hypot(x - grip.current.x, y - grip.current.y) > SLIP;
  };
  const follow = (event: GestureResponderEvent) => {
    const [before, now] = [grip.current, gripOf(event)];
    // Kept even if the step is then skipped, so the next one is measured from the new number of
    // fingers.
    grip.current = now;
    // A finger more or less moves their middle, but not the map.
    if (!size || Boolean(before.spread) !== Boolean(now.spread)) return;
    // Fingers going from 100 to 200 apart give 0.5, which halves the extent.
    const zoom = zoomEnabled && now.spread ? before.spread / now.spread : 1;
    // This point becomes the new middle: fingers that go 30 to the right bring in what was 30 to
    // the left, so the ground follows them.
    const middle = { x: size.width / 2 + before.x - now.x, y: size.height / 2 + before.y - now.y };
    setView(({ region: last }) => {
      // Longitude is scaled by what latitude really changed after the limits, which keeps their
      // proportion. Halving 0.00012 stops at 0.0001, and longitude shrinks by the same 1/1.2.
      const latitudeDelta = Math.min(Math.max(last.latitudeDelta * zoom, CLOSEST), WIDEST);
      return {
        region: {
          ...last,
          ...(scrollEnabled && projection(last, size).placeOf(middle)),
          latitudeDelta,
          longitudeDelta: (last.longitudeDelta * latitudeDelta) / last.latitudeDelta,
        },
      };
    });
  };

  const map = size && projection(region, size);
  // The pressable fills the ground, so a location within it is also a point of the projection.
  const at =
    (hear: MapViewProps['onPress']) =>
    ({ nativeEvent: { locationX: x, locationY: y } }: GestureResponderEvent) =>
      map && hear?.(map.placeOf({ x, y }));
  return (
    <View
      testID={props.testID}
      style={styles.ground}
      onLayout={({ nativeEvent }) => setLayout(nativeEvent.layout)}
      onTouchStart={(event) => (grip.current = gripOf(event))}
      onMoveShouldSetResponderCapture={isMove}
      onResponderMove={follow}
      onResponderRelease={() => setView((view) => ({ ...view, mover: 'person' }))}
    >
      <Pressable
        accessible={false}
        style={StyleSheet.absoluteFill}
        onPress={at(props.onPress)}
        onLongPress={at(props.onLongPress)}
      />
      <View style={styles.overlay}>
        <Text numberOfLines={1} style={styles.notice}>
          {notice}
        </Text>
      </View>
      {map ? (
        <>
          <View style={styles.overlay}>
            <Svg width="100%" height="100%">
              {lines.map(({ coordinates, color, width }, index) => (
                <Polyline
                  key={index}
                  points={coordinates.map(map.pointOf).flatMap(({ x, y }) => [x, y])}
                  stroke={color}
                  strokeWidth={width}
                  fill="none"
                />
              ))}
            </Svg>
          </View>
          {markers.map(({ key, identifier, view, zIndex, onPress, ...place }) => {
            // The view sits at the bottom centre of its box, so its size needn't be measured: for
            // a place at (150, 300) the box starts at (50, 100).
            const { x, y } = map.pointOf(place);
            return (
              <View
                key={key ?? identifier}
                style={[styles.marker, { left: x - MARKER_ROOM / 2, top: y - MARKER_ROOM, zIndex }]}
              >
                <Pressable testID={identifier} role="button" onPress={() => onPress?.()}>
                  {view}
                </Pressable>
              </View>
            );
          })}
        </>
      ) : null}
    </View>
  );
}

const fill = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;

/**
 * The overlays let touches through, and a marker's box takes none itself, only the view in it
 * does. Otherwise the large boxes would keep presses from the map.
 */
const styles = StyleSheet.create({
  ground: { ...fill, overflow: 'hidden', backgroundColor: '#DDE3E8' },
  overlay: { ...fill, pointerEvents: 'none' },
  marker: {
    position: 'absolute',
    width: MARKER_ROOM,
    height: MARKER_ROOM,
    alignItems: 'center',
    justifyContent: 'flex-end',
    pointerEvents: 'box-none',
  },
  // Markers are fitted below it, and lie on top of it when the map is moved.
  notice: { marginTop: 2, marginLeft: 8, marginRight: 72, fontSize: 12, color: '#4A5568' },
});
