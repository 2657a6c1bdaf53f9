/*
 * Finds an address for the picture, measures it, fits it into the space that the layout reports,
 * and hands the result to a view that zooms. Until the measured size belongs to the current
 * address a spinner stands there; without an address or a usable size, a camera icon does.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Spinner } from '@/app/kit/controls/Spinner';
import { useLatestAnswer } from '@/app/kit/hooks/useLatestAnswer';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { pictureSize } from '@/platform/files/pictureSize';
import { useShownAddress } from './useShownAddress';
import { fittedSize, type Size } from './zoom';
import { ZoomPicture } from './ZoomPicture';
import { ZoomView } from './ZoomView';

interface ImageZoomBaseComponentProps {
  /** A path or an address. */
  uri?: string | null;
  /** The content of a JPEG picture as Base64 text, in place of an address. */
  data?: string | null;
  /** Gets the zoom as a whole number, whenever that changes. */
  zoomChangedEvent?: (zoom: number) => void;
  /** Gets the exact zoom on every move. */
  zoomIncrementalChangeEvent?: (zoom: number) => void;
  /** What is drawn over the picture; it neither moves nor grows. */
  overlay?: () => ReactNode;
}

/**
 * Stands for a size that isn't known yet and for one that couldn't be read.
 */
const nothing: Size = { width: 0, height: 0 };

/** A picture to look at closely. */
export function ImageZoomBaseComponent({
  uri,
  data,
  zoomChangedEvent,
  zoomIncrementalChangeEvent,
  overlay,
}: ImageZoomBaseComponentProps) {
  // `data` wins over `uri`, which then isn't looked up.
  const shown = useShownAddress(data ? null : uri);
  const address = data ? `data:image/jpg;base64,${data}` : shown;
  const [area, setArea] = useState(nothing);
  // The size is kept with its address, so that after a change of picture the old size isn't taken
  // for the new one's.
  const [picture, setPicture] = useState<{ address: string; size: Size }>();
  const latest = useLatestAnswer();
  useEffect(() => {
    if (!address) return;
    const found = (size: Size) => setPicture({ address, size });
    // A failed measurement is stored as a zero size: that ends the spinner and leads to the icon.
    latest(pictureSize(address), found).catch(() => found(nothing));
  }, [address, latest]);

  const wholeZoom = useRef(1);
  // Starting from 1, a zoom of 1.4 rounds to 1 and reports no whole number; 1.6 reports 2, and 1.7
  // after it reports nothing more. The exact zoom goes out each time.
  const zoomed = (zoom: number) => {
    const whole = Math.round(zoom);
    if (whole !== wholeZoom.current) zoomChangedEvent?.(whole);
    wholeZoom.current = whole;
    zoomIncrementalChangeEvent?.(zoom);
  };

  // An undefined address is still being found, while null means that there is none and nothing to
  // wait for.
  const isLoading = address === undefined || (address !== null && picture?.address !== address);
  const size = fittedSize(picture?.size ?? nothing, area);
  return (
    <View style={globalSS.flex1} onLayout={({ nativeEvent }) => setArea(nativeEvent.layout)}>
      {isLoading ? (
        <Spinner size="large" style={styles.middle} />
      ) : address && size.width > 0 ? (
        <ZoomView key={address} size={size} onZoom={zoomed}>
          <ZoomPicture name="Image" uri={address} size={picture!.size} />
        </ZoomView>
      ) : (
        <View style={styles.middle}>
          <Icon name={Images.CAMERA_OUTLINE} size={48} color={globalStyles.colorGray500} />
        </View>
      )}
      {overlay?.()}
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
