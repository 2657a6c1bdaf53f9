/*
 * Shows attachments as swipeable pages above a strip of thumbnails, with buttons to delete, edit
 * and add. The list lives in local state: a change is made there first and then reported through
 * the optional callbacks, and nothing here saves it. The pager reports the page in view, which
 * picks the file for the delete and edit buttons. In the other direction, a tap in the strip or a
 * new file sets a jump target that the pager follows and that is cleared once it reports a page.
 * Editing first looks up the file's path, during which a modal offers to cancel.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { AttachmentsV2MenuList, type MenuEntry, MenuIDs } from '@/app/constants/menus';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useInquiry } from '@/app/kit/hooks/useInquiry';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { MenuButtonLocations } from '@/app/kit/menus/menuPlacement';
import type { Size } from '@/app/kit/pictures/zoom';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { getFilePathFromServer } from '@/KorvaneLib/files/getFilePathFromServer';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { AttachmentZoomView, kindOf, tellFileNotFound } from './AttachmentZoomView';
import { editPhoto } from './editPhoto';
import { getDocumentsFromPicker } from './getDocumentsFromPicker';
import { getPhotosFromPicker } from './getPhotosFromPicker';
import { ImageSource } from './selectImage';
import { ThumbnailType } from './Thumbnail';
import { ThumbnailStrip } from './ThumbnailStrip';

interface AttachmentGalleryProps {
  /** Taken when it opens; from then on the gallery keeps its own list. */
  files?: readonly NewFile[] | null;
  /**
   * Read once, for the first page. A later change of this prop doesn't move the pager.
   */
  scrollToFileID?: string | null;
  readonly?: boolean;
  onBackButtonPressed: () => void;
  /** Gets unsaved records. */
  onAddAttachments?: (files: NewFile[]) => void;
  /**
   * Called after the list has swapped the two. `oldFile` is the very object that was listed, so
   * the owner can tell which record to replace.
   */
  onEditAttachment?: (change: { oldFile: NewFile; newFile: NewFile }) => void;
  onDeleteAttachment?: (file: NewFile) => void;
  /**
   * Handed to the pickers as their choice between one file and several. It doesn't limit how many
   * files the gallery holds, since a single pick is still appended.
   */
  allowMultipeAttachments?: boolean;
  /** With it, pictures offer to become the profile image. */
  setAsProfileImageClicked?: (file: NewFile) => void;
  /**
   * The file with this id gets a label without an action in place of the button that would choose
   * it.
   */
  profileFileID?: string | null;
}

/**
 * A thrown value that isn't an `Error` has no message to rely on, so the alert then shows its
 * title alone.
 */
const tellEditFailure = (failure: unknown) =>
  showAutoDismissAlert(
    translator('utils.alerts.title.fileerror'),
    failure instanceof Error ? failure.message : null,
  );

/**
 * Documents have their own picker. Of the other entries the camera one is tested by id, and
 * whatever remains opens the photo library, so a new kind of menu entry needs a branch here or it
 * would land there.
 */
function pick(menuID: MenuEntry['id'], several: boolean): Promise<NewFile[] | null> {
  if (menuID === MenuIDs.ADD_DOCUMENT) return getDocumentsFromPicker(several);
  return getPhotosFromPicker(
    menuID === MenuIDs.ADD_CAMERA ? ImageSource.camera : ImageSource.library,
    several,
  );
}

