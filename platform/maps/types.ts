import type { ReactElement, Ref } from 'react';

export interface Coordinate {
  latitude: number;
  longitude: number;
}

/** What a map shows, by its middle and its extent in degrees. */
export interface Region extends Coordinate {
  latitudeDelta: number;
  longitudeDelta: number;
}

/** Stands with the middle of its lower edge on its place. */
export interface MapMarker extends Coordinate {
  /** By which the map is fitted to it. */
  identifier: string;
  /** Where several markers share an identifier. It stays as it is while the marker does, whatever the marker looks like. */
  key?: string;
  /** Takes plain inputs: the phone keeps a picture of it until one of them is another. */
  view: ReactElement<object>;
  /** Which of two markers lies on top. */
  zIndex?: number;
  onPress?: () => void;
}

export interface MapLine {
  coordinates: readonly Coordinate[];
  color: string;
  width: number;
}

export interface EdgePadding {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

export interface MapHandle {
  /** Milliseconds; 0 shows the region at once. */
  animateToRegion(region: Region, duration?: number): void;
  fitToMarkers(identifiers: readonly string[], options?: { padding?: EdgePadding; animated?: boolean }): void;
}

export interface MapViewProps {
  ref?: Ref<MapHandle>;
  initialRegion: Region;
  mapType?: 'standard' | 'satellite' | 'hybrid';
  markers?: readonly MapMarker[];
  /** Later ones lie on top. */
  lines?: readonly MapLine[];
  /** How much of the lower part is covered by something else. */
  bottomInset?: number;
  zoomEnabled?: boolean;
  scrollEnabled?: boolean;
  minZoomLevel?: number;
  maxZoomLevel?: number;
  /** Whether a marker that was pressed offers the way to it in another app. */
  toolbarEnabled?: boolean;
  showsUserLocation?: boolean;
  /** Keeps the user's position in the middle while it is shown. */
  followsUserLocation?: boolean;
  /** Hears of presses beside the markers. */
  onPress?: (place: Coordinate) => void;
  onLongPress?: (place: Coordinate) => void;
  /**
   * Hears of the first region when the map is there, then of each end of a movement, and whether a person has made it.
   * A map without a ground tells only of movements: nobody can see on it where it has opened.
   */
  onRegionChangeComplete?: (region: Region, byPerson: boolean) => void;
  /** Hears of each step of a movement: a map that was let go glides on. */
  onRegionChange?: (region: Region, byPerson: boolean) => void;
  testID?: string;
}
