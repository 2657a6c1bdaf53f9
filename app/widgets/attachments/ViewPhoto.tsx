/*
 * Shows one photo on the whole screen and gathers what the person does with it in a single state.
 * Taking, editing and deleting change that state and nothing else; the owner hears of the outcome
 * when the screen is closed, by the header or by the back key. The choosing sheet lies over the
 * photo and opens by itself when there is none yet and changes are allowed.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { type ImageName, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import { ImageZoomBaseComponent } from '@/app/kit/pictures/ImageZoomBaseComponent';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { textsOf, translator } from '@/app/strings/translator';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { editPhoto } from './editPhoto';
import { getPhotosFromPicker } from './getPhotosFromPicker';
import { ImageSource, type ImageSourceValue } from './selectImage';

/** What has become of a photo while it was looked at. */
export interface PhotoResult {
  /**
   * Null while there is no photo yet, and after one was deleted.
   */
  actualPath: string | null;
  /**
   * Stays set when the new photo is edited afterwards, so both flags can be true together.
   */
  new?: boolean;
  edited?: boolean;
  /**
   * Stands alone: deleting drops the other flags and the record.
   */
  deleted?: boolean;
  /** The unsaved record of a new or edited photo. */
  file?: NewFile | null;
}

interface ViewPhotoProps {
  actualPath?: string | null;
  /** Gets nothing when nothing was changed. */
  onCloseEvent: (result?: PhotoResult) => void;
  readOnly?: boolean;
}

const text = textsOf('scenes.forms.attachphoto');
/**
 * The place of the pressed option picks the source from this list, so the order of `ImageSource`
 * has to match that of the sheet's options. A place without a source, as the type allows for,
 * opens no picker.
 */
const sources: (ImageSourceValue | undefined)[] = Object.values(ImageSource);

/** A photo on the whole screen: to look at closely, to take anew, to draw on and to delete. */
export function ViewPhoto({ actualPath = null, onCloseEvent, readOnly = false }: ViewPhotoProps) {
  // Takes the path at the first render; a later change of the prop isn't followed. With no flag
  // set, closing reports nothing.
  const [photo, setPhoto] = useState<PhotoResult>({ actualPath });
  const [isChoosing, setIsChoosing] = useState(!actualPath && !readOnly);

  // Looks at the flags and not at the path, since a deleted photo has no path but must still be
  // reported.
  const close = () => onCloseEvent(photo.new || photo.edited || photo.deleted ? photo : undefined);
  // A photo that was just taken must not be lost with the phone's own back key.
  useBackAction(close);

  const askToDelete = () =>
    showAlertWithMultipleActions(
      translator('scenes.reliability.taskdetails.deletephototitle'),
      translator('scenes.reliability.taskdetails.deletephotosubtitle'),
      [
        { text: translator('global.cancel'), style: 'cancel' },
        {
          text: translator('global.delete'),
          style: 'destructive',
          // Replaces the whole state. A photo that was taken and then deleted here leaves no `new`
          // flag and no record behind.
          onPress: () => setPhoto({ actualPath: null, deleted: true }),
        },
      ],
    );

  const edit = async () => {
    try {
      // The record of a photo taken here goes along, so that the edited one is made after it. A
      // photo that was there from the start has none in this state, and `editPhoto` then makes a
      // fresh record.
      const file = await editPhoto(photo.actualPath, photo.file);
      // Null means that the person gave up, and the photo stays as it was. Otherwise the earlier
      // flags are kept: a new photo that is edited ends as both new and edited, with the record of
      // the edited file.
      if (file) setPhoto((shown) => ({ ...shown, actualPath: file.url ?? null, file, edited: true }));
    } catch (error) {
      showAutoDismissAlert(translator('global.editphoto'), (error as Error).message);
    }
  };

  // The sheet goes away before the picker is awaited. Cancelling, a failed pick (null) and an
  // empty one all end without a file and leave the present photo alone. A picked photo replaces
  // the state, so an earlier edit or deletion no longer counts.
  const choose = async (index: number) => {
    setIsChoosing(false);
    const source = sources[index];
    const [file] = (source && (await getPhotosFromPicker(source))) || [];
    if (file) setPhoto({ actualPath: file.url ?? null, new: true, file });
  };

  // Both header buttons work on the photo, so they are disabled and grey while there is none.
  const action = (name: ImageName, label: string, onPress: () => void) => (
    <Pressable
      {...testProps(label)}
      disabled={!photo.actualPath}
      onPress={onPress}
      style={styles.headerAction}
    >
      <Icon
        name={name}
        size={28}
        color={photo.actualPath ? globalStyles.colorAction : globalStyles.colorDisabled}
      />
    </Pressable>
  );
  return (
    <Page wide>
      <FormModalHeader
        label={text('title')}
        iconLeft={Images.ARROW_LEFT}
        isLeftEnabled
        onCancel={close}
        rightView={
          readOnly ? (
            <View />
          ) : (
            <Row>
              {action(Images.DELETE_OUTLINE, 'Delete Photo', askToDelete)}
              {action(Images.IMAGE_EDIT_OUTLINE, 'Edit Photo', () => void edit())}
            </Row>
          )
        }
      />
      <View style={styles.photo}>
        <ImageZoomBaseComponent uri={photo.actualPath} />
      </View>
      {readOnly ? null : (
        <BottomContainer>
          <Pressable
            {...testProps(text('setphoto'))}
            onPress={() => setIsChoosing(!isChoosing)}
            style={styles.choose}
          >
            <Text style={[globalSS.fs3, globalSS.color_action]}>{text('setphoto')}</Text>
          </Pressable>
        </BottomContainer>
      )}
      {isChoosing ? (
        <ActionSheet
          title={text('setphoto')}
          options={[text('takephoto'), text('choose'), text('cancel')]}
          cancelButtonIndex={2}
          onPress={(index) => void choose(index)}
        />
      ) : null}
    </Page>
  );
}

const styles = StyleSheet.create({
  headerAction: { padding: 10 },
  photo: { flex: 1, backgroundColor: globalStyles.colorGray900 },
  choose: { alignItems: 'center' },
});
