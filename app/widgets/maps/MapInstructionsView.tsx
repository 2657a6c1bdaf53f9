import { StyleSheet, Text, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { type TextKey, translator } from '@/app/strings/translator';

/** A strip across the top of a map that tells what a press does there. */
export const MapInstructionsView = ({ instructions }: { instructions: TextKey }) => (
  <View style={styles.strip}>
    <Text style={[globalSS.fs2point5, globalSS.color_label_secondary, globalSS.text_center]}>
      {translator(instructions)}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  strip: { padding: 8, opacity: 0.9, backgroundColor: globalStyles.lightGray },
});
