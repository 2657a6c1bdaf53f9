/*
 * Shows the title and the description of an announcement: a description may stand alone, but if
 * both are missing or empty, a general text takes the title's place.
 */
import { Text, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';

interface AnnouncementTextProps {
  title?: string | null;
  description?: string | null;
}

export const AnnouncementText = ({ title, description }: AnnouncementTextProps) => (
  <View>
    {title || !description ? (
      <Text style={[globalSS.fs3, globalSS.fw_600]}>{title || translator('scenes.home.notitle')}</Text>
    ) : null}
    {description ? <Text style={globalSS.fs2point5}>{description}</Text> : null}
  </View>
);
