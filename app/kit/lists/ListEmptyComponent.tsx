import { StyleSheet, Text, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';

/** In a list without rows. */
export const ListEmptyComponent = () => (
  <View style={styles.row}>
    <Text style={styles.text}>{translator('components.listemptycomponent.noresults')}</Text>
  </View>
);

const styles = StyleSheet.create({
  row: { padding: 24 },
  text: { ...globalSS.fs3, ...globalSS.text_center, ...globalSS.color_label_secondary },
});
