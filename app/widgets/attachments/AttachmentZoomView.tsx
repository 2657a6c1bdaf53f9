/*
 * Draws one attachment as a full page, once its path on the device is known. Until then a spinner
 * stands in its place. A picture with a path can be zoomed, and one without shows a notice, while
 * other files show an icon and their name and open on a tap. The kind test and the alert for a
 * lost file are shared with the gallery, which uses them for its edit button.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Spinner } from '@/app/kit/controls/Spinner';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { ImageZoomBaseComponent } from '@/app/kit/pictures/ImageZoomBaseComponent';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { getFilePathFromServer } from '@/KorvaneLib/files/getFilePathFromServer';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { previewAttachment } from './previewAttachment';
import { ThumbnailType, type ThumbnailTypeValue } from './Thumbnail';
import { useFileRead } from './useFileRead';

/**
 * Searches within the type, so `image/png` gives IMAGE and `video/mp4` gives VIDEO. Everything
 * else, such as `application/pdf` or a missing type, counts as FILE.
 */
export function kindOf({ contentType }: NewFile): ThumbnailTypeValue {
  if (contentType?.includes('image')) return ThumbnailType.IMAGE;
  return contentType?.includes('video') ? ThumbnailType.VIDEO : ThumbnailType.FILE;
}

/** Where a file lies on the device, for a view that is keyed by the file's id. A download that breaks off gives none. */
export function useLocalPath(file: NewFile): { path: string | null; isLoaded: boolean } {
  // Keeps the object of the first render. A parent that passes a fresh object for the same file on
  // a later render thus doesn't change what the read depends on. A different file needs a new
  // mount, hence the key by id.
  const [shown] = useState(file);
  // Undefined means still reading and null means read without a result, so a failure is turned
  // into null here. Left undefined, it would keep the spinner turning.
  const { value } = useFileRead(() => getFilePathFromServer(shown).catch(() => null), [shown]);
  return { path: value ?? null, isLoaded: value !== undefined };
}

export const tellFileNotFound = (): void =>
  showAutoDismissAlert(
    translator('utils.alerts.title.fileerror'),
    translator('utils.alerts.messages.filenotfound'),
  );

interface AttachmentZoomViewProps {
  file: NewFile;
  /** What is drawn over a picture. */
  overlay?: () => ReactNode;
}

/** One page of the gallery: a picture to zoom into, or a file to open in another app. */
export function AttachmentZoomView({ file, overlay }: AttachmentZoomViewProps) {
  const { path, isLoaded } = useLocalPath(file);
  const kind = kindOf(file);
  if (!isLoaded) return <Spinner size={IconSizes.XXLARGE} style={styles.middle} />;

  if (kind !== ThumbnailType.IMAGE) {
    // A missing path is told on the tap and not earlier, so the page still shows which file it
    // stands for.
    const open = () => (path ? previewAttachment(path, file) : tellFileNotFound());
    return (
      <Pressable
        {...testProps(file.name || 'File View')}
        onPress={preventDoubleTap(open)}
        style={styles.middle}
      >
        <Icon
          name={kind === ThumbnailType.VIDEO ? Images.VIDEO_OUTLINE : Images.FILE_DOCUMENT_OUTLINE}
          size={IconSizes.XXLARGE}
        />
        <Text style={[globalSS.fs3, globalSS.text_center, globalSS.p16]}>{file.name}</Text>
      </Pressable>
    );
  }
  // The overlay goes along with a picture that can be shown. The notice below has none, so a photo
  // without a path can't be chosen as the profile image.
  if (path) return <ImageZoomBaseComponent uri={path} overlay={overlay} />;
  return (
    <View style={styles.middle}>
      <Icon name={Images.CAMERA_OUTLINE} size={IconSizes.XXLARGE} color={globalStyles.colorGray500} />
      <Text style={[globalSS.fs3, globalSS.color_Gray700]}>
        {translator('utils.alerts.messages.filenotfound')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ middle: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
