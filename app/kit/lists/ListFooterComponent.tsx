import { StyleSheet, Text } from 'react-native';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { ListActivityIndicator } from './ListActivityIndicator';

interface ListFooterComponentProps {
  loading?: boolean;
  /** How many rows the list shows. */
  count?: number;
  footerText?: string | null;
}

/** Under a list: that there is more to come, that there is more to search for, or the caller's own words. */
export function ListFooterComponent({ loading = false, count = 0, footerText }: ListFooterComponentProps) {
  if (loading) return <ListActivityIndicator />;
  const text = count >= LIST_MAX_LIMIT ? translator('global.showingfirst100items') : footerText;
  return text ? <Text style={styles.bar}>{text}</Text> : null;
}

const styles = StyleSheet.create({
  bar: {
    ...globalSS.fs2point5,
    ...globalSS.text_center,
    ...globalSS.bg_colorGray200,
    ...globalSS.color_Gray700,
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
});
