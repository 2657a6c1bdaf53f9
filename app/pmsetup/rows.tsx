/*
 * Shared building blocks for the PM setup screens: a pressable row with optional parts, a bar with
 * a count, a heading, small pictures and icons, and the row style they have in common. They hold
 * no state; what they show and what a press does comes in through their props.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images, ImageSizes } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Divider } from '@/app/kit/layouts/dividers';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import type { AssetLabel } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';

/**
 * The count is used twice: printed in front, and given to the translator so that the word can
 * agree with the number.
 */
export const taskCountText = (count: number) => `${count} ${translator('global.entities.tasks', { count })}`;

/**
 * With pointerEvents off, a touch on the picture falls through to the row around it, so pressing
 * the image counts as pressing the row.
 */
export const AssetPicture = ({ asset }: { asset: AssetLabel }) => (
  <View pointerEvents="none">
    <ImageView imageID={asset.assetImageID} imageSize={ImageSizes.small} />
  </View>
);

export const RowIcon = ({ name }: { name: string }) => <Icon name={name} color={globalStyles.colorAction} />;

interface SetupRowProps {
  title: string | null;
  subtitle?: string;
  /**
   * Undefined leaves the number out, while 0 is drawn as 0. A screen reader gets the subtitle as
   * the value and the count only where there is no subtitle.
   */
  count?: number;
  left?: ReactNode;
  right?: ReactNode;
  /** For a row that unfolds in place. */
  isExpanded?: boolean;
  /**
   * Wrapped in preventDoubleTap only if isExpanded is undefined, since a row that leads to another
   * screen must not open it twice. A row with isExpanded true or false takes each press directly,
   * so that it can be unfolded and folded again quickly.
   */
  onPress: () => void;
}

/** A row that leads on. */
export const SetupRow = ({ title, subtitle, count, left, right, isExpanded, onPress }: SetupRowProps) => (
  <Pressable
    {...testProps(title)}
    accessibilityValue={{ text: subtitle ?? count?.toString() }}
    aria-expanded={isExpanded}
    onPress={isExpanded === undefined ? preventDoubleTap(() => onPress()) : () => onPress()}
    style={rowStyles.row}
  >
    {left}
    <View style={globalSS.flex1}>
      <Text style={globalSS.fs3}>{title}</Text>
      {subtitle ? <Text style={rowStyles.grey}>{subtitle}</Text> : null}
    </View>
    {count === undefined ? null : <Text style={rowStyles.grey}>{count}</Text>}
    {right}
    <Icon name={isExpanded ? Images.CHEVRON_DOWN : Images.CHEVRON_RIGHT} color={globalStyles.colorGray600} />
  </Pressable>
);

/**
 * Passed to TextBadge as addlStyles, with black text to stay readable on the warning colour.
 */
const yellow = {
  badge: { backgroundColor: globalStyles.colorWarning },
  text: { color: globalStyles.colorBlack },
};

/** Under a list: how much is still to be sorted, and the way there. */
export const CountBar = ({
  title,
  count,
  onPress,
}: {
  title: string;
  /**
   * At 0 the bar stays visible but is disabled, as there is nothing to go to.
   */
  count: number;
  onPress: () => void;
}) => (
  <>
    <Divider />
    <Pressable
      {...testProps(title)}
      accessibilityValue={{ text: String(count) }}
      disabled={count === 0}
      onPress={preventDoubleTap(() => onPress())}
      style={rowStyles.row}
    >
      <Text style={[globalSS.fs3, globalSS.flex1]}>{title}</Text>
      <TextBadge text={count} addlStyles={yellow} />
      <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorGray600} />
    </Pressable>
  </>
);

export const LargeTitle = ({ title }: { title?: string | null }) => (
  <Text role="heading" aria-level={2} style={[globalSS.fs5, globalSS.fw_bold, globalSS.ph16, globalSS.pv8]}>
    {title}
  </Text>
);

/**
 * Declared below the components that use it. This works because they read it only when they
 * render, after the module has been evaluated; code that runs at load time above this line could
 * not use it.
 */
export const rowStyles = StyleSheet.create({
  row: {
    ...globalSS.bg_color_primary,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-start',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  grey: { ...globalSS.fs2point5, ...globalSS.color_Gray700 },
});
