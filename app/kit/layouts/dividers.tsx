import { StyleSheet, View } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';

export const Divider = () => <View style={styles.thin} />;

export const DividerBold = () => <View style={styles.bold} />;

/** The thick line under the title of a card. */
export const DividerHeight2 = () => <View style={styles.thick} />;

/** A line with room above and below. */
export const DividerSpacing = ({ value = 8 }: { value?: number }) => (
  <View style={[styles.thin, { marginVertical: value }]} />
);

/** As high as the row it stands in. */
export const VerticalDivider = () => <View style={styles.upright} />;

const styles = StyleSheet.create({
  thin: { alignSelf: 'stretch', height: 1, backgroundColor: globalStyles.colorIconSecondary },
  bold: { alignSelf: 'stretch', height: 2, backgroundColor: globalStyles.colorBlack },
  thick: { width: '100%', height: 2, backgroundColor: globalStyles.colorIconSecondary },
  upright: { width: 1, alignSelf: 'stretch', backgroundColor: globalStyles.colorIconSecondary },
});
