/*
 * Shows the place of an asset on a satellite map in a modal window, with a way into the point
 * editor and a panel of the assets at the same location. `openingPoint` turns the place into the
 * point that feeds both the opening region and the editor. The panel reads its own list from the
 * tables, apart from the map. Nothing is stored here: a chosen point, or the wish to remove, goes
 * out through `onModalClosed`. With `viewOnly` there is neither an edit button nor a panel.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { textsOf } from '@/app/strings/translator';
import { MapBox, MapButton, markersOf } from '@/app/widgets/maps/mapControls';
import { MyLocationButton, useMyLocation } from '@/app/widgets/maps/myLocation';
import { FAR, NEAR, openingPoint, type Place } from '@/app/widgets/maps/places';
import { SelectedLocationAssets } from '@/app/widgets/maps/SelectedLocationAssets';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetView } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import { MapView } from '@/platform/maps/MapView';
import type { Coordinate, MapHandle } from '@/platform/maps/types';
import { EditLocationMap } from './EditLocationMap';

const text = textsOf('scenes.reliability.assetdetails');

/** The viewed asset first, also where the location has more than a list shows. */
async function getAssetList(locationID: string | null | undefined, assetID: string): Promise<AssetView[]> {
  // Neither read needs the other's result, so they run together. If one rejects, the whole list
  // rejects, and the panel gets an error instead of half a list.
  const [viewed, all] = await Promise.all([
    tables.Asset.getAssetView(assetID),
    tables.Asset.getAssetViewsByLocation(locationID),
  ]);
  // The viewed asset is filtered out of the location's list before it is put in front, so it
  // appears once: with A2 viewed and A1, A2, A3 at the location, the result is A2, A1, A3.
  return [...(viewed ? [viewed] : []), ...all.filter((other) => !isSameID(other.assetID, assetID))];
}

function AssetPanel({ place: { locationID, name }, assetID }: { place: Place; assetID: string }) {
  const {
    value: assets,
    error,
    again,
  } = useRead(() => getAssetList(locationID, assetID), [locationID, assetID]);
  // An empty array is truthy, so a finished read without assets still shows the list. `ReadState`
  // stands in only while there is no value.
  return (
    <View style={globalSS.bg_color_primary}>
      {assets ? (
        <SelectedLocationAssets assetsData={assets} locationName={name} />
      ) : (
        <ReadState error={error} again={again} />
      )}
    </View>
  );
}

interface AssetLocationViewProps {
  locationDetails: Place;
  assetID: string;
  /** Gets a point when the person has moved the asset or, with `remove`, taken it off its location. */
  onModalClosed: (point?: Coordinate, remove?: boolean) => void;
  /** The place alone, from close by. */
  viewOnly?: boolean;
}

/** A window with the place of an asset on a large map, and the other assets that stand there. */
export function AssetLocationView({
  locationDetails,
  assetID,
  onModalClosed,
  viewOnly = false,
}: AssetLocationViewProps) {
  const map = useRef<MapHandle>(null);
  // The map follows the phone until `moved` is called, and that happens only for region changes
  // made by the person. Changes the map makes by itself must not count, or following would end
  // itself.
  const myLocation = useMyLocation(map);
  // While set, the editor lies over this window. A choice made there goes straight to the caller;
  // closing the editor without a point only resets this flag and leads back to the map.
  const [isEditing, setIsEditing] = useState(false);
  // Taken from the props and not from the map, so the editor opens at the given place however far
  // the map behind it was dragged.
  const point = openingPoint(locationDetails);
  // The wrapper drops whatever the header or the back button may pass, so it can't reach the
  // caller as a point.
  const close = () => onModalClosed();

  return (
    <RenderModalView onBackPressed={close}>
      <Page wide>
        <FormModalHeader
          label={text('viewlocation')}
          labelLeft={text('done')}
          isLeftEnabled
          onCancel={close}
        />
        <View style={globalSS.flex1}>
          <MapView
            ref={map}
            mapType="satellite"
            initialRegion={{ ...point, ...(viewOnly ? NEAR : FAR) }}
            markers={markersOf(locationDetails)}
            toolbarEnabled
            showsUserLocation={myLocation.show}
            followsUserLocation={!myLocation.wasMoved}
            onRegionChange={(_, byPerson) => (byPerson ? myLocation.moved() : undefined)}
          />
          <MapBox style={styles.toggle}>
            <MyLocationButton {...myLocation} />
          </MapBox>
          {viewOnly ? null : (
            <MapButton label={text('edit')} onPress={() => setIsEditing(true)} style={styles.edit} />
          )}
        </View>
        {viewOnly ? null : <AssetPanel place={locationDetails} assetID={assetID} />}
      </Page>
      {isEditing ? (
        <EditLocationMap
          {...point}
          showRemoveAssetButton
          onModalClosed={(chosen, remove) => (chosen ? onModalClosed(chosen, remove) : setIsEditing(false))}
        />
      ) : null}
    </RenderModalView>
  );
}

const styles = StyleSheet.create({ toggle: { top: 20, right: 20 }, edit: { bottom: 20, right: 20 } });
