import { type RefObject, useEffect, useEffectEvent, useState } from 'react';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Spinner } from '@/app/kit/controls/Spinner';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { getCurretLocationDetails } from '@/app/widgets/position/getCurretLocationDetails';
import { handleLocationError } from '@/app/widgets/position/handleLocationError';
import type { MapHandle, Region } from '@/platform/maps/types';

export interface MyLocation {
  show: boolean;
  isFetching: boolean;
  /** The person has moved the map: it stays there, unless they ask for their position again. */
  wasMoved: boolean;
  moveToCurrentLocation: () => void;
  moved: () => void;
  hide: () => void;
}

/** Where the phone is; null when that is refused or unknown, which the person has been told. */
export const findPosition = (): Promise<Region | null> =>
  getCurretLocationDetails().catch((error: { code?: number }) => {
    handleLocationError(error);
    return null;
  });

/**
 * Whether a map shows where the phone is. Switching that on takes the map there. The position may take many seconds, in
 * which the person has found the place by hand: then the map stays with them.
 */
export function useMyLocation(
  map: RefObject<MapHandle | null>,
  atOnce = false,
  goTo = (region: Region) => map.current?.animateToRegion(region),
): MyLocation {
  const [state, setState] = useState<'off' | 'fetching' | 'on'>(atOnce ? 'fetching' : 'off');
  const [wasMoved, setWasMoved] = useState(false);

  const found = useEffectEvent((region: Region | null) => {
    if (region && !wasMoved) goTo(region);
    setState(region ? 'on' : 'off');
  });
  useEffect(() => {
    if (state !== 'fetching') return;
    let isAwaited = true;
    void findPosition().then((region) => isAwaited && found(region));
    return () => {
      isAwaited = false;
    };
  }, [state]);

  return {
    show: state === 'on',
    isFetching: state === 'fetching',
    moveToCurrentLocation() {
      setWasMoved(false);
      setState(state === 'on' ? 'off' : 'fetching');
    },
    wasMoved,
    moved: () => setWasMoved(true),
    hide: () => setState('off'),
  };
}

export const MyLocationButton = ({ show, isFetching, moveToCurrentLocation }: MyLocation) => (
  <Pressable
    {...testProps('My Location')}
    role="switch"
    aria-checked={show}
    disabled={isFetching}
    onPress={moveToCurrentLocation}
    style={globalSS.ai_center}
  >
    {isFetching ? (
      <Spinner />
    ) : (
      <Icon name={show ? Images.MY_LOCATION_ON : Images.MY_LOCATION_OFF} size={24} />
    )}
  </Pressable>
);
