/*
 * Shows a map with markers, lines and a sheet over it, and below that a pager with one page for
 * each asset. A single asset array feeds the markers, the lines, the sheet's rows and the pages,
 * so an index means the same asset in the markers and the pager. The selected index links those
 * two: pressing a marker selects it and moves the map, while turning a page just selects. Other
 * map events are written out as text under the map.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Example } from '@/app/gallery/Example';
import { Icon } from '@/app/kit/controls/Icon';
import { IconButton } from '@/app/kit/controls/IconButton';
import { Card } from '@/app/kit/layouts/boxes';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import { SnapSheet } from '@/app/kit/menus/SnapSheet';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { MapView } from '@/platform/maps/MapView';
import type { MapHandle, MapLine } from '@/platform/maps/types';

/**
 * The sine keeps latitudes within 0.01 of 53.54, and longitudes run east from 9.98 to about 10.007
 * for index 4, so all five lie inside the initial region. The identifier is what fitToMarkers is
 * given and what the sheet and the pager use as key.
 */
const assets = ['Pump P-1', 'Chiller 4', 'Compressor 2', 'Forklift 7', 'Press 12'].map((name, index) => ({
  name,
  identifier: `asset ${index}`,
  latitude: 53.54 + Math.sin(index * 1.7) / 100,
  longitude: 9.98 + index / 150,
}));
/**
 * The second line follows the first through its first three points, so the two overlap from "Pump
 * P-1" to "Compressor 2".
 */
const lines: MapLine[] = [
  { coordinates: assets, color: globalStyles.colorAction, width: 3 },
  { coordinates: assets.slice(0, 3), color: globalStyles.colorWhite, width: 3 },
];
const HEIGHT = 460;
/**
 * Sheet heights in ascending order, the last one covering the whole map. The map's inset is capped
 * at 460 * 0.75 = 345, so the three stops give 90, 210 and 345, and part of the map stays free
 * even under the full sheet. An index outside this array counts as 0.
 */
const snapPoints = [90, 210, HEIGHT];

export function Maps() {
  const map = useRef<MapHandle>(null);
  // The selected flag is part of each marker's key, so a change gives new keys to the marker
  // losing the selection and the one gaining it. The selected marker gets zIndex 100; the others
  // run down from 5 by position, so earlier ones rank above later ones.
  const [selected, setSelected] = useState(0);
  const [told, setTold] = useState('');
  // Starts at the same index as the SnapSheet below, so that the first inset, 210, fits the sheet
  // as it opens. Change both together.
  const [sheet, setSheet] = useState(1);
  // Follows the window as it is resized. A card is 8 narrower with a margin of 4 on both sides, so
  // it fills exactly one page: a window of 390 gives pages of 358 and cards of 350.
  const width = useWindowDimensions().width - 32;
  const select = (index: number) => {
    setSelected(index);
    // The index comes from mapping over assets, so the entry exists. Deltas of 0.01 show a fifth
    // of the initial span, and the call is skipped while no map is mounted.
    map.current?.animateToRegion({ ...assets[index]!, latitudeDelta: 0.01, longitudeDelta: 0.01 });
  };
  return (
    <>
      <Example state="Markers and lines, with a sheet over them">
        <View style={styles.map}>
          <MapView
            ref={map}
            testID="Map"
            initialRegion={{ latitude: 53.54, longitude: 9.99, latitudeDelta: 0.05, longitudeDelta: 0.05 }}
            bottomInset={Math.min(snapPoints[sheet] ?? 0, HEIGHT * 0.75)}
            lines={lines}
            markers={assets.map((asset, index) => ({
              ...asset,
              key: `${asset.identifier}${index === selected}`,
              zIndex: index === selected ? 100 : assets.length - index,
              onPress: () => select(index),
              view: (
                <Icon
                  name="map-marker"
                  size={index === selected ? 48 : 28}
                  color={index === selected ? globalStyles.colorError : globalStyles.colorGray700}
                />
              ),
            }))}
            onPress={() => setTold('Pressed beside the markers')}
            onLongPress={({ latitude }) => setTold(`Held at ${latitude.toFixed(2)}`)}
            onRegionChangeComplete={(_, byPerson) => setTold(byPerson ? 'Moved by hand' : 'Moved')}
          />
          <View style={styles.fit}>
            <IconButton
              name={Images.GROUP}
              padding={10}
              accessibilityLabel="Fit"
              onPress={() => map.current?.fitToMarkers(assets.map(({ identifier }) => identifier))}
            />
          </View>
          <SnapSheet snapPoints={snapPoints} index={1} onChange={setSheet}>
            <FlatListBase
              data={assets}
              keyExtractor={({ identifier }) => identifier}
              renderItem={({ item }) => <Text style={[globalSS.fs3, globalSS.p16]}>{item.name}</Text>}
            />
          </SnapSheet>
        </View>
        <Text {...testProps('Map event')}>{told}</Text>
      </Example>
      <Example state="A page for each item, with dots">
        <HorizontalPager
          dataList={assets}
          width={width}
          keyExtractor={({ identifier }) => identifier}
          selectedIndex={selected}
          itemChanged={({ index }) => setSelected(index)}
          renderItem={({ item }) => (
            <Card style={{ width: width - 8, margin: 4 }}>
              <Text style={[globalSS.fs3, globalSS.p16]}>{item.name}</Text>
            </Card>
          )}
        />
      </Example>
    </>
  );
}

/**
 * The clipping keeps the sheet within the rounded corners of the map.
 */
const styles = StyleSheet.create({
  map: { height: HEIGHT, overflow: 'hidden', borderRadius: 10 },
  fit: { position: 'absolute', top: 12, right: 12 },
});
