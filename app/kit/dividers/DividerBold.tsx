/*
 * Draws a black line two units high, stretched across the column around it.
 */
import { StyleSheet, View } from 'react-native';

import { globalStyles } from '../tokens/globalStyles';

export const DividerBold = () => <View style={styles.line} />;

const styles = StyleSheet.create({
  line: { alignSelf: 'stretch', height: 2, backgroundColor: globalStyles.colorBlack },
});
