import { type PropsWithChildren, useState } from 'react';
import type { ViewStyle } from 'react-native';

import { type ImageSize, ImageSizes } from '@/app/constants/images';
import { Thumbnail, type ThumbnailTypeValue } from './Thumbnail';
import { thumbnailBox } from './thumbnailBox';
import { ThumbnailFrame } from './ThumbnailFrame';

export const ThumbnailImageSizes = ImageSizes;

interface PressableThumbnailProps extends PropsWithChildren {
  imageSize: ImageSize;
  imageShape?: string;
  /** The box of the manual size. */
  manualImageStyle?: ViewStyle;
  /** Says what a press shows. */
  label: string;
  onClick?: () => void;
  uri?: string | null;
  thumbnailType: ThumbnailTypeValue;
  initialized: boolean;
}

/** The thumbnail of a file whose path the caller looks up. Children lie over it. */
export function PressableThumbnail({
  imageSize,
  imageShape,
  manualImageStyle,
  label,
  onClick,
  children,
  ...thumbnail
}: PressableThumbnailProps) {
  const [box] = useState(() => thumbnailBox(imageSize, imageShape, manualImageStyle));
  return (
    <ThumbnailFrame box={box} label={label} onPress={onClick} showPhotoIcon={false}>
      <Thumbnail {...thumbnail} iconSize={box.iconSize} loaderSize={box.iconSize} />
      {children}
    </ThumbnailFrame>
  );
}
