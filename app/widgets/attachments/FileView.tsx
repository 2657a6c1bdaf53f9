import { useEffect, useRef, useState } from 'react';
import type { ImageResizeMode, ViewStyle } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { useAction } from '@/app/kit/hooks/useAction';
import { openLastingWindow } from '@/app/kit/windows/LastingWindow';
import { translator } from '@/app/strings/translator';
import { type FileLoadedObject, getFilePath } from '@/KorvaneLib/files/getFilePath';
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

/** `replace` lets the person take another photo in its place. */
function tellNotLoaded(row: ShownFile | null, replace: (() => void) | null): void {
  // Photos are named after their ids.
  const name = [row?.displayName, row?.name].find((one) => one && !one.startsWith(row?.fileID ?? ''));
  showAlertWithMultipleActions(
    name ?? translator('utils.alerts.title.fileerror'),
    translator(`utils.alerts.messages.${row ? 'filenotloaded' : 'filenotarrived'}`),
    [
      replace && { text: translator('scenes.forms.attachphoto.setphoto'), onPress: () => replace() },
      { text: translator('global.ok') },
    ],
  );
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
  const { row, isDeleted, ...loaded } = useLoadedFile(fileID, file);
  const fileData = loaded.initialized ? loaded.fileData : null;
  const shownID = fileID ?? file?.fileID ?? null;
  const contentType = fileData?.contentType ?? row?.contentType;
  const fileName = fileData?.fileName ?? row?.name;
  const thumbnailType = typeOf(contentType, imageTypeOnly);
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
  const openPhoto = (actualPath?: string | null) =>
    openLastingWindow((close) => (
      <ViewPhoto
        actualPath={actualPath}
        readOnly={!isChangeable}
        onCloseEvent={(result) => {
          close();
          closed(result);
        }}
      />
    ));

  const show = (shown: FileLoadedObject) => {
    if (typeOf(shown.contentType, imageTypeOnly) === ThumbnailType.IMAGE) openPhoto(shown.actualPath);
    else if (shown.actualPath) void previewAttachment(shown.actualPath, shown);
  };
  const [tryAgain, isTrying] = useAction('FileView.load', async () => {
    const found = await getFilePath(shownID);
    if (found) return show(found);
    // Without its record, it may still be on its way from the device on which it was added.
    return tellNotLoaded(
      row,
      row && isChangeable && thumbnailType === ThumbnailType.IMAGE ? openPhoto : null,
    );
  });
  const initialized = loaded.initialized && !isTrying;
  const open = () => {
    if (onClickEvent) onClickEvent({ fileID: shownID, fileData });
    else if (fileData) show(fileData);
    // What is there can be replaced, but not by somebody who doesn't see it.
    else if (shownID && !isDeleted) tryAgain();
    else openPhoto();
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

  // The place of a picture stays, for the next one.
  if (isDeleted && !imageTypeOnly) return null;
  return (
    <ThumbnailFrame
      box={box}
      label={fileName || 'File View'}
      // Before it is known what is there, a person would replace what they can't see.
      onPress={onClickEvent || initialized ? open : undefined}
      onClose={showDeleteButton && isChangeable ? askToDelete : undefined}
      showPhotoIcon={showPhotoIcon}
      name={showNames && !contentType?.includes('image') ? fileName : null}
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
