import { StyleSheet, type ViewStyle } from 'react-native';

import { ImageShape, ImageSizes } from '@/app/constants/images';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import {
  largeIcon,
  largePlusIcon,
  loaderSizes,
  mediumIcon,
  smallIcon,
  smallMediumIcon,
} from '@/app/kit/tokens/sizes';

export type ImageSize = (typeof ImageSizes)[keyof typeof ImageSizes];

export interface ThumbnailBox {
  style: ViewStyle;
  /** Of the spinner, and of the icon in place of a picture. */
  iconSize: number;
}

const sizes: Partial<Record<ImageSize, [box: { width: number; height: number }, iconSize: number]>> = {
  [ImageSizes.largeplus]: [largePlusIcon, loaderSizes.largePlus],
  [ImageSizes.large]: [largeIcon, loaderSizes.large],
  [ImageSizes.medium]: [mediumIcon, loaderSizes.medium],
  [ImageSizes.smallMedium]: [smallMediumIcon, loaderSizes.small],
};

/** The box of a thumbnail by its size class. The manual one looks as its caller says. */
export function thumbnailBox(
  imageSize: ImageSize,
  imageShape?: string,
  manualImageStyle?: ViewStyle,
): ThumbnailBox {
  if (imageSize === ImageSizes.manual) {
    return { style: manualImageStyle ?? {}, iconSize: loaderSizes.medium };
  }
  const [box, iconSize] = sizes[imageSize] ?? [smallIcon, loaderSizes.small];
  const borderRadius = imageShape === ImageShape.ROUND ? box.width / 2 : 10;
  return { style: { ...styles.box, ...box, borderRadius }, iconSize };
}

const styles = StyleSheet.create({
  box: { overflow: 'hidden', backgroundColor: globalStyles.colorGray400 },
});
