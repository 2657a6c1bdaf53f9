/*
 * Edits the name, the point and the assets of one location. `readLocation` gives the stored state,
 * and the person's changes are held apart from it; what the form shows is worked out from both at
 * each render. Save hands the changes to `saveLocationEdit`, while removal goes through a
 * confirmation to `removeLocation`, and both then report through `onModalClosed`. The map and the
 * asset picker are windows over the form, opened one at a time, that change only the held state.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { AssetListSelectionModal } from '@/app/assets/list/AssetListSelectionModal';
import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { Images, ImageSizes } from '@/app/constants/images';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { ReadState } from '@/app/kit/lists/ReadState';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { shownNumber } from '@/app/strings/decimalMark';
import { textsOf, translator } from '@/app/strings/translator';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { markersOf } from '@/app/widgets/maps/mapControls';
import { NEAR, openingPoint } from '@/app/widgets/maps/places';
import { removeLocation, saveLocationEdit } from '@/app/widgets/maps/saveLocations';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { AssetView } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import { MapView } from '@/platform/maps/MapView';
import type { Coordinate } from '@/platform/maps/types';
import { useMapCardHeight } from './AssetLocationCard';
import { EditLocationMap } from './EditLocationMap';
import { readLocation } from './readLocation';

/** A location as it was saved. After a move its assets stand at another one, whose id this is. */
export interface SavedLocation extends Coordinate {
  locationID: string;
  /**
   * 1 when the save gave back no id. Then `assetIDs` is empty and `locationID` is the one the
   * editor was opened with.
   */
  isDeleted: 0 | 1;
  /** The assets that stand there now, as far as they were listed. */
  assetIDs: readonly string[];
}

interface EditLocationProps {
  locationID: string;
  /** Gets the location when it was saved. */
  onModalClosed: (location?: SavedLocation) => void;
}

const text = textsOf('scenes.reliability.editlocation');

/**
 * Relies on each listed asset having an id: the `!` is for the type checker and tests nothing at
 * run time.
 */
const idsOf = (assets: readonly AssetView[]) => assets.map(({ assetID }) => assetID!);

function AssetAtLocation({ asset, onRemove }: { asset: AssetView; onRemove: () => void }) {
  // Also goes into the test props of the remove button, which tells the buttons of differently
  // titled rows apart.
  const title = assetTitle(asset);
  return (
    <Row style={globalSS.pv6}>
      <ImageView imageID={asset.assetImageID} imageSize={ImageSizes.small} />
      <Text numberOfLines={2} style={[globalSS.fs3, globalSS.flex1, globalSS.mh10]}>
        {title}
      </Text>
      <Pressable {...testProps(`${translator('global.remove')} ${title}`)} onPress={onRemove}>
        <Icon name={Images.DELETE_OUTLINE} size={24} color={globalStyles.colorError} />
      </Pressable>
    </Row>
  );
}

