/*
 * Draws a pin for each location of the listed assets, above a sheet whose content follows the
 * current page. The page belongs to the parent: everything here asks for another one through
 * `onPage` and reacts when it comes back as a prop. To make a location, the add button closes the
 * sheet, a long press sets a provisional marker, and the marker opens a window to tick assets in;
 * once they are stored, the new location is selected. Editing goes from a selected location to a
 * modal and back to whichever location was saved.
 */
import { type ReactElement, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { EditLocation, type SavedLocation } from '@/app/assets/location/EditLocation';
import { AssetListMapInfoContent } from '@/app/constants/maps';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import type { SnapSheetHandle } from '@/app/kit/menus/SnapSheet';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { textsOf } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { MapButton, markersOf } from '@/app/widgets/maps/mapControls';
import { MapInfoContentView } from '@/app/widgets/maps/MapInfoContentView';
import { MapPinSVG, SMALL_PIN } from '@/app/widgets/maps/MapPinSVG';
import { useMyLocation } from '@/app/widgets/maps/myLocation';
import { pinsOf } from '@/app/widgets/maps/places';
import { placeAssets } from '@/app/widgets/maps/saveLocations';
import { SelectedLocationAssets } from '@/app/widgets/maps/SelectedLocationAssets';
import { SheetMap } from '@/app/widgets/maps/SheetMap';
import { mapPinColor } from '@/app/widgets/tasks/statusStyles';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetView } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import { ASSET_VIEW_TABLES } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import type { Coordinate, MapHandle, MapMarker } from '@/platform/maps/types';
import { settings } from '@/platform/settings';
import { AssetListSelectionModal } from './AssetListSelectionModal';

/** What the map is used for just now. */
export type AssetMapPage =
  { name: 'allList' | 'mapTips' | 'addLocation' } | { name: 'selectedLocation'; locationID: string };

/**
 * The page that the others return to, shared so that callers needn't build it themselves.
 */
export const ALL_ASSETS: AssetMapPage = { name: 'allList' };

const text = textsOf('scenes.tools.asset_resource.assetmap');

/** The sheet's heights, as shares of the map's. */
const SNAPS = [0.25, 0.5, 0.75, 1];
/**
 * An index into SNAPS and not a share: the sheet starts at 0.75 of the height.
 */
const FIRST_SNAP = 2;
/** Room for the title, the asset and the dots of a selected location. */
const LOWEST_SHEET = 240;
/** The most degrees shown around a pin that the map goes to. */
const CLOSE = 0.0025;

/**
 * The lowest stop has a fixed size, but is held to 45% of the height so that it stays below the
 * next one at half. A height of 800 gives 240, 400, 600 and 800; a height of 400 gives 180, 200,
 * 300 and 400.
 */
const snapPointsIn = (height: number) =>
  SNAPS.map((share, index) => (index === 0 ? Math.min(LOWEST_SHEET, height * 0.45) : height * share));

/**
 * The sheet's content for one location. It is mounted with the id as its key, so each location
 * starts with a fresh `hadAssets`.
 */
function LocationPanel({ locationID, onClose }: { locationID: string; onClose: () => void }) {
  const {
    value: assets,
    error,
    again,
  } = useRead(
    () => tables.Asset.getAssetViewsByLocation(locationID),
    [locationID, useChanges('Asset', ...ASSET_VIEW_TABLES)],
  );
  // `onClose` is a new function on each render of the map. As an effect event the latest one is
  // called without being a dependency of the effect below.
  const close = useEffectEvent(onClose);
  // A site outlives its last asset, but has no pin then. A new place without any waits to be edited.
  const hadAssets = useRef(false);
  // Has three states: undefined until the assets are read, then true or false. The effect relies
  // on this to tell an empty location from one that is still loading.
  const hasAssets = assets && assets.length > 0;
  useEffect(() => {
    // Closes only on the step from some assets to none. A location that is empty from its first
    // read stays open, and so does one whose read hasn't finished.
    if (hasAssets) hadAssets.current = true;
    else if (hasAssets === false && hadAssets.current) close();
  }, [hasAssets]);
  if (error) return <ReadFailure again={again} />;
  return assets ? <SelectedLocationAssets assetsData={assets} toggleLocationView={onClose} /> : null;
}

interface AssetListMapProps {
  /** Each of their locations is a pin. */
  assets: readonly AssetView[];
  /** What the sheet holds while no other page is open. */
  list: ReactElement;
  /**
   * Set by the parent alone. The sheet's content, the button, the back action and the meaning of a
   * press all depend on it.
   */
  page: AssetMapPage;
  onPage: (page: AssetMapPage) => void;
  /**
   * Gets the assets that were just given a new location, before that location is selected.
   */
  onPlaced: (assetIDs: readonly string[]) => void;
  /** Their location was edited, and may be another one now. */
  onMoved: (assetIDs: readonly string[]) => void;
}

