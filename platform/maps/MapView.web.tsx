/*
 * Leaflet draws the map in the browser, while React keeps the state and the marker views. An
 * effect creates the map once and puts it into state; only then are markers, lines and the user's
 * position rendered, whose effects add their own layers and take them away on cleanup. Callbacks
 * run as effect events, so they use the latest props without a new map. Gestures set `isHeld`,
 * moves through the handle clear it, and the end of a movement reports it and then clears it.
 */
import 'leaflet/dist/leaflet.css';
import './markers.css';

import * as leaflet from 'leaflet';
import { type CSSProperties, useContext, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { createPortal } from 'react-dom';

import { settings } from '@/platform/settings';
import { PlainMapNotice } from './PlainMapNotice';
import { markerPadding } from './projection';
import type { Coordinate, MapHandle, MapLine, MapMarker, MapViewProps, Region } from './types';
import { ARRIVAL, useMapHandle } from './useMapHandle';

const point = ({ latitude, longitude }: Coordinate): leaflet.LatLngTuple => [latitude, longitude];
const coordinate = ({ lat, lng }: leaflet.LatLng): Coordinate => ({ latitude: lat, longitude: lng });

/**
 * Half of each extent lies on either side of the middle: latitude 50 with a delta of 2 reaches
 * from 49 to 51.
 */
const boundsOf = ({ latitude, longitude, latitudeDelta, longitudeDelta }: Region): leaflet.LatLngBounds =>
  leaflet.latLngBounds(
    [latitude - latitudeDelta / 2, longitude - longitudeDelta / 2],
    [latitude + latitudeDelta / 2, longitude + longitudeDelta / 2],
  );

/**
 * The bounds are those of the whole container, so the strip under `bottomInset` counts as shown.
 */
function regionOf(map: leaflet.Map): Region {
  const bounds = map.getBounds();
  return {
    ...coordinate(map.getCenter()),
    latitudeDelta: bounds.getNorth() - bounds.getSouth(),
    longitudeDelta: bounds.getEast() - bounds.getWest(),
  };
}

/** A view of React's, kept by the map at its place. */
function PictureMarker({ map, marker }: { map: leaflet.Map; marker: MapMarker }) {
  // Made once, because the portal and the icon have to share the same node. When the effect builds
  // a new pin, this element moves into it and React's content stays alive.
  const [element] = useState(() => document.createElement('div'));
  const press = useEffectEvent(() => marker.onPress?.());
  const { latitude, longitude, zIndex = 0, identifier } = marker;
  useEffect(() => {
    // Without a size of its own it stands on its place, and its content moves itself above.
    const icon = leaflet.divIcon({ html: element, className: '', iconSize: [0, 0] });
    // Leaflet stacks markers by their height on the screen and adds this offset. A step of 1000
    // lets `zIndex` decide, unless two pins are more than that many pixels apart.
    const pin = leaflet.marker([latitude, longitude], { icon, zIndexOffset: zIndex * 1000 });
    pin.on('click', () => press()).addTo(map);
    pin.on('keydown', ({ originalEvent }) => originalEvent.key === 'Enter' && press());
    // The pin has an element only after `addTo`, so this can't come earlier.
    pin.getElement()!.setAttribute('aria-label', identifier);
    return () => void pin.remove();
  }, [map, element, latitude, longitude, zIndex, identifier]);
  // The shift puts the middle of the view's lower edge on the place: a view of 40 by 50 pixels
  // moves 20 to the left and 50 up.
  return createPortal(
    <div data-testid={identifier} style={{ position: 'absolute', transform: 'translate(-50%, -100%)' }}>
      {marker.view}
    </div>,
    element,
  );
}

function Lines({ map, lines }: { map: leaflet.Map; lines: readonly MapLine[] }) {
  // Another `lines` array replaces the whole group, even if its content is equal. The lines aren't
  // interactive, so a press on one reaches the map.
  useEffect(() => {
    const paths = lines.map(({ coordinates, color, width }) =>
      leaflet.polyline(coordinates.map(point), { color, weight: width, interactive: false }),
    );
    const group = leaflet.layerGroup(paths).addTo(map);
    return () => void group.remove();
  }, [map, lines]);
  return null;
}

/** Follows the user's position and marks it. */
function UserPosition({
  map,
  isFollowed,
  covered,
}: {
  map: leaflet.Map;
  isFollowed: boolean;
  covered: number;
}) {
  // Counted from mounting. Until `ARRIVAL` has passed, a found position moves the dot but leaves
  // the map where it is.
  const [shownAt] = useState(() => Date.now());
  const follow = useEffectEvent((place: leaflet.LatLng) => {
    if (!isFollowed || Date.now() - shownAt < ARRIVAL) return;
    // The map's centre goes below the user by half of what is covered, which puts the user in the
    // middle of the free part. With 800 pixels, 200 of them covered, the user stands at 300
    // instead of 400.
    const { x, y } = map.latLngToContainerPoint(place);
    map.panTo(map.containerPointToLatLng([x, y + covered / 2]));
  });
  useEffect(() => {
    // [0, 0] is never seen: the dot joins the map only when a position is found. Adding it again
    // with later positions changes nothing.
    const dot = leaflet.circleMarker([0, 0], {
      radius: 8,
      color: '#FFFFFF',
      fillColor: '#007AFF',
      fillOpacity: 1,
    });
    const found = ({ latlng }: leaflet.LocationEvent) => {
      dot.setLatLng(latlng).addTo(map);
      follow(latlng);
    };
    // The watch goes on until `stopLocate`. As `follow` is an effect event, a change of
    // `isFollowed` or `covered` doesn't start it anew.
    map.on('locationfound', found).locate({ watch: true, enableHighAccuracy: true });
    return () => {
      map.off('locationfound', found).stopLocate();
      dot.remove();
    };
  }, [map]);
  return null;
}

/** The tiles are a setting of the build; without them the map still shows its markers and lines. */
function addTiles(map: leaflet.Map, mapType: MapViewProps['mapType']): leaflet.TileLayer[] {
  const { MAP_TILES, MAP_LABEL_TILES, MAP_ATTRIBUTION } = settings;
  // Labels lie over the ground for each type but 'satellite'. An address that isn't set is
  // dropped, so the list may be empty.
  const addresses = mapType === 'satellite' ? [MAP_TILES] : [MAP_TILES, MAP_LABEL_TILES];
  return addresses
    .filter(Boolean)
    .map((address) => leaflet.tileLayer(address, { attribution: MAP_ATTRIBUTION, maxZoom: 20 }).addTo(map));
}

/** Milliseconds. */
const LONG_PRESS = 500;

/** The browser tells of a finger that is held down, and of the mouse's other button, but not of a held mouse. */
function listenForPresses(
  map: leaflet.Map,
  press: leaflet.LeafletMouseEventHandlerFn,
  longPress: leaflet.LeafletMouseEventHandlerFn,
): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  // A held mouse still ends in a click. Held for 600 ms, it gives a long press at 500 and the
  // click is swallowed; released after 300, the timer is cleared and the click counts as a press.
  // The next mousedown resets this.
  let wasLong = false;
  map.on('mousedown', (event) => {
    wasLong = false;
    if (event.originalEvent.button !== 0) return;
    timer = setTimeout(() => {
      wasLong = true;
      longPress(event);
    }, LONG_PRESS);
  });
  map.on('mouseup mouseout dragstart unload', () => clearTimeout(timer));
  map.on('contextmenu', longPress);
  map.on('click', (event) => wasLong || press(event));
}

