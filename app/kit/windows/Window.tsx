import { createContext, type PropsWithChildren, useContext, useLayoutEffect, useState } from 'react';
// eslint-disable-next-line own/phone-views -- this is the one place
import { Modal, Platform } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { useReadyHandler } from '@/app/kit/hooks/useAfterTyping';
import { BackActions } from './BackActions';
import { isCovered } from './covering';
import { Cover } from './Cover';
import { LayerContext } from './LayerContext';
import { openScene } from './secondTouch';
import { useFocusReturn } from './useFocusReturn';
import { leaveAsking, type Place, PlaceContext } from './useUnsavedInput';
import { WindowNameContext } from './useWindowName';

interface WindowProps extends PropsWithChildren {
  /** For screen readers; without it, the title of the header inside. */
  name?: string;
  animation: 'slide' | 'fade' | 'none';
  /** What the back key and Escape do; without it, what a screen inside has registered. */
  onBackPressed?: () => void;
}

const IsUpContext = createContext(true);

/**
 * False during the first drawing of the window around. Android makes views from the inside out, and shows a window as
 * soon as it is made: one that came together with its host would lie beneath it.
 */
export const useIsHostUp = (): boolean => useContext(IsUpContext);

/** A see-through window over everything that stood there before. Open for as long as it is drawn. */
export function Window({ name, animation, onBackPressed, children }: WindowProps) {
  const [actions] = useState(() => new BackActions());
  const [titles, setTitles] = useState<string[]>([]);
  const [place] = useState<Place>({});
  const back = useReadyHandler(
    () => (onBackPressed ? leaveAsking(place, onBackPressed) : void actions.run()),
    { layer: actions },
  );
  const [isUp, setIsUp] = useState(false);
  // eslint-disable-next-line react-hooks/set-state-in-effect -- the second drawing is the purpose
  useLayoutEffect(() => setIsUp(true), []);
  useLayoutEffect(openScene, []);
  useFocusReturn();
  return (
    <Modal
      transparent
      aria-label={name ?? titles.at(-1)}
      // In a browser the key would reach the window below until the movement ends, so there the content moves itself.
      animationType={Platform.OS === 'web' ? 'none' : animation}
      onRequestClose={() => (isCovered(actions) ? undefined : back())}
    >
      {/* The app's own root hears no touch of a window. */}
      <GestureHandlerRootView>
        <LayerContext.Provider value={actions}>
          <WindowNameContext.Provider value={setTitles}>
            <PlaceContext value={place}>
              <IsUpContext value={isUp}>{children}</IsUpContext>
              <Cover />
            </PlaceContext>
          </WindowNameContext.Provider>
        </LayerContext.Provider>
      </GestureHandlerRootView>
    </Modal>
  );
}
