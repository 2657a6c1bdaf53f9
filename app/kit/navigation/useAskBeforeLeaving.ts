import { type NavigationAction, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';

import { holdsMore } from '@/app/kit/hooks/takeIn';
import { useAfterTyping } from '@/app/kit/hooks/useAfterTyping';

/**
 * For an editor on a stack. While it holds changes, the header's arrow, the back key and whatever else would remove it
 * call `ask`, which gets the way to go on. Gives the function that goes back without a question, as after a save.
 */
export function useAskBeforeLeaving(isChanged: boolean, ask: (leave: () => void) => void): () => void {
  const navigation = useNavigation();
  const isDecided = useRef(false);

  const decide = useAfterTyping((action: NavigationAction) => {
    const leave = () => {
      isDecided.current = true;
      navigation.dispatch(action);
    };
    if (isChanged) ask(leave);
    else leave();
  });
  const mayLeave = useEffectEvent(() => isDecided.current || !(isChanged || holdsMore()));
  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        if (mayLeave()) return;
        event.preventDefault();
        void decide(event.data.action);
      }),
    [navigation, decide],
  );

  return () => {
    isDecided.current = true;
    navigation.goBack();
  };
}
