import { type PropsWithChildren, useState } from 'react';
import { Modal, Platform } from 'react-native';

import { useKeyHandler } from '@/app/kit/hooks/useAfterTyping';
import { BackActions } from './BackActions';
import { LayerContext } from './LayerContext';
import { useFocusReturn } from './useFocusReturn';
import { WindowNameContext } from './useWindowName';

interface WindowProps extends PropsWithChildren {
  /** For screen readers; without it, the title of the header inside. */
  name?: string;
  animation: 'slide' | 'fade' | 'none';
  /** What the back key and Escape do; without it, what a screen inside has registered. */
  onBackPressed?: () => void;
}

/** A see-through window over everything that stood there before. Open for as long as it is drawn. */
export function Window({ name, animation, onBackPressed, children }: WindowProps) {
  const [actions] = useState(() => new BackActions());
  const [titles, setTitles] = useState<string[]>([]);
  const back = useKeyHandler(() => (onBackPressed ? onBackPressed() : void actions.run()));
  useFocusReturn();
  return (
    <Modal
      transparent
      aria-label={name ?? titles.at(-1)}
      // In a browser the key would reach the window below until the movement ends, so there the content moves itself.
      animationType={Platform.OS === 'web' ? 'none' : animation}
      onRequestClose={back}
    >
      <LayerContext.Provider value={actions}>
        <WindowNameContext.Provider value={setTitles}>{children}</WindowNameContext.Provider>
      </LayerContext.Provider>
    </Modal>
  );
}
