import { StyleSheet, View } from 'react-native';

import { globalStyles } from '../tokens/globalStyles';

/** The thick line under the title of a card. */
export const DividerHeight2 = () => <View style={styles.line} />;

const styles = StyleSheet.create({
  line: { width: '100%', height: 2, backgroundColor: globalStyles.colorIconSecondary },
});
