/*
 * Lists attachments as a horizontal strip of thumbnails under a header that may offer to add more.
 * What is shown comes from records or, failing those, from ids, joined with a second list that
 * can't be changed. New files come from the pickers or from a photo view in a modal, and pass
 * through one function that gives the owner an array or a single record, depending on
 * `multiselect`. Changes to listed files go from the thumbnails straight to the owner.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import {
  AttachmentsMenuList,
  AttachmentsPhotoOnlyMenuList,
  AttachmentsV2MenuList,
  type MenuEntry,
  MenuIDs,
} from '@/app/constants/menus';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { textsOf, translator } from '@/app/strings/translator';
import type { FileLoadedObject } from '@/KorvaneLib/files/getFilePath';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { type FileChange, FileView } from './FileView';
import { getDocumentsFromPicker } from './getDocumentsFromPicker';
import { getPhotosFromPicker } from './getPhotosFromPicker';
import { ImageSource } from './selectImage';
import type { ImageSize } from './thumbnailBox';
import type { ShownFile } from './useLoadedFile';
import { type PhotoResult, ViewPhoto } from './ViewPhoto';

interface Shown {
  fileIDs?: readonly string[] | null;
  /** Follow `fileIDs`, and can't be changed. */
  readyOnlyFileIDs?: readonly string[] | null;
  /** While there is one, these and `readyOnlyFiles` are shown in place of the ids. */
  files?: readonly ShownFile[] | null;
  /**
   * Shown only while `files` has an entry. With `files` empty, the strip is built from the two id
   * lists.
   */
  readyOnlyFiles?: readonly ShownFile[] | null;
  /**
   * A mounted thumbnail keeps the box it worked out first, so a later change reaches only
   * thumbnails that are mounted after it.
   */
  imageSize: ImageSize;
  /**
   * Takes away the ways to add, and makes the changeable list as fixed as the other one.
   */
  readonly?: boolean;
  /** Opens the view for one new photo, at once and whenever it turns true. */
  showAttachPhoto?: boolean;
  /** Takes the place of opening a file. */
  onAttachmentClickEvent?: (event: { fileID: string | null; fileData: FileLoadedObject | null }) => void;
  /**
   * Handed to the thumbnails, which can't be changed or deleted without it.
   */
  onFileChangedEvent?: (change: FileChange) => void;
}

/** The handlers get unsaved records, whose content is on the device. Documents are offered only beside photos. */
interface Adding<Picked> {
  onNewPhotoSelectedEvent?: (picked: Picked) => void;
  onNewDocumentSelectedEvent?: (picked: Picked) => void;
}

/**
 * `multiselect` decides what the handlers receive: an array when true, one record when false or
 * left out. The union lets the compiler check that the owner's handlers fit.
 */
type DocumentAndPhotoListViewSectionProps = Shown &
  (({ multiselect: true } & Adding<NewFile[]>) | ({ multiselect?: false } & Adding<NewFile>));

const text = textsOf('scenes.certifications.certification');

/**
 * Builds the strip's entries, changeable ones first. With `files` [a], `readyOnlyFiles` [b] and
 * `fileIDs` ['7'], it gives a and b, and 7 is left out until `files` is empty.
 */
function thumbnailsOf({ files, readyOnlyFiles, fileIDs, readyOnlyFileIDs, readonly = false }: Shown) {
  const listed = (items: readonly (string | ShownFile)[] | null | undefined, readOnly: boolean) =>
    (items ?? []).map((item) =>
      typeof item === 'string' ? { fileID: item, readOnly } : { fileID: item.fileID, file: item, readOnly },
    );
  return files?.length
    ? [...listed(files, readonly), ...listed(readyOnlyFiles, true)]
    : [...listed(fileIDs, readonly), ...listed(readyOnlyFileIDs, true)];
}

