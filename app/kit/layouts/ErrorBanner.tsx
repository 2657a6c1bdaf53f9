/*
 * Draws an alert icon and the message in white, side by side on the error colour. The message is
 * also what `testProps` gets, and its text may shrink, so a long one wraps instead of pushing past
 * the edge.
 */
import { StyleSheet, Text, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

/** Says across the page what stands in the way. */
export const ErrorBanner = ({ errorMsg }: { errorMsg: string }) => (
  <View role="alert" style={styles.banner}>
    <Icon name={Images.ALERT} size={IconSizes.SMALL} color={globalStyles.colorWhite} />
    <Text
      {...testProps(errorMsg)}
      style={[globalSS.fs2point5, globalSS.color_white, globalSS.ml8, globalSS.flex_shrink1]}
    >
      {errorMsg}
    </Text>
  </View>
);

/**
 * A minimum, not a fixed height: the banner grows when the message wraps.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 40,
    paddingHorizontal: 16,
    backgroundColor: globalStyles.colorError,
  },
});