/** The listed assets on a map, where locations are looked at, edited and made. */
export function AssetListMap({ assets, list, page, onPage, onPlaced, onMoved }: AssetListMapProps) {
  const map = useRef<MapHandle>(null);
  const sheet = useRef<SnapSheetHandle>(null);
  const myLocation = useMyLocation(map);
  // The span last shown, which limits the zoom of `animateToRegion`. From a view of 5 degrees it
  // goes in to 0.0025, while from 0.001 it keeps 0.001.
  const [extent, setExtent] = useState({ latitudeDelta: CLOSE, longitudeDelta: CLOSE });
  // Where the sheet rests, or will again when the placing ends.
  const [snap, setSnap] = useState(FIRST_SNAP);
  // The long-pressed point while placing. As long as it is set, the map shows a provisional marker
  // and the window for ticking assets is open.
  const [addedMarker, setAddedMarker] = useState<Coordinate | null>(null);
  // The location in the edit modal, kept apart from the page so that the location remains selected
  // underneath.
  const [editedID, setEditedID] = useState<string | null>(null);

  const isPlacing = page.name === 'addLocation';
  const selectedID = page.name === 'selectedLocation' ? page.locationID : null;
  const pins = pinsOf(assets);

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
  // Opens a location's page and moves the map to it. It serves pressed pins, newly placed
  // locations and edited ones alike.
  const select = (locationID: string, point: Coordinate) => {
    // The sheet drops to its lowest stop only when no location was selected before. Going from one
    // pin to another keeps the height that the user gave it.
    if (!selectedID) {
      setSnap(0);
      sheet.current?.snapToIndex(0);
    }
    onPage({ name: 'selectedLocation', locationID });
    // Following the phone, the map would leave the pin at its next step.
    myLocation.hide();
    animateToRegion(point);
  };
  // Pressing the selected pin again goes back to the list. Another pin is selected from the list
  // or from a selected location, but on the tips page and while placing a press does nothing.
  const onMarkerPressed = (locationID: string, point: Coordinate) => {
    if (isSameID(locationID, selectedID)) showList();
    else if (selectedID || page.name === 'allList') select(locationID, point);
  };

  const addMarkerPressed = () => {
    sheet.current?.close();
    onPage({ name: 'addLocation' });
  };
  // The sheet was closed for the placing, so changing the page isn't enough: it also has to be
  // raised to where it rested.
  const addMarkerCancelled = () => {
    sheet.current?.snapToIndex(snap);
    showList();
  };
  // The list has no back action of its own here. Leaving the placing must go through its cancel
  // function to bring the sheet back.
  useBackAction(page.name === 'allList' ? null : isPlacing ? addMarkerCancelled : showList);
  // If storing fails, the steps after it don't run, so the marker remains and the selection window
  // with it. An empty choice gets here as well, because an empty array is truthy in the check of
  // `onModalClosed`.
  const [place] = useAction('AssetsList.placeAssets', async (picked: AssetView[], point: Coordinate) => {
    const assetIDs = picked.map(({ assetID }) => assetID!);
    const locationID = await placeAssets(assetIDs, point);
    setAddedMarker(null);
    onPlaced(assetIDs);
    // In this closure the page is still the one for placing, so `selectedID` is null and `select`
    // brings the closed sheet up to its lowest stop.
    select(locationID, point);
  });
  // Without an argument the modal was closed unsaved, and the selected location stays as it is.
  // Otherwise the parent hears of the assets first; then a deleted location gives way to the list,
  // and a saved one is selected by the id it has now.
  const editLocationModalClosed = (saved?: SavedLocation) => {
    setEditedID(null);
    if (!saved) return;
    onMoved(saved.assetIDs);
    if (saved.isDeleted) showList();
    else select(saved.locationID, saved);
  };

  const markers = pins.map(({ locationID, ...point }): MapMarker => {
    // Only the other pins get the props of SMALL_PIN. For the selected one `false` is spread,
    // which adds nothing and leaves the pin's own defaults.
    const isSelected = isSameID(locationID, selectedID);
    return {
      ...point,
      identifier: locationID,
      view: <MapPinSVG {...(!isSelected && SMALL_PIN)} color={mapPinColor.default} />,
      onPress: () => onMarkerPressed(locationID, point),
    };
  });

  // One button for each page name, looked up with `page.name`, so a new page needs an entry here
  // too. The tips have none.
  const button = {
    allList: <MapButton label={text('add')} onPress={addMarkerPressed} style={styles.button} />,
    selectedLocation: (
      <MapButton label={text('edit')} onPress={() => setEditedID(selectedID)} style={styles.button} />
    ),
    addLocation: <MapButton label={text('cancel')} onPress={addMarkerCancelled} style={styles.button} />,
    mapTips: null,
  };

  // While placing, the sheet's stop is -1, which is closed, and only then does a long press set a
  // marker. A plain press on the map does something only if a location is selected: it returns to
  // the list. The provisional marker isn't among the ids in `pins`.
  return (
    <>
      <SheetMap
        map={map}
        testID="Asset List With Map"
        initialRegion={{ ...settings.DEFAULT_MAP_CENTER, latitudeDelta: 5, longitudeDelta: 5 }}
        markers={[...markers, ...markersOf({ ...addedMarker, locationID: 'new' })]}
        toolbarEnabled
        myLocation={myLocation}
        pins={pins.map(({ locationID }) => locationID)}
        fit={{ animated: false, bottom: 0 }}
        tips={{ label: text('maptips'), onPress: () => onPage({ name: 'mapTips' }) }}
        instructions={isPlacing && 'scenes.tools.asset_resource.assetmap.mapinstruction'}
        buttons={button[page.name]}
        onPress={() => selectedID && showList()}
        onLongPress={(point) => isPlacing && setAddedMarker(point)}
        onRegionChangeComplete={setExtent}
        sheet={sheet}
        snapPointsIn={snapPointsIn}
        snap={isPlacing ? -1 : snap}
        onSnap={setSnap}
      >
        {page.name === 'allList' ? list : null}
        {page.name === 'mapTips' ? (
          <MapInfoContentView cotentViewDetails={AssetListMapInfoContent} toggleMapInfoView={showList} />
        ) : null}
        {selectedID ? <LocationPanel key={selectedID} locationID={selectedID} onClose={showList} /> : null}
      </SheetMap>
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
    </>
  );
}

const styles = StyleSheet.create({
  button: { bottom: 20, right: 20 },
});
