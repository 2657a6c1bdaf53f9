import { useEffect, useRef, useState } from 'react';
import type { ImageResizeMode, ViewStyle } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { openLastingWindow } from '@/app/kit/windows/LastingWindow';
import { translator } from '@/app/strings/translator';
import type { FileLoadedObject } from '@/KorvaneLib/files/getFilePath';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { previewAttachment } from './previewAttachment';
import { Thumbnail, ThumbnailType } from './Thumbnail';
import { type ImageSize, thumbnailBox } from './thumbnailBox';
import { ThumbnailFrame } from './ThumbnailFrame';
import { type ShownFile, useLoadedFile } from './useLoadedFile';
import { type PhotoResult, ViewPhoto } from './ViewPhoto';

/** What a person has done to a file. The owner saves `file`, and puts its id in the place of `fileID`. */
export interface FileChange extends Omit<FileLoadedObject, 'name'> {
  /** Of the file that was shown. */
  fileID: string | null;
  deleted?: boolean;
  new?: boolean;
  edited?: boolean;
  /** The unsaved record of a new or edited photo. */
  file?: NewFile | null;
}

interface FileViewProps {
  fileID?: string | null;
  /** Wins over the id. */
  file?: ShownFile | null;
  imageSize: ImageSize;
  /** The box of the manual size. */
  manualImageStyle?: ViewStyle;
  imageShape?: string;
  resizeMode?: ImageResizeMode;
  /** Takes the place of opening the file. */
  onClickEvent?: (event: { fileID: string | null; fileData: FileLoadedObject | null }) => void;
  /** Without it nothing can be changed. */
  onFileChangedEvent?: (change: FileChange) => void;
  showDeleteButton?: boolean;
  readOnly?: boolean;
  showNames?: boolean;
  showPhotoIcon?: boolean;
  /** Treats the file as a picture whatever it is. */
  imageTypeOnly?: boolean;
}

function typeOf(contentType: string | null | undefined, imageTypeOnly: boolean) {
  if (imageTypeOnly || contentType?.includes('image')) return ThumbnailType.IMAGE;
  return contentType?.includes('video') ? ThumbnailType.VIDEO : ThumbnailType.FILE;
}

/** A thumbnail of an attachment. A tap opens it; photos can be changed there. */
export function FileView({
  fileID,
  file,
  imageSize,
  manualImageStyle,
  imageShape,
  resizeMode,
  onClickEvent,
  onFileChangedEvent,
  showDeleteButton = false,
  readOnly = false,
  showNames = false,
  showPhotoIcon = false,
  imageTypeOnly = false,
}: FileViewProps) {
  const [box] = useState(() => thumbnailBox(imageSize, imageShape, manualImageStyle));
  const loaded = useLoadedFile(fileID, file);
  const { initialized } = loaded;
  const fileData = initialized ? loaded.fileData : null;
  const shownID = fileID ?? file?.fileID ?? null;
  const thumbnailType = typeOf(fileData?.contentType, imageTypeOnly);
  const isChangeable = Boolean(onFileChangedEvent) && !readOnly;

  // The photo's window may outlive this row, and then hands its result to the owner as it was last.
  const owner = useRef(onFileChangedEvent);
  useEffect(() => {
    owner.current = onFileChangedEvent;
  });
  const reportDeleted = () => owner.current?.({ ...fileData, fileID: shownID, deleted: true });
  const closed = (result?: PhotoResult) => {
    if (result?.deleted) reportDeleted();
    else if (result) owner.current?.({ ...result, fileID: shownID });
  };
  const openPhoto = () =>
    openLastingWindow((close) => (
      <ViewPhoto
        actualPath={fileData?.actualPath}
        readOnly={!isChangeable}
        onCloseEvent={(result) => {
          close();
          closed(result);
        }}
      />
    ));

  const open = () => {
    if (onClickEvent) onClickEvent({ fileID: shownID, fileData });
    else if (!fileData || thumbnailType === ThumbnailType.IMAGE) openPhoto();
    else if (fileData.actualPath) void previewAttachment(fileData.actualPath, fileData);
  };

  const askToDelete = () =>
    showAlertWithMultipleActions(
      translator('utils.alerts.title.delete'),
      translator('utils.alerts.messages.deleteattachmentmsg'),
      [
        { text: translator('global.cancel'), style: 'cancel' },
        { text: translator('global.delete'), style: 'destructive', onPress: reportDeleted },
      ],
    );

  return (
    <ThumbnailFrame
      box={box}
      label={fileData?.fileName || 'File View'}
      // Before it is known what is there, a person would replace what they can't see.
      onPress={onClickEvent || initialized ? open : undefined}
      onClose={showDeleteButton && isChangeable ? askToDelete : undefined}
      showPhotoIcon={showPhotoIcon}
      name={showNames && !fileData?.contentType?.includes('image') ? fileData?.fileName : null}
    >
      <Thumbnail
        initialized={initialized}
        thumbnailType={thumbnailType}
        uri={fileData?.actualPath}
        iconSize={box.iconSize}
        loaderSize={box.iconSize}
        resizeMode={resizeMode}
      />
    </ThumbnailFrame>
  );
}
