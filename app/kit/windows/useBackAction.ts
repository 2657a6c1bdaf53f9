import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';

import { useReadyHandler } from '@/app/kit/hooks/useAfterTyping';
import { LayerContext } from './LayerContext';
import { useWayOut } from './useUnsavedInput';

/**
 * What the back key, or Escape, does while this screen is in front. It reaches only the topmost window, and there only
 * when the window itself has no answer. Without a handler the key goes on to whoever is next. Where unsaved input would
 * be lost, the person is asked before.
 */
export function useBackAction(handler: (() => void) | null | undefined): void {
  const layer = useContext(LayerContext);
  const navigation = useContext(NavigationContext);
  const wayOut = useWayOut();
  const handle = useReadyHandler(() => handler && wayOut(handler));
  const answer = useEffectEvent(() => handle());

  const registered = Boolean(handler);
  useEffect(() => {
    if (!registered) return undefined;
    return layer.add(() => {
      // Screens stay alive below the one that was pushed over them.
      if (navigation && !navigation.isFocused()) return false;
      answer();
      return true;
    });
  }, [layer, navigation, registered]);
}