/** A location with the assets that stand there. Nothing is stored before Save. Its caller puts it into a window. */
export function EditLocation({ locationID, onModalClosed }: EditLocationProps) {
  // `readLocation` throws when the location isn't found. `stored` is then missing, so the page
  // shows `ReadState` in place of the form and Save stays disabled.
  const { value: stored, error, again } = useRead(() => readLocation(locationID), [locationID]);
  // Undefined means untouched, which is not the same as empty. `name ?? place.name` falls back
  // only for the former, so a person who clears the stored name "Hall" sees an empty field and not
  // "Hall" again.
  const [name, setName] = useState<string>();
  const [point, setPoint] = useState<Coordinate>();
  const [picked, setPicked] = useState<AssetView[]>([]);
  // Removing an asset only notes its id here. The stored and the picked list stay as they are, and
  // `remaining` filters both.
  const [removed, setRemoved] = useState<string[]>([]);
  const [opened, open] = useState<'map' | 'picker' | null>(null);
  const mapHeight = useMapCardHeight();

  // With A and B stored, C picked and B removed, `kept` is A and `added` is C. The default value
  // covers the renders before the read is done.
  const remaining = (assets: readonly AssetView[] = []) =>
    assets.filter(({ assetID }) => !removed.includes(assetID!));
  const [kept, added] = [remaining(stored?.assets), remaining(picked)];
  // The order of the spreads matters: the chosen point comes last and replaces the stored
  // coordinates, while the name and the rest stay. Stored at 10, 20 and moved to 11, 21, the place
  // has its old name and the new point. Spreading undefined adds nothing, so before the read this
  // is an empty object.
  const place = { ...stored?.location, ...point };
  const centre = openingPoint(place);

  const [save] = useAction('EditLocation.save', async (removesAll: boolean) => {
    // `name` and `point` are undefined when the person left them alone. `kept` and `added` have
    // already lost the removed ids, so no id is in `removed` and in one of those lists at once.
    const edit = { name, point, kept: idsOf(kept), added: idsOf(added), removed };
    // Removal takes along only the id and the name; a moved point and changed assets play no part
    // in it.
    const now = removesAll
      ? await removeLocation(locationID, name)
      : await saveLocationEdit(locationID, edit);
    // Whether the location still exists is read from the returned id and not from `removesAll`.
    const assetIDs = now ? [...edit.kept, ...edit.added] : [];
    // Opened on L1, a save that returns L2 reports L2 with `isDeleted` 0, and one that returns
    // nothing reports L1 with 1. This line is reached only after the write has succeeded; if it
    // throws, the caller isn't told of a saved location.
    onModalClosed({ ...centre, locationID: now || locationID, isDeleted: now ? 0 : 1, assetIDs });
  });
  // Only the destructive choice starts the removal. Cancel has no handler, so the held changes
  // stay as they were.
  const askToRemove = () =>
    showAlertWithMultipleActions(text('removelocationwarning.title'), text('removelocationwarning.message'), [
      { text: text('removelocationwarning.cancel'), style: 'cancel' },
      { text: text('removelocationwarning.remove'), style: 'destructive', onPress: () => save(true) },
    ]);

  // Built at each render, also before the read is done, so its expressions must cope with an empty
  // place. The map's `key` is made of the centre's coordinates: after a move React mounts a new
  // map, which takes up the new `initialRegion`. It is a preview only, with zooming, scrolling and
  // pointer events turned off.
  const form = (
    <>
      <SectionCard title={text('detailslabel')}>
        <CustomTextInput
          title={text('locationnamelabel')}
          value={name ?? place.name}
          onChangeText={(typed) => setName(typed)}
        />
        <DetailSection
          title={text('longitidelabel')}
          placeholderValue={shownNumber(toNumber(place.longitude) ?? '')}
        />
        <Divider />
        <DetailSection
          title={text('latitudelabel')}
          placeholderValue={shownNumber(toNumber(place.latitude) ?? '')}
        />
      </SectionCard>
      <SectionCard title={text('maplabel')}>
        <View style={[styles.map, { height: mapHeight }]}>
          <MapView
            key={`${centre.latitude} ${centre.longitude}`}
            mapType="hybrid"
            initialRegion={{ ...centre, ...NEAR }}
            zoomEnabled={false}
            scrollEnabled={false}
            markers={markersOf(place)}
          />
        </View>
        <Button text={text('editmarkerlabel')} showCardStyle={false} onPress={() => open('map')} />
      </SectionCard>
      <SectionCard title={text('assetlabel')}>
        {[...kept, ...added].map((asset) => (
          <View key={asset.assetID}>
            <AssetAtLocation asset={asset} onRemove={() => setRemoved([...removed, asset.assetID!])} />
            <Divider />
          </View>
        ))}
        <Button text={text('addassetslabel')} showCardStyle={false} onPress={() => open('picker')} />
      </SectionCard>
      <Button
        text={text('removeallbuttonlabel')}
        buttonType={ButtonTypes.ERROR}
        onPress={preventDoubleTap(askToRemove)}
      />
    </>
  );

  // Cancel closes without an argument, which tells the caller that nothing was saved. Save needs
  // only a finished read, not a change.
  return (
    <RenderSaveHeaderScrollViewPage
      title={text('editlocationlabel')}
      formModalHeaderProps={{ labelLeft: undefined, iconLeft: Images.CLOSE, labelRight: text('savelabel') }}
      input={stored && [name ?? place.name, point, picked, removed]}
      onCancelPressed={() => onModalClosed()}
      onSavePressed={() => save(false)}
      saveEnabled={Boolean(stored)}
    >
      {stored ? form : <ReadState error={error} again={again} />}
      {opened === 'map' ? (
        <EditLocationMap
          {...centre}
          onModalClosed={(moved) => {
            open(null);
            // Closing the map without a choice passes no point, and the one chosen earlier must
            // then survive.
            if (moved) setPoint(moved);
          }}
        />
      ) : null}
      {opened === 'picker' ? (
        <AssetListSelectionModal
          existingAssets={[...(stored?.assets ?? []), ...picked]}
          onModalClosed={(assets = []) => {
            // The default empty list covers closing the picker without a choice. New picks are
            // added to the earlier ones, so the picker can be opened several times before Save.
            open(null);
            setPicked([...picked, ...assets]);
          }}
        />
      ) : null}
    </RenderSaveHeaderScrollViewPage>
  );
}

const styles = StyleSheet.create({
  map: { marginTop: 12, borderRadius: 8, overflow: 'hidden', pointerEvents: 'none' },
});
