/*
 * Gives a screen a titled header with a way back, and draws a pair of buttons, one to link and one
 * to cancel. What linking or cancelling leads to is up to the caller's callbacks.
 */
import { useLayoutEffect } from 'react';

import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { PageBody } from '@/app/kit/layouts/boxes';
import { HeaderBack } from '@/app/kit/navigation/HeaderBack';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';

/** Many stacks mount the screens for linking a code, so each brings its own header. */
export function useLinkingHeader(title: string): void {
  const navigation = useStackNavigation();
  // A layout effect runs before the screen is painted, so the title doesn't arrive late. A changed
  // title sets the options again.
  useLayoutEffect(() => {
    navigation.setOptions({ title, headerShown: true, headerLeft: () => <HeaderBack /> });
  }, [navigation, title]);
}

interface LinkButtonsProps {
  title: string;
  onLink: () => void;
  onCancel: () => void;
}

/**
 * The arrow around onLink drops the press event, so the callback gets no argument.
 */
export const LinkButtons = ({ title, onLink, onCancel }: LinkButtonsProps) => (
  <PageBody>
    <Button text={title} buttonType="secondary" onPress={() => onLink()} />
    <Button
      text={translator('scenes.tools.toolsscreen.cancel')}
      onPress={preventDoubleTap(() => onCancel())}
      style={globalSS.mt8}
    />
  </PageBody>
);
