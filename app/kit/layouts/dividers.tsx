import { Children, isValidElement, type PropsWithChildren, type ReactElement } from 'react';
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

/** The rows with a line between each two. They need keys. */
export const separated = (rows: readonly ReactElement[]): ReactElement[] =>
  rows.flatMap((row, index) => (index === 0 ? [row] : [<Divider key={`over ${row.key}`} />, row]));

/** The same for its children. */
export const Divided = ({ children }: PropsWithChildren) =>
  separated(Children.toArray(children).filter(isValidElement));

const styles = StyleSheet.create({
  thin: { alignSelf: 'stretch', height: 1, backgroundColor: globalStyles.colorIconSecondary },
  bold: { alignSelf: 'stretch', height: 2, backgroundColor: globalStyles.colorGray500 },
  thick: { width: '100%', height: 2, backgroundColor: globalStyles.colorIconSecondary },
  upright: { width: 1, alignSelf: 'stretch', backgroundColor: globalStyles.colorIconSecondary },
});
