import { StyleSheet, View } from 'react-native';

import { globalStyles } from '../tokens/globalStyles';

export const VerticalDivider = () => <View style={styles.line} />;

const styles = StyleSheet.create({
  line: { width: 1, height: '100%', backgroundColor: globalStyles.colorIconSecondary },
});