/** The attachments of something, page by page. Its caller puts it into a window, and stores what it reports. */
export function AttachmentGallery({
  files: given,
  scrollToFileID,
  readonly = false,
  onBackButtonPressed,
  onAddAttachments,
  onEditAttachment,
  onDeleteAttachment,
  allowMultipeAttachments = true,
  setAsProfileImageClicked,
  profileFileID,
}: AttachmentGalleryProps) {
  const [files, setFiles] = useState(given ?? []);
  // `findIndex` gives -1 when no file has the wanted id, and `Math.max` turns that into 0, the
  // first page. With ids 4, 7, 9 and a wanted 9 the gallery opens at index 2; with a wanted 5 it
  // opens at 0. The initialiser runs once, so later changes to the list don't alter it.
  const [initialIndex] = useState(() =>
    Math.max(
      0,
      files.findIndex(({ fileID }) => isSameID(fileID, scrollToFileID)),
    ),
  );
  /** As the pager tells: the buttons act on the file that is seen. */
  const [page, setPage] = useState(initialIndex);
  // A request to the pager, apart from `page`, which is its report. Null means that no jump is
  // wanted and the person swipes freely.
  const [target, jumpTo] = useState<number | null>(null);
  // Null until the first layout. The pager needs a width in numbers for its pages, so it isn't
  // drawn before this is known, and a new layout, such as after a rotation, updates it.
  const [area, setArea] = useState<Size | null>(null);
  // Undefined when the list is empty, which is why the delete and edit buttons are disabled
  // without it.
  const shown = files[page];

  // Compares objects and not ids, so two records with equal or absent ids can't be removed
  // together.
  const deleteAttachment = (file: NewFile) => {
    setFiles(files.filter((other) => other !== file));
    onDeleteAttachment?.(file);
  };
  const askToDelete = () =>
    showAlertWithMultipleActions(
      translator('global.delete'),
      translator('utils.alerts.messages.deleteattachmentmsg'),
      [
        { text: translator('global.cancel'), style: 'cancel' },
        {
          text: translator('global.delete'),
          style: 'destructive',
          // `shown` is the file that was in view when the question was put, since the handler
          // belongs to that render. The check also leaves an empty gallery untouched.
          onPress: () => shown && deleteAttachment(shown),
        },
      ],
    );

  // Runs in two steps: the path is looked up with a signal that can cancel it, then the editor
  // opens on that path. `isAsking` and `stop` drive the modal at the bottom of the page.
  const editing = useInquiry(
    'AttachmentGallery.edit',
    (signal, oldFile: NewFile) => getFilePathFromServer(oldFile, signal),
    async (path, oldFile) => {
      if (!path) return tellFileNotFound();
      // Without a new file from the editor the list stays as it was and the owner hears nothing.
      const newFile = await editPhoto(path, oldFile);
      if (!newFile) return;
      // The new record takes the old one's position, so the page in view stays the same. The
      // updater form works on the list as it is now, because files may have been added or removed
      // while the editor was open.
      setFiles((now) => now.map((file) => (file === oldFile ? newFile : file)));
      onEditAttachment?.({ oldFile, newFile });
    },
    tellEditFailure,
  );

  const addNewAttachmentItems = async ({ id }: MenuEntry) => {
    const added = await pick(id, allowMultipeAttachments);
    // Covers both null and an empty pick, so the owner isn't called without files.
    if (!added?.length) return;
    setFiles((now) => [...now, ...added]);
    // The old length is the index of the first added file: with 3 files and 2 new ones, the list
    // grows to 5 and the pager goes to index 3.
    jumpTo(files.length);
    onAddAttachments?.(added);
  };

  // Drawn over a picture by its page. It depends on the handler alone and not on `readonly`, so a
  // gallery without the controls can still offer the choice.
  const profileButton = (file: NewFile) => {
    if (!setAsProfileImageClicked) return null;
    return isSameID(file.fileID, profileFileID) ? (
      <Button
        text={translator('components.attachments.profile')}
        buttonType={ButtonTypes.SECONDARY}
        style={styles.profile}
      />
    ) : (
      <Button
        text={translator('components.attachments.setprofile')}
        onPress={preventDoubleTap(() => setAsProfileImageClicked(file))}
        style={styles.profile}
      />
    );
  };

  const controls = (
    <Row>
      <HeaderRightLink
        accessibilityLabel={translator('global.delete')}
        icon={Images.DELETE_OUTLINE}
        rightIconColor={globalStyles.colorError}
        disabled={!shown}
        onPress={preventDoubleTap(askToDelete)}
      />
      <HeaderRightLink
        accessibilityLabel={translator('scenes.reliability.assetdetails.edit')}
        icon={Images.IMAGE_EDIT_OUTLINE}
        disabled={!shown || kindOf(shown) !== ThumbnailType.IMAGE}
        onPress={() => shown && editing.ask(shown)}
      />
      <MenuButtonIcon
        accessibilityLabel={translator('global.add')}
        iconName={Images.PLUS}
        iconSize={25}
        menuList={AttachmentsV2MenuList}
        menuButtonLocation={MenuButtonLocations.BOTTOM}
        menuItemPressed={preventDoubleTap(addNewAttachmentItems)}
      />
    </Row>
  );

  return (
    <Page wide>
      <FormModalHeader
        label={translator('scenes.reliability.assetdetails.attachments')}
        iconLeft={Images.ARROW_LEFT}
        isLeftEnabled
        onCancel={onBackButtonPressed}
        rightView={readonly ? null : controls}
      />
      <View
        style={globalSS.flex1}
        onLayout={({ nativeEvent: { layout } }) => setArea({ width: layout.width, height: layout.height })}
      >
        {files.length === 0 ? (
          <EmptyState icon={Images.IMAGE_PLUS} text={translator('scenes.jobs.share.noattachments')} />
        ) : null}
        {area && files.length > 0 ? (
          <HorizontalPager
            dataList={files}
            width={area.width}
            keyExtractor={({ fileID }) => fileID ?? ''}
            renderItem={({ item }) => (
              <View style={area}>
                <AttachmentZoomView file={item} overlay={() => profileButton(item)} />
              </View>
            )}
            initialIndex={page}
            selectedIndex={target}
            itemChanged={({ index }) => {
              setPage(index);
              // Clears the request once it is met. Otherwise a jump to page 0, a swipe to page 2
              // and another tap on thumbnail 0 would set the same value again, which React takes
              // as no change, and the pager would stay at 2.
              jumpTo(null);
            }}
            animated={false}
            showDots={false}
            style={StyleSheet.absoluteFill}
          />
        ) : null}
      </View>
      <SaveModal saving={editing.isAsking} cancelPressed={editing.stop} />
      <BottomContainer removeRadius>
        <ThumbnailStrip files={files} index={page} onChosen={jumpTo} />
      </BottomContainer>
    </Page>
  );
}

const styles = StyleSheet.create({ profile: { position: 'absolute', left: 16, bottom: 16 } });
