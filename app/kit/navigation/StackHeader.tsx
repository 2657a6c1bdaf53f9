import { getHeaderTitle } from '@react-navigation/elements';
import type { NativeStackHeaderProps } from '@react-navigation/native-stack';

import { Images } from '@/app/constants/images';
import { HeaderBar } from '@/app/kit/windows/HeaderBar';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { translator } from '@/app/strings/translator';

/** The header that a screen's options describe. */
export function StackHeader({ back, navigation, options, route }: NativeStackHeaderProps) {
  const { headerLeft, headerRight, headerTitle, headerTitleAlign, headerTintColor: tintColor } = options;
  const title = getHeaderTitle(options, route.name);
  const canGoBack = back !== undefined;
  const arrow =
    canGoBack && options.headerBackVisible !== false ? (
      <HeaderRightLink
        icon={Images.ARROW_LEFT}
        accessibilityLabel={translator('spoken.back')}
        onPress={() => navigation.goBack()}
      />
    ) : null;
  return (
    <HeaderBar
      title={title}
      titleView={typeof headerTitle === 'function' ? headerTitle({ children: title, tintColor }) : undefined}
      isCentered={headerTitleAlign === 'center'}
      left={headerLeft?.({ canGoBack, tintColor }) ?? arrow}
      right={headerRight?.({ canGoBack, tintColor })}
    />
  );
}
