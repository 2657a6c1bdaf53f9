/*
 * Draws the current user's picture as a circle of the given size. The image ID comes from the
 * store and `useFileRead` fetches the file for it, again when the ID changes. As long as that
 * gives no picture, the initials stand in its place.
 */
import { Image, Text, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppSelector } from '@/app/store/hooks';
import { useFileRead } from '@/app/widgets/attachments/useFileRead';
import { getImage } from '@/KorvaneLib/files/getImage';

/**
 * Spreading splits the name by code points, so a character stored as two UTF-16 units isn't cut in
 * half. A missing or empty name gives ''.
 */
const firstLetter = (name?: string | null) => [...(name ?? '')][0]?.toUpperCase() ?? '';

/** The signed-in user in a circle: the picture, or the initials while there is none to show. */
export function ProfilePicture({ size }: { size: number }) {
  const { firstName, lastName, profileImageID } = useAppSelector((state) => state.currentUser);
  const { value: picture } = useFileRead(() => getImage(profileImageID), [profileImageID]);
  const circle = { width: size, height: size, borderRadius: size / 2 };
  if (picture) {
    return (
      <Image
        testID="profilepicture"
        source={{ uri: `data:image/jpeg;base64,${picture.data}` }}
        style={circle}
      />
    );
  }
  return (
    <View style={[circle, globalSS.bg_color_action, globalSS.ai_center, globalSS.jc_center]}>
      <Text
        allowFontScaling={false}
        style={[globalSS.color_white, globalSS.fw_500, { fontSize: size * 0.4 }]}
      >
        {(firstLetter(firstName) + firstLetter(lastName)).trim()}
      </Text>
    </View>
  );
}
