/*
 * Holds the small pieces that lines of the chart list share: a button that unlinks after a
 * question, a link for quick adding, and the styles that let neighbouring lines join into one
 * card. The components keep no state and change no data; they pass a press on to the callback they
 * were given.
 */
import { StyleSheet } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';

export const CELL_ICON_SIZE = 22;

/** Shows that a row follows a program, and offers to end that. */
export function UnlinkButton({ onUnlink }: { onUnlink: () => void }) {
  // Cancel has no handler, so `onUnlink` runs from the second choice alone.
  const ask = () =>
    showAlertWithMultipleActions('', translator('scenes.pmcharts.unlinkmsg'), [
      { text: translator('global.cancel'), style: 'cancel' },
      { text: translator('scenes.pmcharts.unlink'), onPress: onUnlink },
    ]);
  // The guard against double taps wraps the question, not `onUnlink`. The button shows an icon
  // without text, so the label is what a screen reader can say.
  return (
    <Pressable
      testID={Images.LINK_VARIANT}
      aria-label={translator('scenes.pmcharts.unlink')}
      onPress={preventDoubleTap(ask)}
    >
      <Icon name={Images.LINK_VARIANT} size={CELL_ICON_SIZE} color={globalStyles.colorAction} />
    </Pressable>
  );
}

export const QuickAddLink = ({ onPress }: { onPress: () => void }) => (
  <Button
    text={translator('scenes.pmcharts.quickadd')}
    showCardStyle={false}
    onPress={onPress}
    style={globalSS.mh16}
  />
);

/** The lines of a component together look like one card. */
export const cardLines = StyleSheet.create({
  line: { marginHorizontal: 16, paddingHorizontal: 8, backgroundColor: globalStyles.colorBackgroundPrimary },
  first: { marginTop: 8, paddingVertical: 8, borderTopLeftRadius: 8, borderTopRightRadius: 8 },
  last: { borderBottomLeftRadius: 8, borderBottomRightRadius: 8 },
});