/** The attachments of something, with the ways to add more. It stores nothing: its owner is told of every change. */
export function DocumentAndPhotoListViewSection(props: DocumentAndPhotoListViewSectionProps) {
  const { multiselect = false, showAttachPhoto = false } = props;
  // Keeps the prop beside the open state, to notice when the prop turns. If it is true and the
  // person closes the view, the state becomes true and closed, and further renders leave it so.
  // The prop must go to false and back to true to open the view again.
  const [photoView, setPhotoView] = useState({ showAttachPhoto, isOpen: showAttachPhoto });
  const showPhotoView = (isOpen: boolean) => setPhotoView({ showAttachPhoto, isOpen });
  // Sets state during the render, which React allows for a component's own state and answers by
  // rendering again at once. The new state holds the current prop, so the condition is then false
  // and there is no loop.
  if (photoView.showAttachPhoto !== showAttachPhoto) showPhotoView(showAttachPhoto);

  const handOn = (event: keyof Adding<never>, picked: NewFile[] | null) => {
    // A cancelled or empty pick ends here, and the handlers can count on at least one record.
    if (!picked?.[0]) return;
    // Tests `props.multiselect` and not the local copy, because the test on `props` itself is what
    // narrows the union to the right handler type.
    if (props.multiselect) props[event]?.(picked);
    else props[event]?.(picked[0]);
  };
  const add = async ({ id }: MenuEntry) => {
    if (id === MenuIDs.ADD_DOCUMENT) {
      handOn('onNewDocumentSelectedEvent', await getDocumentsFromPicker(multiselect));
    } else if (multiselect) {
      // For several photos the picker is called directly. In single mode a photo entry opens the
      // photo view, whose result arrives in `photoClosed`.
      const source = id === MenuIDs.ADD_CAMERA ? ImageSource.camera : ImageSource.library;
      handOn('onNewPhotoSelectedEvent', await getPhotosFromPicker(source, true));
    } else showPhotoView(true);
  };
  const photoClosed = (result?: PhotoResult) => {
    showPhotoView(false);
    // A photo that was taken and then deleted in the view must not reach the owner as a new one.
    // Closing without a result only hides the view.
    if (result?.file && !result.deleted) handOn('onNewPhotoSelectedEvent', [result.file]);
  };

  // Gives the header its action, or null, which spreads to nothing. Documents alone aren't enough:
  // without a photo handler there is no action. With photos alone, single mode needs no menu, so
  // the title opens the photo view itself.
  const addAction = () => {
    if (props.readonly || !props.onNewPhotoSelectedEvent) return null;
    if (props.onNewDocumentSelectedEvent) {
      return {
        actionTitle: translator('global.add'),
        menuList: multiselect ? AttachmentsV2MenuList : AttachmentsMenuList,
      };
    }
    return multiselect
      ? { actionTitle: text('addphoto'), menuList: AttachmentsPhotoOnlyMenuList }
      : { actionTitle: text('addphoto'), actionTitleClickedEvent: () => showPhotoView(true) };
  };
  const thumbnails = thumbnailsOf(props);
  return (
    <View>
      <SectionHeader
        sectionHeaderTitle={text('attachments')}
        {...addAction()}
        onMenuItemPressed={preventDoubleTap(add)}
      />
      {thumbnails.length > 0 ? (
        <ScrollViewBase horizontal contentContainerStyle={styles.strip}>
          {thumbnails.map((thumbnail, index) => (
            <FileView
              // One file may stand in both lists.
              key={`${thumbnail.fileID ?? index} ${thumbnail.readOnly}`}
              {...thumbnail}
              imageSize={props.imageSize}
              showNames
              showDeleteButton
              onClickEvent={props.onAttachmentClickEvent}
              onFileChangedEvent={props.onFileChangedEvent}
            />
          ))}
        </ScrollViewBase>
      ) : null}
      {photoView.isOpen ? (
        <RenderModalView paddingTop={0} transparent={false}>
          <ViewPhoto onCloseEvent={photoClosed} />
        </RenderModalView>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ strip: { gap: 8, paddingBottom: 8 } });
