import { type PropsWithChildren, useState } from 'react';
import { Modal, Platform } from 'react-native';

import { BackActions } from './BackActions';
import { LayerContext } from './LayerContext';
import { useFocusReturn } from './useFocusReturn';

interface WindowProps extends PropsWithChildren {
  animation: 'slide' | 'fade' | 'none';
  /** What the back key and Escape do; without it, what a screen inside has registered. */
  onBackPressed?: () => void;
}

/** A see-through window over everything that stood there before. Open for as long as it is drawn. */
export function Window({ animation, onBackPressed, children }: WindowProps) {
  const [actions] = useState(() => new BackActions());
  useFocusReturn();
  return (
    <Modal
      transparent
      // In a browser the key would reach the window below until the movement ends, so there the content moves itself.
      animationType={Platform.OS === 'web' ? 'none' : animation}
      onRequestClose={() => (onBackPressed ? onBackPressed() : void actions.run())}
    >
      <LayerContext.Provider value={actions}>{children}</LayerContext.Provider>
    </Modal>
  );
}
