import { useLayoutEffect } from 'react';

import { Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { PageBody } from '@/app/kit/layouts/boxes';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { translator } from '@/app/strings/translator';

/** Many stacks mount the screens for linking a code, so each brings its own header. */
export function useLinkingHeader(title: string): void {
  const navigation = useStackNavigation();
  useLayoutEffect(() => {
    const goBack = preventDoubleTap(() => navigation.goBack());
    navigation.setOptions({
      title,
      headerShown: true,
      headerLeft: () => (
        <HeaderRightLink icon={Images.ARROW_LEFT} accessibilityLabel="header-back" onPress={goBack} />
      ),
    });
  }, [navigation, title]);
}

interface LinkButtonsProps {
  title: string;
  busy: boolean;
  onLink: () => void;
  onCancel: () => void;
}

export const LinkButtons = ({ title, busy, onLink, onCancel }: LinkButtonsProps) => (
  <PageBody>
    <Button text={title} buttonType="secondary" disabled={busy} onPress={busy ? undefined : () => onLink()} />
    <Button
      text={translator('scenes.tools.toolsscreen.cancel')}
      disabled={busy}
      onPress={busy ? undefined : preventDoubleTap(() => onCancel())}
      style={globalSS.mt8}
    />
  </PageBody>
);
