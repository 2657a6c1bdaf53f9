/*
 * Draws a pressable row with a round count badge, a title and a chevron. The count is turned into
 * a short text once per render, and that same text goes both into the badge and into the
 * accessibility value of the row.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

interface WorkOrdersCountCellProps {
  title: string;
  /** As long as it isn't known, the badge is empty. */
  count?: number;
  /**
   * Matters only while `count` is undefined: a count that is known is shown even after a failure.
   */
  hasFailed?: boolean;
  onPress: () => void;
}

function countText(count: number | undefined, hasFailed: boolean): string {
  if (count === undefined) return hasFailed ? '–' : '';
  // Thousands are cut, not rounded, to keep the text short enough for the badge: 1000 stays
  // '1000', 1001 becomes '1k' and 1999 is still '1k'.
  return count > 1000 ? `${Math.trunc(count / 1000)}k` : String(count);
}

/** How many work orders a list holds, and the way to it. */
export function WorkOrdersCountCell({ title, count, hasFailed = false, onPress }: WorkOrdersCountCellProps) {
  const text = countText(count, hasFailed);
  return (
    <Pressable {...testProps(title)} accessibilityValue={{ text }} onPress={onPress} style={styles.row}>
      <View style={styles.badge}>
        <Text {...testProps(`${title}-count`)} allowFontScaling={false} style={styles.count}>
          {text}
        </Text>
      </View>
      <Text style={[globalSS.fs3, globalSS.flex1]}>{title}</Text>
      <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} />
    </Pressable>
  );
}

/**
 * The radius is half of the 44 by 44 box, which makes it a circle, so the two must change
 * together.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: 10 },
  badge: {
    ...globalSS.bg_color_action,
    width: 44,
    height: 44,
    borderRadius: 22,
    marginRight: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { ...globalSS.fs2point5, ...globalSS.fw_bold, ...globalSS.color_white },
});
