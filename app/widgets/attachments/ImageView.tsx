import { useState } from 'react';
import type { ViewStyle } from 'react-native';

import type { FileLoadedObject } from '@/KorvaneLib/files/getFilePath';
import { previewAttachment } from './previewAttachment';
import { Thumbnail, ThumbnailType } from './Thumbnail';
import { type ImageSize, thumbnailBox } from './thumbnailBox';
import { ThumbnailFrame } from './ThumbnailFrame';
import { type ShownFile, useLoadedFile } from './useLoadedFile';

export interface ImageEvent {
  imageID: string | null;
  imageData: FileLoadedObject | null;
}

interface ImageViewProps {
  imageID?: string | null;
  /** Wins over the id. */
  file?: ShownFile | null;
  imageSize: ImageSize;
  /** The box of the manual size. */
  manualImageStyle?: ViewStyle;
  imageShape?: string;
  onClickEvent?: (event: ImageEvent) => void;
  /** Shows a button in the corner. */
  onCloseEvent?: (event: ImageEvent) => void;
  showNames?: boolean;
  showPhotoIcon?: boolean;
  /** Lets a tap open the picture in another app. */
  showPreview?: boolean;
}

/** A picture that is only looked at. To change one, see `FileView`. */
export function ImageView({
  imageID,
  file,
  imageSize,
  manualImageStyle,
  imageShape,
  onClickEvent,
  onCloseEvent,
  showNames = false,
  showPhotoIcon = false,
  showPreview = false,
}: ImageViewProps) {
  const [box] = useState(() => thumbnailBox(imageSize, imageShape, manualImageStyle));
  const { fileData, initialized } = useLoadedFile(imageID, file);
  const event: ImageEvent = {
    imageID: imageID ?? file?.fileID ?? null,
    imageData: initialized ? fileData : null,
  };

  const path = fileData?.actualPath;
  const preview = showPreview && path ? () => void previewAttachment(path, fileData) : undefined;
  const isPicture = fileData?.contentType?.includes('image') ?? false;
  return (
    <ThumbnailFrame
      box={box}
      label="Image View"
      onPress={onClickEvent ? () => onClickEvent(event) : preview}
      onClose={onCloseEvent && (() => onCloseEvent(event))}
      showPhotoIcon={showPhotoIcon}
      name={showNames && !isPicture ? fileData?.fileName : null}
    >
      <Thumbnail
        // The picture before stays until the next one is there.
        initialized={initialized || fileData !== null}
        thumbnailType={ThumbnailType.IMAGE}
        uri={path}
        iconSize={box.iconSize}
        loaderSize={box.iconSize}
      />
    </ThumbnailFrame>
  );
}
