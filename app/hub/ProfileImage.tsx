/*
 * Shows an author as a round picture, or as initials when there is no picture id. It is hidden
 * from screen readers and takes no touches, so a press goes to what lies around it.
 */
import { StyleSheet, Text, View } from 'react-native';

import { ImageShape, ImageSizes } from '@/app/constants/images';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { ImageView } from '@/app/widgets/attachments/ImageView';

interface ProfileImageProps {
  profileImageID?: string | null;
  name?: string | null;
}

/**
 * Uses the first two words only: 'feed pump crew' gives 'FP'. An empty name, or an empty part
 * between two spaces, adds no letter instead of failing.
 */
const initials = (name: string) =>
  name
    .split(' ', 2)
    .map(([letter = '']) => letter.toUpperCase())
    .join('');

/** An author's picture, or else the initials. */
export const ProfileImage = ({ profileImageID, name }: ProfileImageProps) => (
  <View aria-hidden pointerEvents="none" style={styles.circle}>
    {profileImageID ? (
      <ImageView imageID={profileImageID} imageShape={ImageShape.ROUND} imageSize={ImageSizes.small} />
    ) : (
      <Text style={[globalSS.fs2point5, globalSS.fw_500]}>{initials(name ?? '')}</Text>
    )}
  </View>
);

const styles = StyleSheet.create({
  circle: {
    ...globalSS.shadow,
    ...globalSS.bg_lt_gray,
    width: 45,
    height: 45,
    borderRadius: 22.5,
    marginHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
