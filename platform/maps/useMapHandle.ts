import { type Ref, useEffect, useImperativeHandle, useRef } from 'react';

import type { MapHandle } from './types';

/** Lets a screen move its map from the first moment: what it asked for last is done when the map is there. */
export function useMapHandle(ref: Ref<MapHandle> | undefined, map: MapHandle | null): void {
  const waiting = useRef<((map: MapHandle) => void) | null>(null);
  useImperativeHandle(ref, () => {
    if (map) return map;
    return {
      animateToRegion: (...move) => {
        waiting.current = (later) => later.animateToRegion(...move);
      },
      fitToMarkers: (...move) => {
        waiting.current = (later) => later.fitToMarkers(...move);
      },
    };
  }, [map]);
  useEffect(() => {
    if (!map) return;
    waiting.current?.(map);
    waiting.current = null;
  }, [map]);
}
