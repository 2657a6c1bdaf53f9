import { StyleSheet, Text, type TextProps } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';

/** One of the words by which a post or a file is found. */
export const Tag = (props: TextProps) => <Text {...props} style={styles.tag} />;

const styles = StyleSheet.create({
  tag: {
    ...globalSS.fs2,
    ...globalSS.bg_colorGray200,
    borderRadius: 10,
    paddingHorizontal: 8,
    paddingVertical: 3,
  },
});
