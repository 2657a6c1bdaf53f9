import { useState } from 'react';

import { AssetLocationCard } from '@/app/assets/location/AssetLocationCard';
import { AssetLocationView } from '@/app/assets/location/AssetLocationView';
import { EditLocationMap } from '@/app/assets/location/EditLocationMap';
import { HistoricalLocationsScreen } from '@/app/assets/location/HistoricalLocationsScreen';
import { useAction } from '@/app/kit/hooks/useAction';
import { useKept } from '@/app/kit/windows/useKept';
import { openingPoint, type Place, pointOf } from '@/app/widgets/maps/places';
import { placeAssets, removeAssetLocation } from '@/app/widgets/maps/saveLocations';
import type { Coordinate } from '@/platform/maps/types';

interface AssetLocationSectionProps {
  assetID: string;
  location: Place | null;
}

/** Where an asset is, with the windows in which that is looked at and changed. */
export function AssetLocationSection({ assetID, location: stored }: AssetLocationSectionProps) {
  const location = useKept(stored);
  const [opened, open] = useState<'view' | 'map' | 'history' | null>(null);
  const close = () => open(null);
  const hasPoint = pointOf(location) !== null;

  const [save] = useAction('AssetDetails.saveLocation', async (point: Coordinate, remove: boolean) => {
    await (remove ? removeAssetLocation(assetID) : placeAssets([assetID], point));
    close();
  });
  const editLocationMapClosed = (point?: Coordinate, remove = false) =>
    point ? save(point, remove) : close();

  return (
    <>
      <AssetLocationCard
        locationDetails={location}
        onPress={() => open(hasPoint ? 'view' : 'map')}
        onOverlayButtonClicked={() => open('map')}
        onHistoryButtonClicked={() => open('history')}
      />
      {opened === 'map' ? (
        <EditLocationMap
          {...openingPoint(location)}
          moveToCurrentLoc={hasPoint}
          onModalClosed={editLocationMapClosed}
        />
      ) : null}
      {opened === 'view' && location ? (
        <AssetLocationView
          locationDetails={location}
          assetID={assetID}
          onModalClosed={editLocationMapClosed}
        />
      ) : null}
      {opened === 'history' ? <HistoricalLocationsScreen assetID={assetID} onModalClosed={close} /> : null}
    </>
  );
}
