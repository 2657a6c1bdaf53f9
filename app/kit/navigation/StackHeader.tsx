/*
 * Turns a screen's navigation options into the props of a `HeaderBar`; the left and right parts
 * are functions of the options, called here with whether one can go back.
 */
import { getHeaderTitle } from '@react-navigation/elements';
import type { NativeStackHeaderProps } from '@react-navigation/native-stack';

import { HeaderBar } from '@/app/kit/windows/HeaderBar';
import { translator } from '@/app/strings/translator';
import { HeaderBack } from './HeaderBack';

/** The arrow of every header that has no other link there. */
export const headerArrow = ({ canGoBack }: { canGoBack?: boolean }) =>
  canGoBack ? <HeaderBack id={translator('spoken.back')} /> : null;

/** The header that a screen's options describe. */
export function StackHeader({ back, options, route }: NativeStackHeaderProps) {
  const { headerLeft, headerRight, headerTitle, headerTitleAlign } = options;
  const title = getHeaderTitle(options, route.name);
  // Only the presence of `back` counts: `PlainStack` passes an object whose fields are all
  // undefined.
  const canGoBack = back !== undefined;
  return (
    <HeaderBar
      title={title}
      titleView={typeof headerTitle === 'function' ? headerTitle({ children: title }) : undefined}
      isCentered={headerTitleAlign === 'center'}
      left={headerLeft?.({ canGoBack })}
      right={headerRight?.({ canGoBack })}
    />
  );
}