export function MapView(props: MapViewProps) {
  const { ref, markers = [], lines, mapType = 'satellite', testID } = props;
  const { showsUserLocation = false, followsUserLocation = false } = props;
  const container = useRef<HTMLDivElement>(null);
  const [map, setMap] = useState<leaflet.Map | null>(null);
  /** Whether somebody has the map in their hand, or has just let it go. */
  const isHeld = useRef(false);

  const press = useEffectEvent(({ latlng }: leaflet.LeafletMouseEvent) =>
    props.onPress?.(coordinate(latlng)),
  );
  const longPress = useEffectEvent(({ latlng }: leaflet.LeafletMouseEvent) =>
    props.onLongPress?.(coordinate(latlng)),
  );
  // Reports before it clears, so that the person's movement is told as theirs and the next one
  // starts unclaimed.
  const moved = useEffectEvent((now: leaflet.Map) => {
    props.onRegionChangeComplete?.(regionOf(now), isHeld.current);
    isHeld.current = false;
  });
  const moving = useEffectEvent((now: leaflet.Map) => props.onRegionChange?.(regionOf(now), isHeld.current));
  // Reads the props only when the map is created: later changes to the limits, the gestures or
  // `initialRegion` don't reach it. Without zoom snapping, a fitted region may land between whole
  // zoom levels.
  const create = useEffectEvent((element: HTMLElement) => {
    const { zoomEnabled = true, scrollEnabled = true, minZoomLevel = 0, maxZoomLevel = 20 } = props;
    return leaflet
      .map(element, {
        zoomControl: false,
        attributionControl: Boolean(settings.MAP_ATTRIBUTION),
        zoomSnap: 0,
        dragging: scrollEnabled,
        // Some browsers keep a long press on a screen to themselves.
        tapHold: true,
        keyboard: scrollEnabled,
        scrollWheelZoom: zoomEnabled,
        touchZoom: zoomEnabled,
        doubleClickZoom: zoomEnabled,
        minZoom: minZoomLevel,
        maxZoom: maxZoomLevel,
      })
      .fitBounds(boundsOf(props.initialRegion));
  });

  useEffect(() => {
    const element = container.current!;
    const created = create(element);
    const hold = () => {
      isHeld.current = true;
    };
    created.on('dragstart dblclick', hold);
    // Keys pressed on a focused marker bubble up to here too; only those meant for the map itself
    // count as holding it.
    created.on('keydown', ({ originalEvent }) => originalEvent.target === element && hold());
    element.addEventListener('wheel', hold, { passive: true });
    // One finger is covered by `dragstart`; two or more are a pinch.
    element.addEventListener('touchstart', ({ touches }) => touches.length > 1 && hold(), { passive: true });
    listenForPresses(
      created,
      (event) => press(event),
      (event) => longPress(event),
    );
    created.on('move', () => moving(created));
    created.on('moveend', () => moved(created));
    // `create` has already fitted the first region before anyone listened, so it is told by hand,
    // as not made by a person.
    moved(created);
    // Leaflet remembers the container's size and has to be told when it changes.
    const resizing = new ResizeObserver(() => created.invalidateSize());
    resizing.observe(element);
    setMap(created);
    // Setting the state to null keeps the components below from working on a map that has been
    // removed.
    return () => {
      resizing.disconnect();
      created.remove();
      setMap(null);
    };
  }, []);

  const notice = useContext(PlainMapNotice);
  const [hasGround, setHasGround] = useState(Boolean(settings.MAP_TILES));
  useEffect(() => {
    const tiles = map ? addTiles(map, mapType) : [];
    // The notice follows whichever event came last: a failed tile shows it, a loaded one hides it
    // again.
    tiles[0]?.on({ tileerror: () => setHasGround(false), tileload: () => setHasGround(true) });
    return () => tiles.forEach((layer) => layer.remove());
  }, [map, mapType]);

  const covered = props.bottomInset ?? 0;
  // Made anew with the markers and the inset, since both methods use the values they were created
  // with.
  const handle = useMemo((): MapHandle | null => {
    if (!map) return null;
    return {
      animateToRegion(region, duration = 500) {
        isHeld.current = false;
        const options = { paddingBottomRight: [0, covered] as leaflet.PointTuple };
        // Leaflet counts in seconds: 500 becomes 0.5.
        if (duration > 0) map.flyToBounds(boundsOf(region), { ...options, duration: duration / 1000 });
        else map.fitBounds(boundsOf(region), { ...options, animate: false });
      },
      fitToMarkers(identifiers, { padding, animated = true } = {}) {
        const places = markers.filter(({ identifier }) => identifiers.includes(identifier)).map(point);
        if (places.length === 0) return;
        isHeld.current = false;
        const { x: width, y: height } = map.getSize();
        // The padding is worked out for the free part, then the covered strip is added below. With
        // 800 pixels, 200 covered and no padding given, 68 stay free above and 16 + 200 below.
        const { top, right, bottom, left } = markerPadding({ width, height: height - covered }, padding);
        // A single place has no extent, so `maxZoom` decides how close the map goes.
        map.fitBounds(leaflet.latLngBounds(places), {
          animate: animated,
          maxZoom: 18,
          paddingTopLeft: [left, top],
          paddingBottomRight: [right, bottom + covered],
        });
      },
    };
  }, [map, markers, covered]);
  // What is in the middle of the free part stays there.
  const coveredBefore = useRef(covered);
  // When the inset grows from 0 to 200, the content moves up by 100, just as the middle of the
  // free part does. The first run moves by 0.
  useEffect(() => {
    // An animation would undo what the map does by itself when the phone is turned.
    map?.panBy([0, (covered - coveredBefore.current) / 2], { animate: false });
    coveredBefore.current = covered;
  }, [map, covered]);
  useMapHandle(ref, handle);

  // Leaflet fills this element as well. The layer components return null or a portal into their
  // own element, so React's only direct child here is the notice.
  return (
    <div ref={container} data-testid={testID} style={background}>
      {hasGround ? null : <div style={noticeStyle}>{notice}</div>}
      {map ? (
        <>
          {lines ? <Lines map={map} lines={lines} /> : null}
          {markers.map((marker) => (
            <PictureMarker key={marker.key ?? marker.identifier} map={map} marker={marker} />
          ))}
          {showsUserLocation ? (
            <UserPosition map={map} isFollowed={followsUserLocation} covered={covered} />
          ) : null}
        </>
      ) : null}
    </div>
  );
}

const background: CSSProperties = {
  position: 'absolute',
  inset: 0,
  // What belongs to the map stays below what is laid over it.
  isolation: 'isolate',
  backgroundColor: '#CFDCCB',
};

/** A line at the upper edge, where markers are fitted below it. They lie on top of it when the map is moved. */
const noticeStyle = {
  position: 'absolute',
  top: 4,
  left: 8,
  font: '11px sans-serif',
  color: '#4A5568',
  pointerEvents: 'none',
} as const;
