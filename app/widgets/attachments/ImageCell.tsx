/*
 * Draws a photo as a square card in which the whole picture fits, with optional buttons laid over
 * its top corners. The image comes from the base64 text if there is some, and otherwise from the
 * photo's `uri`. Taps on the picture and on both buttons go through one helper, which hands the
 * complete photo to the owner. The cell holds no state of its own and changes nothing, so an edit
 * or a deletion shows when the owner passes new props.
 */
import { Image, StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Card } from '@/app/kit/layouts/boxes';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { useShownAddress } from '@/app/kit/pictures/useShownAddress';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

/** A photo that is held in memory, with neither a file among the attachments nor a record. */
export interface Photo {
  /** Where the picker has left it; its key in a list. */
  uri: string;
  /** Base64 text. */
  photoData?: string | null;
  /**
   * Carried along for the handlers, which receive the whole photo. The cell draws neither the name
   * nor the type.
   */
  fileName?: string | null;
  contentType?: string | null;
  edited?: boolean;
  /** Looked at in place of `uri`. */
  url?: string | null;
}

/** Browsers and Android both tell a picture's format by its content. */
export const dataAddress = (photoData: string): string => `data:image/png;base64,${photoData}`;

interface ImageCellProps {
  item: Photo;
  /**
   * Needed for the edit button, which doesn't look at whether `onPress` is given.
   */
  editable?: boolean;
  /**
   * Hides both buttons, even with `editable` set or a delete handler given. A tap on the picture
   * still works.
   */
  readOnly?: boolean;
  /** The edit button. */
  onPress?: (photo: Photo) => void;
  /**
   * The delete button is drawn only when this is given.
   */
  onDeletePress?: (photo: Photo) => void;
  onImageClicked?: (photo: Photo) => void;
}

export function ImageCell({
  item,
  editable,
  readOnly = false,
  onPress,
  onDeletePress,
  onImageClicked,
}: ImageCellProps) {
  // Serves as both width and height: a page width of 390 gives a square of 320. The picture is
  // fitted inside it without cropping, so a wide photo leaves space above and below.
  const side = usePageWidth() - 70;
  // The text in memory wins over `uri`. Null or empty text falls back to `uri`. While there is no
  // address to show, the square keeps its size and can still be tapped, but holds no image.
  const uri = useShownAddress(item.photoData ? dataAddress(item.photoData) : item.uri);
  // Binds a handler to this photo and guards it against a double tap. A handler that wasn't given
  // makes the tap do nothing.
  const press = (handler: ImageCellProps['onPress']) => preventDoubleTap(() => handler?.(item));
  return (
    <Card style={styles.card}>
      <View>
        <Pressable
          {...testProps('Photo')}
          onPress={press(onImageClicked)}
          style={{ width: side, height: side }}
        >
          {uri ? <Image source={{ uri }} resizeMode="contain" style={styles.picture} /> : null}
        </Pressable>
        {editable && !readOnly ? (
          <Pressable
            {...testProps(translator('global.editphoto'))}
            onPress={press(onPress)}
            style={[styles.button, styles.left]}
          >
            <Icon name={Images.IMAGE_EDIT_OUTLINE} color={globalStyles.colorWhite} />
            <Text style={[globalSS.fs3, globalSS.color_white, globalSS.ml8]}>
              {translator('global.editphoto')}
            </Text>
          </Pressable>
        ) : null}
        {onDeletePress && !readOnly ? (
          <Pressable
            {...testProps('Delete Photo')}
            onPress={press(onDeletePress)}
            style={[styles.button, styles.right]}
          >
            <Icon name={Images.DELETE_OUTLINE} color={globalStyles.colorWhite} />
          </Pressable>
        ) : null}
      </View>
    </Card>
  );
}

/**
 * The buttons are taken out of the layout, so showing or hiding them doesn't move the picture.
 * Their dark, partly transparent ground keeps the white icons readable on bright photos.
 */
const styles = StyleSheet.create({
  card: { marginHorizontal: 20, marginVertical: 10, alignItems: 'center' },
  picture: { width: '100%', height: '100%' },
  button: {
    position: 'absolute',
    top: 0,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  left: { left: 0 },
  right: { right: 0 },
});
