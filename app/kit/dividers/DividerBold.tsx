import { StyleSheet, View } from 'react-native';

import { globalStyles } from '../tokens/globalStyles';

export const DividerBold = () => <View style={styles.line} />;

const styles = StyleSheet.create({
  line: { height: 2, backgroundColor: globalStyles.colorBlack },
});
