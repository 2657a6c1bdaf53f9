import { StyleSheet, View } from 'react-native';

import { globalStyles } from '../tokens/globalStyles';

/** As high as the row it stands in. */
export const VerticalDivider = () => <View style={styles.line} />;

const styles = StyleSheet.create({
  line: { width: 1, alignSelf: 'stretch', backgroundColor: globalStyles.colorIconSecondary },
});
