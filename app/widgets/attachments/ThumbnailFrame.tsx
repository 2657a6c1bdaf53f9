import type { PropsWithChildren } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import type { ThumbnailBox } from './thumbnailBox';

interface ThumbnailFrameProps extends PropsWithChildren {
  box: ThumbnailBox;
  /** Without it the thumbnail is a picture only. */
  onPress?: () => void;
  /** Says what a press opens. */
  label: string;
  /** The button in the upper right corner. */
  onClose?: () => void;
  /** Marks the picture as one to change. */
  showPhotoIcon: boolean;
  /** Stands below the box. */
  name?: string | null;
}

/** The box around a thumbnail, with the buttons over it. */
export function ThumbnailFrame({
  box,
  onPress,
  label,
  onClose,
  showPhotoIcon,
  name,
  children,
}: ThumbnailFrameProps) {
  const { width } = box.style;
  return (
    <View>
      <View>
        {onPress ? (
          <Pressable {...testProps(label)} onPress={onPress} style={box.style}>
            {children}
          </Pressable>
        ) : (
          <View style={box.style}>{children}</View>
        )}
        {showPhotoIcon ? (
          <View style={styles.photoButton}>
            <Icon name={Images.CAMERA} size={20} color={globalStyles.colorWhite} />
          </View>
        ) : null}
        {onClose ? (
          <Pressable {...testProps(`${label} Close`)} onPress={onClose} style={styles.closeButton}>
            <Icon
              name={Images.CLOSE_CIRCLE_OUTLINE}
              size={30}
              color={globalStyles.colorWhite}
              style={styles.cross}
            />
          </Pressable>
        ) : null}
      </View>
      {name ? (
        <Text numberOfLines={2} style={[styles.name, { width }]}>
          {name}
        </Text>
      ) : null}
    </View>
  );
}

const disc = { position: 'absolute', borderRadius: 20, backgroundColor: globalStyles.colorAction } as const;

const styles = StyleSheet.create({
  closeButton: { position: 'absolute', top: 0, right: 0 },
  cross: { ...disc, top: 0, right: 0 },
  photoButton: {
    ...disc,
    right: 7.5,
    bottom: 7.5,
    width: 35,
    height: 35,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: globalStyles.colorWhite,
    // A tap on it is a tap on the picture.
    pointerEvents: 'none',
  },
  name: { ...globalSS.fs2, ...globalSS.text_center, marginTop: 4 },
});
