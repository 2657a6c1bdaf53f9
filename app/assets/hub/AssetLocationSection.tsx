/*
 * Shows an asset's place on a card and opens one of three windows from it: the view, the map for
 * editing, or the history. The view and the map end in the same handler, which saves, removes or
 * merely closes, depending on what they pass to it.
 */
import { useState } from 'react';

import { AssetLocationCard } from '@/app/assets/location/AssetLocationCard';
import { AssetLocationView } from '@/app/assets/location/AssetLocationView';
import { EditLocationMap } from '@/app/assets/location/EditLocationMap';
import { HistoricalLocationsScreen } from '@/app/assets/location/HistoricalLocationsScreen';
import { useAction } from '@/app/kit/hooks/useAction';
import { openingPoint, type Place, pointOf } from '@/app/widgets/maps/places';
import { placeAssets, removeAssetLocation } from '@/app/widgets/maps/saveLocations';
import type { Coordinate } from '@/platform/maps/types';

interface AssetLocationSectionProps {
  assetID: string;
  location: Place | null;
}

/** Where an asset is, with the windows in which that is looked at and changed. */
export function AssetLocationSection({ assetID, location: stored }: AssetLocationSectionProps) {
  // With the place that the window shows: the office may move the asset meanwhile.
  const [opened, setOpened] = useState<{ what: 'view' | 'map' | 'history'; at: Place | null } | null>(null);
  // Copies the stored place at the moment of opening. Until close, the card, the windows and a
  // removal all use that copy, even if the location prop changes.
  const open = (what: 'view' | 'map' | 'history') => setOpened({ what, at: stored });
  const close = () => setOpened(null);
  const location = opened ? opened.at : stored;
  // A place may exist without a usable point. The card then opens the map instead of the view, so
  // that a point can be set.
  const hasPoint = pointOf(location) !== null;

  const [save] = useAction('AssetDetails.saveLocation', async (point: Coordinate, remove: boolean) => {
    // Closing waits for the write: if that throws, close isn't reached and the window stays.
    await (remove ? removeAssetLocation(assetID, location?.locationID) : placeAssets([assetID], point));
    close();
  });
  // No point means that the person backed out. Removing needs a point too, since remove is looked
  // at only once there is one.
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
      {opened?.what === 'map' ? (
        <EditLocationMap
          {...openingPoint(location)}
          moveToCurrentLoc={hasPoint}
          onModalClosed={editLocationMapClosed}
        />
      ) : null}
      {opened?.what === 'view' && location ? (
        <AssetLocationView
          locationDetails={location}
          assetID={assetID}
          onModalClosed={editLocationMapClosed}
        />
      ) : null}
      {opened?.what === 'history' ? (
        <HistoricalLocationsScreen assetID={assetID} onModalClosed={close} />
      ) : null}
    </>
  );
}
