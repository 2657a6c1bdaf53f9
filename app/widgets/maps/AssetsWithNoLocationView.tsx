/*
 * Offers the assets without a location one page at a time and places the one in front. The parent
 * owns the step in `viewType`, which decides where the point comes from: the position of the
 * device in the first step, the point or pin pressed on the map in the others. After saving, the
 * point is reported back, and the panel closes itself when the last asset was placed. The page in
 * front is the only state kept here, besides the busy flag of the action.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { NoAssetLocationViewType } from '@/app/constants/maps';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Spinner } from '@/app/kit/controls/Spinner';
import { useAction } from '@/app/kit/hooks/useAction';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf } from '@/app/strings/translator';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { Coordinate } from '@/platform/maps/types';
import { AssetPager, PanelTitle } from './mapControls';
import { findPosition } from './myLocation';
import { addAssetToLocation, placeAssets } from './saveLocations';

/**
 * The union of the values in the constant. A step added there without an entry in `actions` fails
 * the type check at `actions[viewType]`.
 */
export type PlacingStep = (typeof NoAssetLocationViewType)[keyof typeof NoAssetLocationViewType];

interface AssetsWithNoLocationViewProps {
  /** False closes the panel, true returns to its first step. */
  toggleNoLocationView: (isShown: boolean) => void;
  /** Follows the tables: an asset that was placed leaves it. */
  assetsData: readonly AssetRow[];
  viewType: PlacingStep;
  /** The pressed point, or the pressed pin with its location. */
  selectedCoordinates?: (Coordinate & { locationID?: string | null }) | null;
  /**
   * Called once the save has finished, with the point that was used, which in the first step is
   * the position that was found.
   */
  onLocationAssociated: (isShown: true, point: Coordinate) => void;
}

const text = textsOf('scenes.reliability.taskmap');

const { NO_LOCATION_VIEW, NEW_MARKER_TAPPED_VIEW, EXISTING_MARKER_TAPPED } = NoAssetLocationViewType;

/**
 * The label of the main button in each step; the press runs the same action in all three.
 */
const actions = {
  [NO_LOCATION_VIEW]: 'titleusecurrentloc',
  [NEW_MARKER_TAPPED_VIEW]: 'titleplaceasset',
  [EXISTING_MARKER_TAPPED]: 'addassettomarker',
} as const;

const PanelButton = ({
  label,
  color,
  isBusy = false,
  onPress,
}: {
  label: string;
  color: string;
  /**
   * Shows a spinner and blocks the button, so a second tap can't start another save while one is
   * running.
   */
  isBusy?: boolean;
  onPress: () => void;
}) => (
  <Pressable {...testProps(label)} disabled={isBusy} onPress={() => onPress()} style={styles.button}>
    {isBusy ? <Spinner /> : null}
    <Text style={[globalSS.fs3, globalSS.text_center, globalSS.flex_shrink1, { color }]}>{label}</Text>
  </Pressable>
);

/** Pages through assets that have no location, and gives one to the asset in front. */
export function AssetsWithNoLocationView({
  toggleNoLocationView,
  assetsData,
  viewType,
  selectedCoordinates,
  onLocationAssociated,
}: AssetsWithNoLocationViewProps) {
  // Can point past the end after an asset has left the list, so it is clamped where it is used:
  // with page 4 and four assets left, `Math.min(4, 3)` picks index 3.
  const [page, setPage] = useState(0);

  const [associateAssetWithLocation, isBusy] = useAction('AssetsWithNoLocationView.place', async () => {
    // The asset of the tap: the pages may be turned while the position is on its way.
    const assetID = assetsData[Math.min(page, assetsData.length - 1)]?.assetID;
    // With an empty list the clamped index is -1, which finds no asset, and the action ends here.
    if (!assetID) return;
    const point = viewType === NO_LOCATION_VIEW ? await findPosition() : selectedCoordinates;
    // No position was found or nothing is pressed: nothing is saved and the parent hears nothing.
    if (!point) return;
    // A location is reused only in the step for an existing pin. A pin without a location ID falls
    // through to `placeAssets`, like a freshly pressed point.
    const locationID = viewType === EXISTING_MARKER_TAPPED && selectedCoordinates?.locationID;
    // Awaited so that the parent hears of a finished save; if it rejects, neither of the calls
    // below is made.
    await (locationID ? addAssetToLocation(assetID, locationID) : placeAssets([assetID], point));
    onLocationAssociated(true, point);
    // This is still the list from the render of the tap, so a length of 1 means that the last
    // asset has just been placed, even if the tables have already emptied the list.
    if (assetsData.length === 1) toggleNoLocationView(false);
  });

  return (
    <ScrollViewBase>
      <PanelTitle title={text('assetsnolocation')} onClose={() => toggleNoLocationView(false)} />
      <Divider />
      <AssetPager assets={assetsData} onPage={setPage} />
      {/* Side by side: below each other the second would lie under the edge of a sheet. */}
      <Row style={styles.buttons}>
        <PanelButton
          label={text(actions[viewType])}
          color={globalStyles.colorBlue}
          isBusy={isBusy}
          onPress={associateAssetWithLocation}
        />
        {viewType === NO_LOCATION_VIEW ? null : (
          <PanelButton
            label={text('cancel')}
            color={globalStyles.colorError}
            onPress={() => toggleNoLocationView(true)}
          />
        )}
      </Row>
    </ScrollViewBase>
  );
}

const styles = StyleSheet.create({
  buttons: { alignItems: 'stretch', gap: 8, marginHorizontal: 16, marginBottom: 8 },
  button: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 8,
    borderRadius: 8,
    backgroundColor: globalStyles.lightGray,
  },
});
