import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect } from 'react';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { holdForWindow, holdOnStack } from '@/app/kit/windows/openedWindows';
import { textsOf } from '@/app/strings/translator';

const text = textsOf('scenes.forms.formsdetail.actionsheet');

/**
 * For a screen on a stack while it holds input that nothing has stored. Whatever comes from outside, such as a link,
 * waits for it as for a window. A tap on the open tab, which leads back to its first screen, asks before. What going
 * back does is up to the screen.
 */
export function useHeldInput(isHolding: boolean): void {
  const navigation = useContext(NavigationContext);
  useEffect(() => {
    if (!isHolding || !navigation) return undefined;
    const letGoOnStack = holdOnStack();
    let letGo: (() => void) | undefined;
    const follow = () => {
      letGo?.();
      letGo = navigation.isFocused() ? holdForWindow() : undefined;
    };
    follow();

    let isDecided = false;
    const stops = [
      navigation.addListener('focus', follow),
      navigation.addListener('blur', follow),
      navigation.addListener('beforeRemove', (event) => {
        const { action } = event.data;
        if (isDecided || action.type !== 'POP_TO_TOP') return;
        event.preventDefault();
        const leave = () => {
          isDecided = true;
          navigation.dispatch(action);
        };
        showAlertWithMultipleActions(text('title'), '', [
          { text: text('options.cancel'), style: 'cancel' },
          { text: text('options.discardchanges'), onPress: leave },
        ]);
      }),
    ];
    return () => {
      for (const stop of stops) stop();
      letGo?.();
      letGoOnStack();
    };
  }, [navigation, isHolding]);
}
