// eslint-disable-next-line own/phone-views -- the dots are for a mouse, and stand close together
import { Pressable, StyleSheet, View } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

interface PageDotsProps {
  page: number;
  count: number;
  /** A mouse can't swipe: it turns to a page by its dot. */
  onPress?: (page: number) => void;
}

/** More would not fit below a page. */
const MOST = 9;

/** Which of several pages is in front. Of many pages it shows those around it. */
export function PageDots({ page, count, onPress }: PageDotsProps) {
  if (count < 2) return null;
  const shown = Math.min(count, MOST);
  const first = Math.min(Math.max(page - Math.floor(MOST / 2), 0), count - shown);
  return (
    <View {...testProps('Pagination Dot')} aria-valuetext={`${page + 1} / ${count}`} style={styles.row}>
      {Array.from({ length: shown }, (_, index) => {
        const place = first + index;
        const isCutOff = (index === 0 && first > 0) || (index === shown - 1 && place < count - 1);
        return (
          <Pressable
            key={place}
            accessible={false}
            // With the keyboard, the pages themselves are turned.
            tabIndex={-1}
            onPress={() => onPress?.(place)}
            style={styles.target}
          >
            <View style={[styles.dot, place === page && styles.current, isCutOff && styles.cutOff]} />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center', paddingHorizontal: 3 },
  target: { paddingHorizontal: 3, paddingVertical: 6 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: globalStyles.colorGray400 },
  current: { width: 18, backgroundColor: globalStyles.colorAction },
  cutOff: { width: 5, height: 5 },
});
