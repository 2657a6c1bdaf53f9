/*
 * Draws a like or bookmark toggle that acts as a checkbox. It keeps no state: isGiven decides on
 * the icon, the colour and the checked state that is read out, and the caller has to change it
 * after a press.
 */
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';

/**
 * The order counts: the outline at index 0 is for a reaction not given, the filled icon at index 1
 * for a given one.
 */
const icons = {
  like: [Images.THUMB_UP_OUTLINE, Images.THUMB_UP],
  bookmark: [Images.BOOKMARK_OUTLINE, Images.BOOKMARK],
} as const;

interface ReactionButtonProps {
  kind: keyof typeof icons;
  isGiven: boolean;
  onPress: () => void;
}

export const ReactionButton = ({ kind, isGiven, onPress }: ReactionButtonProps) => (
  <Pressable
    testID={kind}
    role="checkbox"
    aria-label={translator(`spoken.${kind}`)}
    aria-checked={isGiven}
    onPress={() => onPress()}
    style={globalSS.b_radius24}
  >
    <Icon
      name={icons[kind][isGiven ? 1 : 0]}
      color={isGiven ? globalStyles.colorAction : globalStyles.grayColor}
    />
  </Pressable>
);
