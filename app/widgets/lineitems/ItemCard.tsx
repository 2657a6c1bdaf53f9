/*
 * Provides the card frame for things that can go on a service ticket, and the small lines to fill
 * it with. `ItemCard` decides from three flags how the card looks, what a screen reader calls it
 * and how it takes a tap; the caller passes the body as children. `CardNote`, `CardRule` and
 * `CardLine` are the pieces for that body, and `onTicketText` words the date of signing.
 */
import type { PropsWithChildren } from 'react';
import { Text, View } from 'react-native';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { IconSizes } from '@/app/constants/images';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Card, Row } from '@/app/kit/layouts/boxes';
import { DividerHeight2 } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';

interface ItemCardProps extends PropsWithChildren {
  testID: string;
  title: string;
  /** What a screen reader says of it beside the title. */
  spoken: readonly (string | null | undefined)[];
  /**
   * Goes before selection: the card gets the completed look and a ticked box beside its title, and
   * the box for picking in front of it is left out.
   */
  isOnTicket: boolean;
  /** A tap picks it, or takes it back. */
  isPickable: boolean;
  /**
   * Tells a screen reader something only while the card is pickable; otherwise `aria-checked` is
   * left unset, as the role is then a button.
   */
  isSelected: boolean;
  /** Without it the card takes no taps. */
  onPress?: () => void;
  addMargin?: boolean;
}

/** The card of whatever can go on a service ticket. */
export function ItemCard({
  testID,
  title,
  spoken,
  isOnTicket,
  isPickable,
  isSelected,
  onPress,
  addMargin = true,
  children,
}: ItemCardProps) {
  // Picking calls `onPress` directly, so that a quick second tap can take the pick back. Any other
  // press goes through `preventDoubleTap`, so that two fast taps don't open the same thing twice.
  // Empty parts are dropped from the spoken text, which lets callers pass null for what an item
  // lacks.
  return (
    <Pressable
      {...testProps(testID)}
      accessibilityValue={{ text: [title, ...spoken].filter(Boolean).join(', ') }}
      role={isPickable ? 'checkbox' : 'button'}
      aria-checked={isPickable ? isSelected : undefined}
      disabled={!onPress}
      onPress={isPickable || !onPress ? onPress : preventDoubleTap(onPress)}
      style={[globalSS.flex_row, globalSS.ai_center, globalSS.pv4, addMargin && globalSS.ph16]}
    >
      {isPickable && !isOnTicket ? (
        <CheckBox value={isSelected} accessibilityLabel={`${title} Select Checkbox-${isSelected}`} />
      ) : null}
      <Card
        style={[
          globalSS.flex1,
          globalSS.pv10,
          isOnTicket ? globalSS.completed : isSelected && globalSS.selected,
        ]}
      >
        <Row spaceBetween>
          <Text {...testProps(title)} style={[globalSS.fs3, globalSS.fw_bold, globalSS.flex1]}>
            {title}
          </Text>
          {isOnTicket ? (
            <CheckBox
              value
              tintColor={globalStyles.colorSuccess}
              accessibilityLabel={`${title} Complete Checkbox`}
            />
          ) : null}
        </Row>
        {children}
      </Card>
    </Pressable>
  );
}

/**
 * Kept to one line; longer text is cut off.
 */
export const CardNote = ({ text, testID }: { text: string; testID?: string }) => (
  <Text testID={testID} numberOfLines={1} style={[globalSS.fs2point5, globalSS.color_Gray700]}>
    {text}
  </Text>
);

export const CardRule = () => (
  <View style={globalSS.mv6}>
    <DividerHeight2 />
  </View>
);

interface CardLineProps {
  icon: string;
  text: string;
  /**
   * Undefined falls back to gray, so a caller can pass a colour under a condition and undefined
   * otherwise.
   */
  iconColor?: string;
  testID?: string;
}

/**
 * Both the row and its text may shrink, so that two of these fit beside each other and a long text
 * is cut instead of pushing its neighbour out.
 */
export const CardLine = ({ icon, text, iconColor = globalStyles.colorGray500, testID }: CardLineProps) => (
  <Row style={[globalSS.mt4, globalSS.flex_shrink1]}>
    <Icon name={icon} size={IconSizes.SMALL} color={iconColor} />
    <Text testID={testID} numberOfLines={1} style={[globalSS.fs2point5, globalSS.mh8, globalSS.flex_shrink1]}>
      {text}
    </Text>
  </Row>
);

export const onTicketText = (signedOn: string): string =>
  translator('scenes.jobs.joblineitems.onticket', {
    date: formatDate(signedOn, DATE_TIME_FORMATS.MonthDateYear),
  });
