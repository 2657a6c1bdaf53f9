/*
 * Shows a panel at the bottom of a modal window, with a scrolling list of items above a fixed
 * close button. The caller either draws the items with `renderItem` or lets each become a plain
 * button that reports to `onItemPressed`. The component holds no state of its own: every way out
 * only calls `onCloseEvent`, and the panel stays until the caller stops drawing it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { PageBody } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { MapBase } from '@/app/kit/lists/MapBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { Backdrop } from '@/app/kit/windows/Backdrop';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';

interface ActionSheetAdvancedProps<Item> {
  data: readonly Item[];
  /** Draws an item and handles its presses. Without it each item is a button with its `title`. */
  renderItem?: (row: { item: Item; index: number }) => ReactNode;
  /**
   * Called only by the built-in buttons; when `renderItem` is given, this goes unused and the
   * drawn items must report their own presses.
   */
  onItemPressed?: (item: Item) => void;
  /**
   * By default the key is the item's place, which suits a list that stays as it is. Items that
   * move or go, and keep state in their rows, need a key of their own.
   */
  keyExtractor?: (item: Item, index: number) => string;
  /**
   * Stands above the items and also names the window; without it the window gets the general menu
   * name.
   */
  title?: string;
  closeButtonText?: string;
  /**
   * Called by the back key, the backdrop and the close button. A press on an item doesn't call it,
   * so a caller that wants the panel gone after a choice closes it in its own handler.
   */
  onCloseEvent: () => void;
}

/** Items of any kind at the bottom of the screen, with a button to close them. */
export function ActionSheetAdvanced<Item extends object>({
  data,
  renderItem,
  onItemPressed,
  keyExtractor = (_, index) => String(index),
  title,
  closeButtonText = 'Cancel',
  onCloseEvent,
}: ActionSheetAdvancedProps<Item>) {
  const { height } = useWindowDimensions();
  // With neither input the buttons would be drawn but do nothing, so the mistake stops the first
  // drawing. `data` plays no part: an empty list throws as well.
  if (!renderItem && !onItemPressed) {
    throw new Error(
      'Either include a renderItem function that handles press events, or add onItemPressed event',
    );
  }
  // `in` throws on a plain string or number, which is why `Item` must be an object. An item
  // without a `title` gets a button without text.
  const renderButton = ({ item }: { item: Item }) => (
    <Button
      text={'title' in item ? String(item.title) : undefined}
      showCardStyle={false}
      onPress={() => onItemPressed?.(item)}
    />
  );
  return (
    <RenderModalView name={title ?? translator('spoken.menu')} paddingTop={0} onBackPressed={onCloseEvent}>
      <Backdrop onPress={onCloseEvent} />
      <View style={styles.panel}>
        <ScrollViewBase style={[globalSS.bg_color_primary, globalSS.mb6, { maxHeight: height * 0.7 }]}>
          <PageBody style={globalSS.pv0}>
            {title ? <Text style={styles.title}>{title}</Text> : null}
            <MapBase
              data={data}
              keyExtractor={keyExtractor}
              renderItem={renderItem ?? renderButton}
              ItemSeparatorComponent={Divider}
            />
          </PageBody>
        </ScrollViewBase>
        <Button
          text={closeButtonText}
          buttonType={ButtonTypes.ERROR}
          onPress={onCloseEvent}
          style={globalSS.b_radius0}
        />
      </View>
    </RenderModalView>
  );
}

/**
 * The automatic top margin takes up the free height and so pushes the panel to the bottom; the
 * hidden overflow cuts the content to its rounded corners.
 */
const styles = StyleSheet.create({
  panel: {
    marginTop: 'auto',
    ...globalSS.readable,
    ...globalSS.bg_color_secondary,
    ...globalSS.b_top_radius12,
    overflow: 'hidden',
  },
  title: { ...globalSS.color_label_secondary, ...globalSS.text_center, paddingVertical: 12 },
});
