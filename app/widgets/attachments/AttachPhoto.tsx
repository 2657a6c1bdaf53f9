/*
 * Lets a person take, choose, mark, enlarge and delete photos in a list that goes back to the
 * caller on leaving. pickPhoto and markUp do the slow work and answer null when there is nothing
 * to take over, so the list changes only for a real result. The same component serves as a screen,
 * with its parameters in the route, and as the content of a window, with them as props.
 */
import { useLayoutEffect, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import type { AppRoute } from '@/app/constants/routes';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { takeIn } from '@/app/kit/hooks/takeIn';
import { Page } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { editPicture } from '@/app/kit/pictures/editPicture';
import { ImageZoomBaseComponent } from '@/app/kit/pictures/ImageZoomBaseComponent';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { textsOf, translator } from '@/app/strings/translator';
import { savesToCameraRoll, tellNotAttached } from './getPhotosFromPicker';
import { dataAddress, ImageCell, type Photo } from './ImageCell';
import { ImageSource, type ImageSourceValue, selectImage } from './selectImage';

export interface AttachPhotoParams {
  /**
   * Copied into state at the first render; a list handed in later doesn't replace what the person
   * has done.
   */
  photoList?: readonly Photo[] | null;
  /** Gets the photos when the person leaves. The caller closes the screen then. */
  onUpdatePhotoList: (photos: readonly Photo[]) => void;
  readOnly?: boolean;
  /** In a window, where it draws its own header. */
  openAsModal?: boolean;
  /** The test id of that header's arrow. */
  leftBtnLabel?: string;
  /** A new photo joins the others in place of replacing them. */
  isMultiselect?: boolean;
  /**
   * Without it the cells get no delete handler.
   */
  isDelete?: boolean;
  /** A photo that was handed in can't be replaced. */
  isNewPart?: boolean;
}

declare global {
  interface RouteParams {
    [AppRoute.ATTACH_PHOTO]: AttachPhotoParams;
  }
}

const text = textsOf('scenes.forms.attachphoto');
/**
 * The order matches the options of the action sheet: 0 is the camera, 1 the library. Cancel is 2,
 * which finds no source here.
 */
const sources: (ImageSourceValue | undefined)[] = [ImageSource.camera, ImageSource.library];

/**
 * A choice without an image passes through as it is. A failure is told to the person and becomes
 * null, so the caller needs no error handling of its own.
 */
async function pickPhoto(source: ImageSourceValue): Promise<Photo | null> {
  try {
    const image = await takeIn(async () => selectImage(source, await savesToCameraRoll(), true));
    return (
      image && { uri: image.uri, photoData: image.base64, fileName: image.fileName, contentType: image.type }
    );
  } catch (error) {
    tellNotAttached(error);
    return null;
  }
}

/** The photo's data with the person's marks; null when there are none. The data hold earlier marks, the file doesn't. */
async function markUp({ photoData, contentType }: Photo): Promise<string | null> {
  // There is nothing to draw on without the data; the cells are editable under the same condition.
  if (!photoData) return null;
  try {
    // Just a type that contains "png" gives a PNG. Others, and a missing type, are written as
    // JPEG.
    const format = contentType?.includes('png') ? 'png' : 'jpeg';
    // The await belongs here: without it a rejected edit would leave the function past the catch.
    // The last argument hands the edited content back unchanged.
    return await editPicture(dataAddress(photoData), format, async (content) => content);
  } catch {
    showAutoDismissAlert(translator('global.editphoto'), translator('components.selectimage.unknown'));
    return null;
  }
}

/**
 * The marks exist only in photoData, so an edited photo is shown from there. Otherwise url comes
 * before uri.
 */
const zoomAddress = ({ edited, photoData, url, uri }: Photo) =>
  edited && photoData ? dataAddress(photoData) : url || uri;

/**
 * The data decide if the first photo has them, and the address decides if it doesn't.
 */
const isSame = (one: Photo, other: Photo) =>
  one.photoData ? one.photoData === other.photoData : one.uri === other.uri;

const ImageZoomComponentModal = ({ uri, onCancel }: { uri: string; onCancel: () => void }) => (
  <Page wide>
    <FormModalHeader iconLeft={Images.CLOSE} isLeftEnabled onCancel={onCancel} />
    <ImageZoomBaseComponent uri={uri} />
  </Page>
);

/** Takes, chooses, marks and deletes photos in memory. A screen of a stack, or the content of a window. */
export function AttachPhoto(props: AttachPhotoParams | ScreenProps<typeof AppRoute.ATTACH_PHOTO>) {
  // A screen is recognised by its route prop, which the parameters of a window don't have.
  const params = 'route' in props ? props.route.params : props;
  const { photoList, onUpdatePhotoList, readOnly = false, isMultiselect, isNewPart } = params;
  const [photos, setPhotos] = useState(photoList ?? []);
  // With an empty list that may be changed, the sheet opens at once and saves the person a tap.
  const [isChoosing, setIsChoosing] = useState(photos.length === 0 && !readOnly);
  const [zoomed, setZoomed] = useState<Photo | null>(null);

  // Made anew on each render, so it hands over the photos as they are now.
  const leave = preventDoubleTap(() => onUpdatePhotoList(photos));
  // A photo that was just taken must not be lost with the phone's own back key.
  useBackAction(leave);
  const arrow = (id: string) => (
    <HeaderRightLink icon={Images.ARROW_LEFT} accessibilityLabel={id} onPress={leave} />
  );
  const navigation = 'route' in props ? props.navigation : null;
  // The navigator keeps the arrow it was given. If this didn't run again after a change of the
  // photos, the arrow would hand back an older list. In a window there is no navigation and the
  // call does nothing.
  useLayoutEffect(() => {
    navigation?.setOptions({ title: text('title'), headerLeft: () => arrow('attachPhotoBackButton') });
    // eslint-disable-next-line react-hooks/exhaustive-deps -- these are what the arrow holds
  }, [navigation, photos, onUpdatePhotoList]);

  const choose = async (index: number) => {
    // The sheet closes before the camera or the library opens, and it closes for cancel too.
    setIsChoosing(false);
    const source = sources[index];
    const photo = source && (await pickPhoto(source));
    // Works on the list as it is when the picker returns, not as it was when it opened. With
    // isMultiselect, [a, b] and a new c become [a, b, c]; without it, [c] is left.
    if (photo) setPhotos((held) => (isMultiselect ? [...held, photo] : [photo]));
  };
  const edit = async (photo: Photo) => {
    const photoData = await markUp(photo);
    // Null means no marks or a failed edit, and the photo stays as it was.
    if (!photoData) return;
    // Matched by uri, which an edit leaves alone, while photoData is the very thing that changes.
    // The edited flag then makes the enlarged view use the new data.
    setPhotos((held) =>
      held.map((other) => (other.uri === photo.uri ? { ...other, photoData, edited: true } : other)),
    );
  };
  const remove = (photo: Photo) => setPhotos((held) => held.filter((other) => !isSame(photo, other)));

  const addTitle = text(isMultiselect ? 'addphoto' : 'setphoto');
  // For a new part the list handed in decides, not the current one: if it was empty, the button
  // stays after a photo has been taken, and that photo can still be replaced. In this case
  // readOnly isn't asked.
  const canAdd = isNewPart ? !photoList?.length : !readOnly;
  return (
    <Page>
      {params.openAsModal ? (
        <FormModalHeader
          label={text('title')}
          leftView={arrow(params.leftBtnLabel ?? translator('spoken.back'))}
        />
      ) : null}
      <ScrollViewBase>
        {photos.map((photo) => (
          <ImageCell
            key={photo.uri}
            item={photo}
            editable={Boolean(photo.photoData)}
            readOnly={readOnly}
            onPress={(pressed) => void edit(pressed)}
            onDeletePress={params.isDelete ? remove : undefined}
            onImageClicked={setZoomed}
          />
        ))}
        {canAdd ? (
          <Button
            text={addTitle}
            showCardStyle={false}
            onPress={() => setIsChoosing(true)}
            style={globalSS.mv8}
          />
        ) : null}
      </ScrollViewBase>
      {isChoosing ? (
        <ActionSheet
          title={addTitle}
          options={[text('takephoto'), text('choose'), text('cancel')]}
          cancelButtonIndex={2}
          onPress={(index) => void choose(index)}
        />
      ) : null}
      {zoomed ? (
        <RenderModalView
          name={text('title')}
          paddingTop={0}
          transparent={false}
          onBackPressed={() => setZoomed(null)}
        >
          <ImageZoomComponentModal uri={zoomAddress(zoomed)} onCancel={() => setZoomed(null)} />
        </RenderModalView>
      ) : null}
    </Page>
  );
}
