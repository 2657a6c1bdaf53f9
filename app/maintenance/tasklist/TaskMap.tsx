/*
 * Puts the assets of a work order on a map as pins joined by lines, under a sheet that shows one
 * of four contents. The route is read from the database and combined with the given tasks into
 * assets with a location and assets without one. A single `Sheet` state drives the rest: the
 * content of the sheet, the highlighted pin, the buttons, and what a press on the map or a pin
 * means. Once the data no longer bears out the chosen sheet, it falls back to the task list.
 */
import { type ReactElement, type ReactNode, useMemo, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { EditLocation } from '@/app/assets/location/EditLocation';
import { NoAssetLocationViewType, TaskListMapInfoContent } from '@/app/constants/maps';
import { BoardStatuses } from '@/app/constants/seededIDs';
import { Button } from '@/app/kit/controls/Button';
import { useIsLow } from '@/app/kit/hooks/useIsLow';
import { useRead } from '@/app/kit/hooks/useRead';
import { PageDots } from '@/app/kit/lists/PageDots';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { textsOf } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { AssetsWithNoLocationView } from '@/app/widgets/maps/AssetsWithNoLocationView';
import { MapInfoContentView } from '@/app/widgets/maps/MapInfoContentView';
import { MapPinCheckSVG, MapPinSVG, SMALL_PIN } from '@/app/widgets/maps/MapPinSVG';
import { useMyLocation } from '@/app/widgets/maps/myLocation';
import { SelectedLocationView } from '@/app/widgets/maps/SelectedLocationView';
import { SheetMap } from '@/app/widgets/maps/SheetMap';
import { mapPinColor } from '@/app/widgets/tasks/statusStyles';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import type { Coordinate, MapHandle, MapMarker } from '@/platform/maps/types';
import { settings } from '@/platform/settings';
import { getAssets, type PinnedAsset } from './taskMapAssets';

interface TaskMapProps {
  workOrderID: string;
  tasks: readonly TaskView[] | undefined;
  /** What the sheet shows first. */
  list: ReactNode;
  /** Stands over the map while the sheet shows the list. A turned phone has no room for it, and the list has its own. */
  floatingButton: ReactNode;
  renderRow: (task: TaskView, above: TaskView | undefined) => ReactElement;
}

/** What the sheet shows. An asset without a location goes to `place`: a pressed point, or the pin of `assetID`. */
type Sheet =
  | { viewType: 'TASK_LIST' | 'MAP_INFO'; assetID?: undefined }
  | { viewType: 'SELECTED_ASSET'; assetID: string | null }
  | {
      /**
       * With neither `assetID` nor `place`, no location has been picked yet. With both it is an
       * existing pin, with `place` alone a pressed point.
       */
      viewType: 'ASSET_WITH_NO_LOCATION';
      assetID?: string | null;
      place?: Coordinate & { locationID?: string | null };
    };

const text = textsOf('scenes.reliability.taskmap');

/** Shares of the height. The sheet opens at the second; from the third on it leaves no room for buttons. */
const SNAP_SHARES = [0.25, 0.5, 0.65, 1];
/** The second is at least so high, where the screen allows: an asset without a location with its buttons. */
const PANEL_HEIGHT = 284;
/** Keeps pins above the button of the assets without a location. */
const UNPLACED_ROOM = 80;

/**
 * In a height of 800 this gives 200, 400, 520 and 800. In 400 the half would be 200, so the second
 * becomes min(284, 240) = 240, giving 100, 240, 260 and 400. The cap of 0.6 keeps it below the
 * third share of 0.65, so the points stay in rising order.
 */
const snapPointsIn = (height: number) =>
  SNAP_SHARES.map((share, index) =>
    Math.round(index === 1 ? Math.max(share * height, Math.min(PANEL_HEIGHT, 0.6 * height)) : share * height),
  );

/**
 * Several assets may share a location, so the key joins both IDs while the identifier is the
 * location's alone. A selected pin lies on top and completed ones at the bottom.
 */
function pinOf(asset: PinnedAsset, isSelected: boolean, zIndex: number): Omit<MapMarker, 'onPress'> {
  const { latitude, longitude, locationID, assetID, complete, tasks } = asset;
  const size = isSelected ? {} : SMALL_PIN;
  const isBegun = tasks.some(({ boardStatusID }) => boardStatusID === BoardStatuses.IN_PROGRESS);
  // Completion wins over progress, so a complete asset never takes the colour of a begun one.
  const color = complete ? mapPinColor.completed : isBegun ? mapPinColor.inProgress : mapPinColor.other;
  return {
    latitude,
    longitude,
    identifier: locationID!,
    key: `${locationID}_${assetID}`,
    zIndex: isSelected ? 1000 : complete ? 1 : zIndex,
    view: complete ? <MapPinCheckSVG {...size} color={color} /> : <MapPinSVG {...size} color={color} />,
  };
}

/** Where the assets of a work order stand and in which order they are visited, under a sheet with the tasks. */
export function TaskMap({ workOrderID, tasks, list, floatingButton, renderRow }: TaskMapProps) {
  // Reads again for another work order, and when the value from `useChanges` for these three
  // tables changes.
  const { value: route } = useRead(
    () => tables.Asset.getAssetsByTaskWorkOrder(workOrderID),
    [workOrderID, useChanges('Tasks', 'Asset', 'Location')],
  );
  const assets = useMemo(() => getAssets(route ?? [], tasks ?? []), [route, tasks]);
  const { assetLocationList: pinned, assetWithoutLocationList: unplaced } = assets;

  const [chosenSheet, setSheet] = useState<Sheet>({ viewType: 'TASK_LIST' });
  // Searched for on every render rather than stored, so the index stays right when the pinned
  // assets change. It also finds the pin picked for an asset without a location, which is then
  // highlighted too.
  const selectedIndex = pinned.findIndex(({ assetID }) => isSameID(assetID, chosenSheet.assetID));
  // The sheet has lost its subject: the selected asset is no longer pinned, or no asset without a
  // location is left.
  const isOver =
    chosenSheet.viewType === 'SELECTED_ASSET'
      ? selectedIndex < 0
      : chosenSheet.viewType === 'ASSET_WITH_NO_LOCATION' && unplaced.length === 0;
  // Setting state while rendering makes React render again at once. It can't loop, because the
  // task list is never over.
  if (isOver) setSheet({ viewType: 'TASK_LIST' });
  // The rest of this render already uses the list, so the button that edits
  // `pinned[selectedIndex]` isn't shown with an index of -1.
  const sheet: Sheet = isOver ? { viewType: 'TASK_LIST' } : chosenSheet;
  const { viewType } = sheet;
  const isPlacing = viewType === 'ASSET_WITH_NO_LOCATION';
  const showList = () => setSheet({ viewType: 'TASK_LIST' });
  // Sets no `place`, so it also drops a point or pin picked before.
  const startPlacing = () => setSheet({ viewType: 'ASSET_WITH_NO_LOCATION' });
  // Back leads from the other contents to the list. On the list nothing is handled here.
  useBackAction(viewType === 'TASK_LIST' ? null : showList);

  // An index into the snap points, so the sheet opens at the second.
  const [snap, setSnap] = useState(1);
  const isLow = useIsLow();
  const [showPolyline, setShowPolyline] = useState(true);
  const [editedLocationID, setEditedLocationID] = useState<string | null>(null);

  const map = useRef<MapHandle>(null);
  // Does nothing until the map is mounted. A span of 0.0025 degrees of latitude is roughly 280
  // metres.
  const animateToRegion = ({ latitude, longitude }: Coordinate) =>
    map.current?.animateToRegion({ latitude, longitude, latitudeDelta: 0.0025, longitudeDelta: 0.0025 }, 500);
  const myLocation = useMyLocation(map, false, animateToRegion);
  const goTo = (place: Coordinate) => {
    // Following the phone, the map would leave the place at its next step.
    myLocation.hide();
    animateToRegion(place);
  };

  const onMarkerPressed = (asset: PinnedAsset) => {
    const { assetID } = asset;
    // While an asset is being placed, a pressed pin offers its location for that asset instead of
    // showing its own tasks.
    setSheet(isPlacing ? { viewType, assetID, place: asset } : { viewType: 'SELECTED_ASSET', assetID });
    goTo(asset);
  };
  // Earlier stops lie over later ones: of five pins the first gets 5 and the last 1, unless
  // `pinOf` overrides it.
  const markers: MapMarker[] = pinned.map((asset, index) => ({
    ...pinOf(asset, index === selectedIndex, pinned.length - index),
    onPress: () => onMarkerPressed(asset),
  }));
  const place = sheet.viewType === 'ASSET_WITH_NO_LOCATION' ? sheet.place : undefined;
  // A pressed point has no pin yet and gets a temporary one. A picked asset already has its marker
  // among the pinned ones.
  if (place && !sheet.assetID) {
    markers.push({
      ...place,
      identifier: `${place.latitude} ${place.longitude}`,
      zIndex: 1000,
      view: <MapPinSVG color={mapPinColor.other} />,
    });
  }
  const lines = [
    { coordinates: assets.polylineCoordinateList, color: globalStyles.colorAction, width: 3 },
    { coordinates: assets.polylineCoordinateListNext, color: globalStyles.colorWhite, width: 3 },
  ];

  const { NO_LOCATION_VIEW, NEW_MARKER_TAPPED_VIEW, EXISTING_MARKER_TAPPED } = NoAssetLocationViewType;
  // All four are described on each render, but only the one for `viewType` is mounted, so a
  // content loses its local state when the sheet changes.
  const contents: Record<Sheet['viewType'], ReactNode> = {
    TASK_LIST: list,
    MAP_INFO: (
      <MapInfoContentView
        cotentViewDetails={TaskListMapInfoContent}
        toggleMapInfoView={showList}
        showPolyline={showPolyline}
        onRemovePolyline={(isHidden) => setShowPolyline(!isHidden)}
      />
    ),
    SELECTED_ASSET: (
      <>
        <SelectedLocationView
          assetsData={pinned}
          selectedIndex={selectedIndex}
          renderTaskItem={renderRow}
          onMarkerPressed={onMarkerPressed}
          toggleSelectedLocView={showList}
        />
        <PageDots
          page={selectedIndex}
          count={pinned.length}
          onPress={(page) => onMarkerPressed(pinned[page]!)}
        />
      </>
    ),
    ASSET_WITH_NO_LOCATION: (
      <AssetsWithNoLocationView
        assetsData={unplaced}
        viewType={!place ? NO_LOCATION_VIEW : sheet.assetID ? EXISTING_MARKER_TAPPED : NEW_MARKER_TAPPED_VIEW}
        selectedCoordinates={place}
        toggleNoLocationView={(isShown) => (isShown ? startPlacing() : showList())}
        onLocationAssociated={(_, point) => {
          // Clears the picked place for the next asset. If that was the last one, the check for
          // `isOver` brings back the list once the new data is there.
          startPlacing();
          goTo(point);
        }}
      />
    ),
  };
  // A press on the map closes the selected asset, and a long press sets a point only while an
  // asset is being placed. Hidden lines are passed as an empty array, so their coordinates needn't
  // be worked out again to show them.
  return (
    <>
      <SheetMap
        map={map}
        testID="taskmap"
        initialRegion={{ ...settings.DEFAULT_MAP_CENTER, latitudeDelta: 0.5, longitudeDelta: 0.5 }}
        markers={markers}
        lines={showPolyline ? lines : []}
        toolbarEnabled={false}
        myLocation={myLocation}
        pins={pinned.map(({ locationID }) => locationID!)}
        fit={{ animated: true, bottom: unplaced.length > 0 ? UNPLACED_ROOM : 0 }}
        tips={{ label: text('mapoptions'), onPress: () => setSheet({ viewType: 'MAP_INFO' }) }}
        instructions={isPlacing && 'scenes.reliability.taskmap.mapinstruction'}
        onPress={() => (viewType === 'SELECTED_ASSET' ? showList() : undefined)}
        onLongPress={(point) => (isPlacing ? setSheet({ viewType, place: point }) : undefined)}
        snapPointsIn={snapPointsIn}
        snap={snap}
        onSnap={setSnap}
        buttons={
          <>
            {viewType === 'SELECTED_ASSET' ? (
              <Button
                text={text('edit')}
                onPress={() => setEditedLocationID(pinned[selectedIndex]!.locationID)}
                style={[styles.edit, isLow && styles.lowEdit]}
              />
            ) : null}
            {viewType === 'TASK_LIST' && unplaced.length > 0 ? (
              <Button
                text={text(unplaced.length > 1 ? 'assetsWithNoLoc' : 'assetWithNoLoc', {
                  count: unplaced.length,
                })}
                onPress={startPlacing}
                style={styles.unplaced}
              />
            ) : null}
            {viewType === 'TASK_LIST' && !isLow ? floatingButton : null}
          </>
        }
      >
        {contents[viewType]}
      </SheetMap>
      {editedLocationID ? (
        <RenderModalView onBackPressed={() => setEditedLocationID(null)}>
          <EditLocation
            locationID={editedLocationID}
            onModalClosed={(location) => {
              // Closed without a location, the window just disappears. A deleted one also returns
              // the sheet to the list, since its pin is going away, and the map still moves to
              // where it was.
              setEditedLocationID(null);
              if (location?.isDeleted) showList();
              if (location) goTo(location);
            }}
          />
        </RenderModalView>
      ) : null}
    </>
  );
}

/**
 * `lowEdit` is applied after `edit` and replaces its offsets, moving the button further from the
 * right edge and nearer to the bottom.
 */
const styles = StyleSheet.create({
  edit: { position: 'absolute', right: 16, bottom: 30 },
  lowEdit: { right: 76, bottom: 12 },
  unplaced: { position: 'absolute', alignSelf: 'center', bottom: 30, maxWidth: '50%' },
});
