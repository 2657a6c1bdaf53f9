/*
 * Lists the recorded places of one asset in a modal page and opens any that has a point on a map.
 * The rows come from one read keyed by the asset's id. Pressing the link of a row stores that
 * row's item, which brings up `AssetLocationView` over the list in its view-only form; closing it
 * clears the item and the list is there again.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { Card, Row } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderFlatListPage } from '@/app/kit/layouts/RenderSaveHeaderFlatListPage';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf, translator } from '@/app/strings/translator';
import { type Place, placeLine, pointOf } from '@/app/widgets/maps/places';
import { tables } from '@/KorvaneLib/Database/registry';
import { AssetLocationView } from './AssetLocationView';

const text = textsOf('scenes.reliability.assetdetails.historicallocations');

/**
 * Declared outside the component so that its identity stays the same between renders; a function
 * written inline would make React mount the separators anew each time.
 */
const Gap = () => <View style={globalSS.h8} />;

interface HistoricalLocationsScreenProps {
  assetID: string;
  onModalClosed: () => void;
}

/** A window with the places at which an asset has been, the latest first. */
export function HistoricalLocationsScreen({ assetID, onModalClosed }: HistoricalLocationsScreenProps) {
  const {
    value: locations,
    error,
    again,
  } = useRead(() => tables.AssetLocation.getAssetLocationViews(assetID), [assetID]);
  // The whole item is kept, as it already is the place the map window needs. In view-only mode
  // that window has no editor, so its close handler has no point to take care of.
  const [shown, show] = useState<Place | null>(null);

  return (
    <>
      <RenderSaveHeaderFlatListPage
        isModal
        title={text('title')}
        formModalHeaderProps={{ labelLeft: translator('global.done'), labelRight: undefined }}
        onCancelPressed={onModalClosed}
        flatListProps={{
          data: locations,
          // Keyed by the record and not by the location, since an asset may have stood at the same
          // location more than once.
          keyExtractor: ({ assetLocationID }) => assetLocationID,
          // `||` also replaces an empty name with the general word. The map link appears only when
          // `pointOf` finds a point, and the date fills the rest of the row, so it stays on the
          // right either way.
          renderItem: ({ item }) => (
            <Card style={globalSS.pb0}>
              <Text testID="Historical Location" style={[globalSS.fs3, globalSS.fw_bold]}>
                {item.name || text('location')}
              </Text>
              <Text style={[globalSS.fs2point5, globalSS.color_Gray700]}>{placeLine(item)}</Text>
              <Row style={globalSS.h48}>
                {pointOf(item) ? (
                  <Pressable {...testProps(text('viewonmap'))} onPress={() => show(item)}>
                    <Text style={[globalSS.fs2point5, globalSS.color_action]}>{text('viewonmap')}</Text>
                  </Pressable>
                ) : null}
                <Text
                  style={[globalSS.flex1, globalSS.text_right, globalSS.fs2point5, globalSS.color_Gray700]}
                >
                  {formatDate(item.assetLocationUpdatedOn, DATE_TIME_FORMATS.COMPACT_DATE)}
                </Text>
              </Row>
            </Card>
          ),
          ItemSeparatorComponent: Gap,
          ListEmptyComponent: <ReadState value={locations} error={error} again={again} />,
        }}
      />
      {shown ? (
        <AssetLocationView
          locationDetails={shown}
          assetID={assetID}
          viewOnly
          onModalClosed={() => show(null)}
        />
      ) : null}
    </>
  );
}
