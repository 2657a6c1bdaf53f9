/*
 * Draws what stands inside the box of an attachment: a spinner until the caller knows what to
 * show, then an icon for a document or a video, or the picture itself. The caller's path matters
 * to the picture alone; it is first turned into an address that can be shown, and a camera takes
 * its place if there is none or if it fails to load. No size of its own is set here, so the box
 * around it has to have one.
 */
import { useState } from 'react';
import { Image, type ImageResizeMode, StyleSheet, View } from 'react-native';

import { type ImageName, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Spinner } from '@/app/kit/controls/Spinner';
import { useShownAddress } from '@/app/kit/pictures/useShownAddress';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

export const ThumbnailType = { IMAGE: 'image', FILE: 'file', VIDEO: 'video' } as const;

export type ThumbnailTypeValue = (typeof ThumbnailType)[keyof typeof ThumbnailType];

interface ImageThumbnailProps {
  /** The path or the address of the picture. */
  uri?: string | null;
  iconSize: number;
  resizeMode?: ImageResizeMode;
}

interface ThumbnailProps extends ImageThumbnailProps {
  /** False while it isn't known yet what to show. */
  initialized: boolean;
  thumbnailType: ThumbnailTypeValue;
  loaderSize: number;
}

const IconThumbnail = ({ name, label, size }: { name: ImageName; label: string; size: number }) => (
  <View style={styles.middle}>
    <Icon name={name} size={size} color={globalStyles.colorAction} accessibilityLabel={label} />
  </View>
);

const FileThumbnail = ({ iconSize }: { iconSize: number }) => (
  <IconThumbnail name={Images.FILE_DOCUMENT_OUTLINE} label="File Document Outline" size={iconSize} />
);

const VideoThumbnail = ({ iconSize }: { iconSize: number }) => (
  <IconThumbnail name={Images.VIDEO_OUTLINE} label="Play Circle Outline" size={iconSize} />
);

/** A picture that fills its box, or a camera where there is none. */
function ImageThumbnail({ uri, iconSize, resizeMode = 'cover' }: ImageThumbnailProps) {
  const address = useShownAddress(uri);
  // Keeps the address that failed instead of a flag, so a new address gets its own try without a
  // reset. If 'a' fails and 'b' follows, `broken` is still 'a' and the picture is drawn again.
  const [broken, setBroken] = useState<string | null>(null);
  // Has to come before the test below, which undefined would pass too: the camera would then flash
  // up before the address is there.
  if (address === undefined) return null;
  if (!address || broken === address) {
    return <IconThumbnail name={Images.CAMERA_OUTLINE} label="Camera Outline" size={iconSize} />;
  }
  return (
    <Image
      {...testProps('Image')}
      source={{ uri: address }}
      resizeMode={resizeMode}
      onError={() => setBroken(address)}
      style={styles.image}
    />
  );
}

/** What stands in the box of an attachment. */
export function Thumbnail({
  initialized,
  thumbnailType,
  uri,
  iconSize,
  loaderSize,
  resizeMode,
}: ThumbnailProps) {
  if (!initialized) {
    return <Spinner size={loaderSize} style={styles.middle} />;
  }
  // The path is not looked at for these two kinds, so their icons appear even if it is empty.
  if (thumbnailType === ThumbnailType.FILE) return <FileThumbnail iconSize={iconSize} />;
  if (thumbnailType === ThumbnailType.VIDEO) return <VideoThumbnail iconSize={iconSize} />;
  return <ImageThumbnail uri={uri} iconSize={iconSize} resizeMode={resizeMode} />;
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  image: { width: '100%', height: '100%' },
});
