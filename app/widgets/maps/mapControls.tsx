/*
 * Draws the controls and panels that lie over a map, and turns a place into the marker for it. The
 * pager of assets first waits for a layout to report its width, then gives that one number to the
 * pager and to each page, so that the two agree. The index of the page shown goes back to the
 * caller through a callback. The measured width is the only state kept here; everything else
 * follows from the props.
 */
import { type PropsWithChildren, type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { Images, ImageSizes } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Row } from '@/app/kit/layouts/boxes';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import type { ListedAsset } from '@/app/widgets/assets/AssetListCell';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { mapPinColor } from '@/app/widgets/tasks/statusStyles';
import type { MapMarker } from '@/platform/maps/types';
import { MapPinSVG } from './MapPinSVG';
import { type Place, pointOf } from './places';

/** Holds controls that lie on a map. */
export const MapBox = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.shadow, styles.box, style]}>{children}</View>
);

/**
 * The label serves twice, as the text shown and as the argument of testProps, so a change of
 * wording reaches both. The handler is called without the press event, so a caller may pass a
 * function with optional parameters of its own.
 */
export const MapButton = ({
  label,
  onPress,
  style,
}: {
  label: string;
  onPress: () => void;
  /**
   * Goes to the box, not to the text. The box is positioned absolutely, so this is where a caller
   * sets its place on the map.
   */
  style?: StyleProp<ViewStyle>;
}) => (
  <MapBox style={style}>
    <Pressable {...testProps(label)} onPress={preventDoubleTap(() => onPress())} style={globalSS.ph16}>
      <Text style={[globalSS.fs2point5, globalSS.fw_bold, globalSS.uppercase, globalSS.color_action]}>
        {label}
      </Text>
    </Pressable>
  </MapBox>
);

/** The first line of a panel over a map. */
export const PanelTitle = ({ title, onClose }: { title?: string | null; onClose?: () => void }) => (
  <Row spaceBetween style={styles.title}>
    <Text
      role="heading"
      numberOfLines={1}
      style={[globalSS.fs3point5, globalSS.fw_bold, globalSS.flex_shrink1]}
    >
      {title}
    </Text>
    {onClose ? (
      <Pressable {...testProps(translator('spoken.close'))} onPress={() => onClose()}>
        <Icon name={Images.CLOSE_CIRCLE} size={24} color={globalStyles.colorGray500} />
      </Pressable>
    ) : null}
  </Row>
);

/** An asset on a page of such a panel. */
export const PagedAsset = ({ asset }: { asset: ListedAsset }) => (
  <Row style={[globalSS.ph16, globalSS.pv8]}>
    <ImageView imageID={asset.assetImageID} imageSize={ImageSizes.smallMedium} />
    <View style={[globalSS.flex1, globalSS.ml16]}>
      <Text style={[globalSS.fs3, globalSS.fw_bold]}>{asset.unitID}</Text>
      <Text numberOfLines={1} style={globalSS.fs3}>
        {asset.description}
      </Text>
    </View>
  </Row>
);

/** A page for each of these assets. */
export const AssetPager = ({
  assets,
  onPage,
}: {
  assets: readonly ListedAsset[];
  /**
   * Gets the position in the assets as passed in, not an id.
   */
  onPage?: (index: number) => void;
}) => (
  <Measured>
    {(width) => (
      <HorizontalPager
        dataList={assets}
        width={width}
        keyExtractor={({ assetID }) => assetID ?? ''}
        renderItem={({ item }) => (
          <View style={{ width }}>
            <PagedAsset asset={item} />
          </View>
        )}
        itemChanged={({ index }) => onPage?.(index)}
      />
    )}
  </Measured>
);

/** The marker of one place; none where it has no point. */
export function markersOf(
  place: Place | null | undefined,
  color: string | undefined = mapPinColor.default,
): MapMarker[] {
  // One bad coordinate is enough for no marker: a latitude of 91 gives an empty list, even with a
  // good longitude.
  const point = pointOf(place);
  // A coordinate of 0 still gives a marker here, because the point is tested as an object; pinsOf
  // drops it. An empty id falls back to the fixed identifier, just as a missing one does.
  return point
    ? [{ ...point, identifier: place?.locationID || 'place', view: <MapPinSVG color={color} /> }]
    : [];
}

/** As wide as the room that a pager has, which in a window is less than the screen. */
function Measured({ children }: { children: (width: number) => ReactNode }) {
  // Stays 0 until the first layout, and the children are not called before that. The outer view is
  // drawn regardless, since without it there would be nothing to measure. A later layout with
  // another width calls the children again.
  const [width, setWidth] = useState(0);
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      {width > 0 ? children(width) : null}
    </View>
  );
}

/**
 * The box carries no offsets of its own. The minimum height holds for a title without a close
 * button too.
 */
const styles = StyleSheet.create({
  box: { position: 'absolute', borderRadius: 8, backgroundColor: globalStyles.colorBackgroundPrimary },
  title: { minHeight: TOUCH_SIZE, paddingLeft: 16, paddingRight: 4 },
});
