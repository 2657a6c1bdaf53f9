import { type ReactElement, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { EditLocation, type SavedLocation } from '@/app/assets/location/EditLocation';
import { Images } from '@/app/constants/images';
import { AssetListMapInfoContent } from '@/app/constants/maps';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useAction } from '@/app/kit/hooks/useAction';
import { useIsLow } from '@/app/kit/hooks/useIsLow';
import { useRead } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { SnapSheet, type SnapSheetHandle } from '@/app/kit/menus/SnapSheet';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { textsOf } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { MapBox, MapButton, markersOf } from '@/app/widgets/maps/mapControls';
import { MapInfoContentView } from '@/app/widgets/maps/MapInfoContentView';
import { MapInstructionsView } from '@/app/widgets/maps/MapInstructionsView';
import { MapPinSVG, SMALL_PIN } from '@/app/widgets/maps/MapPinSVG';
import { type MyLocation, MyLocationButton, useMyLocation } from '@/app/widgets/maps/myLocation';
import { pinsOf } from '@/app/widgets/maps/places';
import { placeAssets } from '@/app/widgets/maps/saveLocations';
import { SelectedLocationAssets } from '@/app/widgets/maps/SelectedLocationAssets';
import { mapPinColor } from '@/app/widgets/tasks/statusStyles';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetView } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import { ASSET_VIEW_TABLES } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import { MapView } from '@/platform/maps/MapView';
import type { Coordinate, MapHandle, MapMarker } from '@/platform/maps/types';
import { settings } from '@/platform/settings';
import { AssetListSelectionModal } from './AssetListSelectionModal';

/** What the map is used for just now. */
export type AssetMapPage =
  { name: 'allList' | 'mapTips' | 'addLocation' } | { name: 'selectedLocation'; locationID: string };

export const ALL_ASSETS: AssetMapPage = { name: 'allList' };

const text = textsOf('scenes.tools.asset_resource.assetmap');

/** The sheet's heights, as shares of the map's. */
const SNAPS = [0.25, 0.5, 0.75, 1];
const FIRST_SNAP = 2;
/** Room for the title, the asset and the dots of a selected location. */
const LOWEST_SHEET = 240;
/** Keeps pins from under the buttons at the map's right edge. */
const BESIDE_BUTTONS = { top: 0, right: 80, bottom: 0, left: 0 };
/** The most degrees shown around a pin that the map goes to. */
const CLOSE = 0.0025;

function LocationPanel({ locationID, onClose }: { locationID: string; onClose: () => void }) {
  const {
    value: assets,
    error,
    again,
  } = useRead(
    () => tables.Asset.getAssetViewsByLocation(locationID),
    [locationID, useChanges('Asset', ...ASSET_VIEW_TABLES)],
  );
  const close = useEffectEvent(onClose);
  // A site outlives its last asset, but has no pin then. A new place without any waits to be edited.
  const hadAssets = useRef(false);
  const hasAssets = assets && assets.length > 0;
  useEffect(() => {
    if (hasAssets) hadAssets.current = true;
    else if (hasAssets === false && hadAssets.current) close();
  }, [hasAssets]);
  if (error) return <ReadFailure again={again} />;
  return assets ? <SelectedLocationAssets assetsData={assets} toggleLocationView={onClose} /> : null;
}

function TopControls({
  isPlacing,
  myLocation,
  onInfo,
}: {
  isPlacing: boolean;
  myLocation: MyLocation;
  onInfo: () => void;
}) {
  return (
    <>
      {isPlacing ? (
        <MapInstructionsView instructions="scenes.tools.asset_resource.assetmap.mapinstruction" />
      ) : null}
      <MapBox style={[styles.topBox, isPlacing && styles.underStrip]}>
        {isPlacing ? null : (
          <>
            <Pressable {...testProps(text('maptips'))} onPress={onInfo}>
              <Icon name={Images.INFO_OUTLINE} size={24} />
            </Pressable>
            <Divider />
          </>
        )}
        <MyLocationButton {...myLocation} />
      </MapBox>
    </>
  );
}

interface AssetListMapProps {
  /** Each of their locations is a pin. */
  assets: readonly AssetView[];
  /** What the sheet holds while no other page is open. */
  list: ReactElement;
  page: AssetMapPage;
  onPage: (page: AssetMapPage) => void;
  onPlaced: (assetIDs: readonly string[]) => void;
  /** Their location was edited, and may be another one now. */
  onMoved: (assetIDs: readonly string[]) => void;
}

