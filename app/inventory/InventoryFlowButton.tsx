/*
 * Draws a card with an icon and a bold title, and on a tap measures where the card stands in the
 * window before it calls `onPress`. The measurement arrives through a callback, so `onPress` runs
 * after the tap handler has asked for it, not directly within the tap. A caller that opens no menu
 * can ignore the number.
 */
import { useRef } from 'react';
import type { View } from 'react-native';
import { Text } from 'react-native';

import { IconButton } from '@/app/kit/controls/IconButton';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { type TextIn, textsOf } from '@/app/strings/translator';

interface InventoryFlowButtonProps {
  title: TextIn<'scenes.tools.inventory'>;
  icon: string;
  /** Gets how far down the window the row begins, for a menu to open there. */
  onPress: (yCoord: number) => void;
}

const text = textsOf('scenes.tools.inventory');

/** One of the things that can be done with parts. */
export function InventoryFlowButton({ title, icon, onPress }: InventoryFlowButtonProps) {
  // Measured at each tap and not once at layout, because scrolling moves the row. With no view
  // attached, `onPress` isn't called.
  const row = useRef<View>(null);
  return (
    <Pressable
      ref={row}
      {...testProps(text(title))}
      onPress={() => preventDoubleTap(() => row.current?.measureInWindow((_x, y) => onPress(y)))()}
      style={[globalSS.card, globalSS.mb16]}
    >
      <Row style={globalSS.as_stretch}>
        <IconButton name={icon} padding={8} />
        <Text style={[globalSS.fs3, globalSS.fw_bold, globalSS.ml16, globalSS.flex1]}>{text(title)}</Text>
      </Row>
    </Pressable>
  );
}
