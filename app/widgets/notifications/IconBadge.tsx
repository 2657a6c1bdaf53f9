/*
 * Draws an icon and, on request, a small dot over its top right corner.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/app/kit/controls/Icon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';

interface IconBadgeProps {
  iconName: string;
  iconSize: number;
  iconColor: string;
  /** A dot at its corner: something new is behind it. */
  showBadge?: boolean;
}

/**
 * The dot comes after the icon, so it is painted on top. Leaving showBadge out counts as false.
 */
export const IconBadge = ({ iconName, iconSize, iconColor, showBadge }: IconBadgeProps) => (
  <View>
    <Icon name={iconName} size={iconSize} color={iconColor} />
    {showBadge ? <View testID="badge" style={styles.badge} /> : null}
  </View>
);

/**
 * The dot is placed against the wrapping view, so it takes no room in the layout. A radius of 5 on
 * a side of 10 makes it round.
 */
const styles = StyleSheet.create({
  badge: {
    ...globalSS.positionAbs,
    ...globalSS.top0,
    ...globalSS.right0,
    width: 10,
    height: 10,
    borderRadius: 5,
    backgroundColor: globalStyles.colorBadgeActive,
  },
});
