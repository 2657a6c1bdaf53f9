/*
 * Draws a card with an optional icon, title and subtitle, and any children below them, in a
 * see-through window that fades in. It sets no time limit itself: the card stays until its host
 * stops drawing it, and `onClose` is how it asks for that.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { IconSizes } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { RenderModalView } from './RenderModalView';
import { useTypingOn } from './useTypingOn';

interface ToastCardProps extends PropsWithChildren {
  icon?: string;
  /**
   * Also names the window for screen readers. Left out or empty, no line is drawn for it.
   */
  title?: string;
  subtitle?: string;
  /** The back key ends it early. */
  onClose: () => void;
}

/** A short message in the middle of a dimmed screen, for as long as it is drawn. */
export function ToastCard({ icon, title, subtitle, onClose, children }: ToastCardProps) {
  useTypingOn(onClose);
  // A `paddingTop` of 0 matters: `ModalWindow` treats an inset above 0 as a sheet, with its own
  // column and rounded top. `transparent` is left at its default of true, so the screen beneath
  // shows around the card.
  return (
    <RenderModalView name={title} type="fade" paddingTop={0} onBackPressed={onClose}>
      <View style={[globalSS.flex1, globalSS.ai_center, globalSS.jc_center]}>
        <View role="status" style={styles.card}>
          {icon ? <Icon name={icon} size={IconSizes.XLARGE} color={globalStyles.colorWhite} /> : null}
          {title ? <Text style={[styles.text, globalSS.fs4]}>{title}</Text> : null}
          {subtitle ? <Text style={[styles.text, globalSS.fs3]}>{subtitle}</Text> : null}
          {children}
        </View>
      </View>
    </RenderModalView>
  );
}

const styles = StyleSheet.create({
  card: {
    ...globalSS.bg_toast,
    alignItems: 'center',
    minWidth: 160,
    maxWidth: '80%',
    padding: 24,
    borderRadius: 10,
  },
  text: { ...globalSS.color_white, ...globalSS.text_center },
});
