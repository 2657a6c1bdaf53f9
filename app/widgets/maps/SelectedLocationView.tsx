/*
 * Keeps a pager of assets in step with the selected pin of a map, in both directions. A new
 * `selectedIndex` from the parent moves the pager, and a swipe goes out through `onMarkerPressed`,
 * after which the parent is expected to send the new index back. The drag flag and the comparison
 * of indexes keep the pager's own moves from being reported as swipes. Pages need a fixed size, so
 * the area is measured before the pager appears.
 */
import { type ReactElement, useRef, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';

import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import type { Size } from '@/app/kit/pictures/zoom';
import { globalSS } from '@/app/kit/tokens/globalSS';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { PagedAsset, PanelTitle } from './mapControls';

type PinnedAsset = AssetRow & { locName: string; tasks: readonly TaskView[] };

interface SelectedLocationViewProps<Asset extends PinnedAsset> {
  toggleSelectedLocView: () => void;
  assetsData: readonly Asset[];
  /** Gets a task with the one above it on its page. */
  renderTaskItem: (task: TaskView, above: TaskView | undefined) => ReactElement;
  /**
   * May be -1 when nothing is selected: the title is then undefined and the pager starts at page
   * 0.
   */
  selectedIndex: number;
  /** A swipe has brought another asset to the front. */
  onMarkerPressed: (asset: Asset, index: number) => void;
}

/** A page for each pin of a map, with the tasks of its asset. */
export function SelectedLocationView<Asset extends PinnedAsset>({
  toggleSelectedLocView,
  assetsData,
  renderTaskItem,
  selectedIndex,
  onMarkerPressed,
}: SelectedLocationViewProps<Asset>) {
  // A browser doesn't tell when a drag begins.
  const wasDragged = useRef(Platform.OS === 'web');
  // Zero until the first layout. The pager waits for a width, as its pages would otherwise be laid
  // out 0 wide.
  const [{ width, height }, setArea] = useState<Size>({ width: 0, height: 0 });

  // For the first task `index - 1` is -1, so `above` is undefined and the caller can tell that
  // nothing stands over it.
  const renderPage = ({ item: asset }: { item: Asset }) => (
    <View style={{ width, height }}>
      <FlatListBase
        data={asset.tasks}
        keyExtractor={({ taskID }) => taskID ?? ''}
        renderItem={({ item, index }) => renderTaskItem(item, asset.tasks[index - 1])}
        ListHeaderComponent={<PagedAsset asset={asset} />}
        ItemSeparatorComponent={Divider}
        showsVerticalScrollIndicator={false}
        keyboardDismissMode="on-drag"
        contentContainerStyle={globalSS.pb20}
      />
    </View>
  );

  return (
    <View style={globalSS.flex1}>
      <PanelTitle title={assetsData[selectedIndex]?.locName} onClose={toggleSelectedLocView} />
      <Divider />
      <View style={globalSS.flex1} onLayout={({ nativeEvent }) => setArea(nativeEvent.layout)}>
        {width > 0 ? (
          <HorizontalPager
            dataList={assetsData}
            width={width}
            keyExtractor={({ assetID }) => assetID ?? ''}
            renderItem={renderPage}
            initialIndex={Math.max(selectedIndex, 0)}
            selectedIndex={selectedIndex}
            animated={false}
            showDots={false}
            onScrollBeginDrag={() => {
              // Never set back. Until the first drag page changes are ignored; from then on the
              // comparison of indexes alone decides. A ref suffices, since nothing drawn depends
              // on it.
              wasDragged.current = true;
            }}
            itemChanged={({ item, index }) => {
              // With index 2 selected, a swipe to page 3 is reported. Once the parent has selected
              // 3, another report of page 3 is dropped, which stops the two from answering each
              // other.
              if (wasDragged.current && index !== selectedIndex) onMarkerPressed(item, index);
            }}
            style={StyleSheet.absoluteFill}
          />
        ) : null}
      </View>
    </View>
  );
}
