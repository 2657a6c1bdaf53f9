/*
 * Draws a line one unit high that stretches across a column, whatever the column's alignment.
 */
import { StyleSheet, View } from 'react-native';

import { globalStyles } from '../tokens/globalStyles';

export const Divider = () => <View style={styles.line} />;

const styles = StyleSheet.create({
  line: { alignSelf: 'stretch', height: 1, backgroundColor: globalStyles.colorIconSecondary },
});
