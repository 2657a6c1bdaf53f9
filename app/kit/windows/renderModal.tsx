import type { ComponentType } from 'react';

import type { ModalAnimationType } from './ModalAnimationTypes';
import { ModalWindow } from './ModalWindow';

interface ModalOptions {
  showModal: boolean;
  /** For screen readers, where no header or menu inside names the window. */
  name?: string;
  type?: ModalAnimationType;
  transparent?: boolean;
  /** How much of the backdrop shows above the content. */
  padding?: number;
  /** What the back key and Escape do. */
  onBackPressed?: () => void;
}

/** A component in a window of its own, for a screen to place among its parts. */
export function renderModal<Props extends object>(
  { showModal, padding, transparent = false, ...options }: ModalOptions,
  Content: ComponentType<Props>,
  props: Props,
) {
  if (!showModal) return null;
  return (
    <ModalWindow {...options} transparent={transparent} topInset={padding}>
      <Content {...props} />
    </ModalWindow>
  );
}
