import { type ReactNode, type Ref, type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useIsLow } from '@/app/kit/hooks/useIsLow';
import { Divider } from '@/app/kit/layouts/dividers';
import { SnapSheet, type SnapSheetHandle } from '@/app/kit/menus/SnapSheet';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import type { TextKey } from '@/app/strings/translator';
import { MapView } from '@/platform/maps/MapView';
import type { MapHandle, MapViewProps } from '@/platform/maps/types';
import { MapBox } from './mapControls';
import { MapInstructionsView } from './MapInstructionsView';
import { type MyLocation, MyLocationButton } from './myLocation';

interface SheetMapProps extends Omit<MapViewProps, 'ref' | 'bottomInset'> {
  map: RefObject<MapHandle | null>;
  myLocation: MyLocation;
  /** Identifiers of the markers that the map is fitted to, once, as soon as there are any. */
  pins: readonly string[];
  /** `bottom` keeps pins from under what stands there. */
  fit: { animated: boolean; bottom: number };
  tips: { label: string; onPress: () => void };
  /** What a press does while a place is sought; it stands in place of the tips. */
  instructions?: TextKey | false;
  /** Lies over what can be seen of the map. */
  buttons: ReactNode;
  sheet?: Ref<SnapSheetHandle>;
  /** The sheet's four heights in so much room, lowest first; the last is all of it. */
  snapPointsIn: (height: number) => readonly number[];
  /** Where the sheet rests; -1 while it is closed. */
  snap: number;
  onSnap: (index: number) => void;
  /** What the sheet holds. */
  children: ReactNode;
}

/** A map under a sheet; on a turned phone they stand side by side. */
export function SheetMap({
  map,
  myLocation,
  pins,
  fit,
  tips,
  instructions,
  buttons,
  sheet,
  snapPointsIn,
  snap,
  onSnap,
  children,
  ...mapProps
}: SheetMapProps) {
  const [height, setHeight] = useState(0);
  const snapPoints = snapPointsIn(height);
  const isLow = useIsLow();
  const covered = isLow ? 0 : (snapPoints[snap] ?? 0);

  const fitToPins = useEffectEvent(() =>
    // On the right stand the buttons.
    map.current?.fitToMarkers(pins, {
      animated: fit.animated,
      padding: { top: 0, right: 80, bottom: fit.bottom, left: 0 },
    }),
  );
  const isFitted = useRef(false);
  const canFit = height > 0 && pins.length > 0;
  useEffect(() => {
    if (!canFit || isFitted.current) return;
    isFitted.current = true;
    fitToPins();
  }, [canFit]);

  return (
    <View
      style={[styles.screen, isLow && globalSS.flex_row]}
      onLayout={({ nativeEvent }) => setHeight((now) => nativeEvent.layout.height || now)}
    >
      {height > 0 ? (
        <>
          <View style={globalSS.flex1}>
            <MapView
              {...mapProps}
              ref={map}
              mapType="satellite"
              // It reaches under the sheet's round corners. Without any room left it couldn't be fitted.
              bottomInset={covered && Math.min(covered, snapPoints[2]!) - 8}
              minZoomLevel={0}
              showsUserLocation={myLocation.show}
              followsUserLocation
              onRegionChangeComplete={(region, byPerson) => {
                mapProps.onRegionChangeComplete?.(region, byPerson);
                if (byPerson) myLocation.hide();
              }}
            />
            {covered < height ? (
              <View style={[styles.overlay, { bottom: covered }]}>
                {instructions ? <MapInstructionsView instructions={instructions} /> : null}
                {isLow || snap < 2 ? (
                  <MapBox style={[styles.box, instructions ? styles.underStrip : null]}>
                    {instructions ? null : (
                      <>
                        <Pressable {...testProps(tips.label)} onPress={tips.onPress}>
                          <Icon name={Images.INFO_OUTLINE} size={24} />
                        </Pressable>
                        <Divider />
                      </>
                    )}
                    <MyLocationButton {...myLocation} />
                  </MapBox>
                ) : null}
                {buttons}
              </View>
            ) : null}
          </View>
          {isLow && snap < 0 ? null : (
            <SnapSheet
              ref={sheet}
              snapPoints={snapPoints}
              index={snap}
              onChange={(index) => index >= 0 && onSnap(index)}
            >
              {children}
            </SnapSheet>
          )}
        </>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { ...globalSS.flex1, overflow: 'hidden' },
  overlay: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'box-none' },
  box: { top: 20, right: 20 },
  underStrip: { top: 70 },
});
