import { createContext, useContext } from 'react';
import { Image, Platform, StyleSheet } from 'react-native';

import { testProps } from '@/app/kit/tokens/testProps';
import type { Size } from './zoom';

/** Whether a `ZoomView` shows its content larger than at first. */
export const IsEnlarged = createContext(false);

/**
 * A phone has some 80 megabytes for one picture, at four bytes a pixel, and older ones draw none that is longer. Before
 * Android 8 pictures share the app's own memory, of which a small phone gives 96 megabytes in all.
 */
const MOST_PIXELS = Platform.OS === 'android' && Platform.Version < 26 ? 6_000_000 : 20_000_000;
const LONGEST_SIDE = 8192;

interface ZoomPictureProps {
  uri: string;
  /** Of the file, in pixels. */
  size: Size;
  name: string;
}

/**
 * The picture in a `ZoomView`. Android decodes a picture at the size at which it is shown first, so once it is enlarged,
 * the whole of it is laid over that. Only then: a gallery keeps many pages, whose pictures would fill the memory.
 */
export function ZoomPicture({ uri, size: { width, height }, name }: ZoomPictureProps) {
  const isEnlarged = useContext(IsEnlarged);
  const isHeld = width * height <= MOST_PIXELS && Math.max(width, height) <= LONGEST_SIDE;
  return (
    <>
      <Image {...testProps(name)} source={{ uri }} resizeMode="contain" style={styles.picture} />
      {isEnlarged && isHeld && Platform.OS !== 'web' ? (
        <Image source={{ uri }} resizeMode="contain" resizeMethod="none" style={StyleSheet.absoluteFill} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ picture: { width: '100%', height: '100%' } });
