import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useState } from 'react';

import type { MapHandle } from './types';

/** For so many milliseconds the map is on its way to the user's position, once that is shown: another move ends the zoom. */
export const ARRIVAL = 1000;

/**
 * Lets a screen move its map at any moment. What it asked for last is done when the map is there, and when it shows what
 * the screen has changed in the same breath: how much of it is covered, and which markers it has.
 *
 * A map that goes and comes back is moved again, unless it calls the answer when it has been moved.
 */
export function useMapHandle(ref: Ref<MapHandle> | undefined, map: MapHandle | null): () => void {
  const [wanted, setWanted] = useState<{ move: (map: MapHandle) => void } | null>(null);
  useImperativeHandle(
    ref,
    () => ({
      animateToRegion: (...move) => setWanted({ move: (now) => now.animateToRegion(...move) }),
      fitToMarkers: (...move) => setWanted({ move: (now) => now.fitToMarkers(...move) }),
    }),
    [],
  );
  const move = useEffectEvent(() => {
    if (map) wanted?.move(map);
  });
  const isThere = map !== null;
  useEffect(() => {
    if (isThere) move();
  }, [isThere, wanted]);
  return () => setWanted(null);
}