/** The listed assets on a map, where locations are looked at, edited and made. */
export function AssetListMap({ assets, list, page, onPage, onPlaced, onMoved }: AssetListMapProps) {
  const map = useRef<MapHandle>(null);
  const sheet = useRef<SnapSheetHandle>(null);
  const myLocation = useMyLocation(map);
  const [extent, setExtent] = useState({ latitudeDelta: CLOSE, longitudeDelta: CLOSE });
  const [height, setHeight] = useState(0);
  // Where the sheet rests, or will again when the placing ends.
  const [snap, setSnap] = useState(FIRST_SNAP);
  const [addedMarker, setAddedMarker] = useState<Coordinate | null>(null);
  const [editedID, setEditedID] = useState<string | null>(null);

  const isPlacing = page.name === 'addLocation';
  const selectedID = page.name === 'selectedLocation' ? page.locationID : null;
  const snapPoints = SNAPS.map((share, index) =>
    index === 0 ? Math.min(LOWEST_SHEET, height * 0.45) : height * share,
  );
  const isLow = useIsLow();
  const bottomInset = isPlacing || isLow ? 0 : (snapPoints[snap] ?? 0);
  const pins = pinsOf(assets);

  const fit = useEffectEvent(() =>
    map.current?.fitToMarkers(
      pins.map(({ locationID }) => locationID),
      { animated: false, padding: BESIDE_BUTTONS },
    ),
  );
  const isFitted = useRef(false);
  const canFit = height > 0 && pins.length > 0;
  useEffect(() => {
    if (!canFit || isFitted.current) return;
    isFitted.current = true;
    fit();
  }, [canFit]);

  /** Zooms in, never out. */
  const animateToRegion = ({ latitude, longitude }: Coordinate) =>
    map.current?.animateToRegion(
      {
        latitude,
        longitude,
        latitudeDelta: Math.min(CLOSE, extent.latitudeDelta),
        longitudeDelta: Math.min(CLOSE, extent.longitudeDelta),
      },
      500,
    );
  const showList = () => onPage(ALL_ASSETS);
  const select = (locationID: string, point: Coordinate) => {
    if (!selectedID) {
      setSnap(0);
      sheet.current?.snapToIndex(0);
    }
    onPage({ name: 'selectedLocation', locationID });
    // Following the phone, the map would leave the pin at its next step.
    myLocation.hide();
    animateToRegion(point);
  };
  const onMarkerPressed = (locationID: string, point: Coordinate) => {
    if (isSameID(locationID, selectedID)) showList();
    else if (selectedID || page.name === 'allList') select(locationID, point);
  };

  const addMarkerPressed = () => {
    sheet.current?.close();
    onPage({ name: 'addLocation' });
  };
  const addMarkerCancelled = () => {
    sheet.current?.snapToIndex(snap);
    showList();
  };
  useBackAction(page.name === 'allList' ? null : isPlacing ? addMarkerCancelled : showList);
  const [place] = useAction('AssetsList.placeAssets', async (picked: AssetView[], point: Coordinate) => {
    const assetIDs = picked.map(({ assetID }) => assetID!);
    const locationID = await placeAssets(assetIDs, point);
    setAddedMarker(null);
    onPlaced(assetIDs);
    select(locationID, point);
  });
  const editLocationModalClosed = (saved?: SavedLocation) => {
    setEditedID(null);
    if (!saved) return;
    onMoved(saved.assetIDs);
    if (saved.isDeleted) showList();
    else select(saved.locationID, saved);
  };

  const markers = pins.map(({ locationID, ...point }): MapMarker => {
    const isSelected = isSameID(locationID, selectedID);
    return {
      ...point,
      identifier: locationID,
      view: <MapPinSVG {...(!isSelected && SMALL_PIN)} color={mapPinColor.default} />,
      onPress: () => onMarkerPressed(locationID, point),
    };
  });

  const button = {
    allList: <MapButton label={text('add')} onPress={addMarkerPressed} style={styles.button} />,
    selectedLocation: (
      <MapButton label={text('edit')} onPress={() => setEditedID(selectedID)} style={styles.button} />
    ),
    addLocation: <MapButton label={text('cancel')} onPress={addMarkerCancelled} style={styles.button} />,
    mapTips: null,
  };

  return (
    <View
      style={[globalSS.flex1, styles.clipped, isLow && globalSS.flex_row]}
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
    >
      <View style={globalSS.flex1}>
        <MapView
          ref={map}
          testID="Asset List With Map"
          mapType="satellite"
          initialRegion={{ ...settings.DEFAULT_MAP_CENTER, latitudeDelta: 5, longitudeDelta: 5 }}
          markers={[...markers, ...markersOf({ ...addedMarker, locationID: 'new' })]}
          // A map without any room left can't be fitted.
          bottomInset={Math.min(bottomInset, height * 0.75)}
          minZoomLevel={0}
          toolbarEnabled
          showsUserLocation={myLocation.show}
          followsUserLocation
          onPress={() => selectedID && showList()}
          onLongPress={(point) => isPlacing && setAddedMarker(point)}
          onRegionChangeComplete={(region, byPerson) => {
            setExtent(region);
            if (byPerson) myLocation.hide();
          }}
        />
        <View style={[styles.overlay, { bottom: bottomInset }]}>
          {isPlacing || isLow || snap < FIRST_SNAP ? (
            <TopControls
              isPlacing={isPlacing}
              myLocation={myLocation}
              onInfo={() => onPage({ name: 'mapTips' })}
            />
          ) : null}
          {bottomInset < height ? button[page.name] : null}
        </View>
      </View>
      {height > 0 && !(isLow && isPlacing) ? (
        <SnapSheet
          ref={sheet}
          snapPoints={snapPoints}
          index={isPlacing ? -1 : snap}
          onChange={(index) => index >= 0 && setSnap(index)}
        >
          {page.name === 'allList' ? list : null}
          {page.name === 'mapTips' ? (
            <MapInfoContentView cotentViewDetails={AssetListMapInfoContent} toggleMapInfoView={showList} />
          ) : null}
          {selectedID ? <LocationPanel key={selectedID} locationID={selectedID} onClose={showList} /> : null}
        </SnapSheet>
      ) : null}
      {addedMarker ? (
        <AssetListSelectionModal
          onModalClosed={(picked) => (picked ? place(picked, addedMarker) : setAddedMarker(null))}
        />
      ) : null}
      {editedID ? (
        <RenderModalView onBackPressed={() => setEditedID(null)}>
          <EditLocation locationID={editedID} onModalClosed={editLocationModalClosed} />
        </RenderModalView>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  overlay: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'box-none' },
  topBox: { top: 20, right: 20 },
  underStrip: { top: 70 },
  button: { bottom: 20, right: 20 },
});
