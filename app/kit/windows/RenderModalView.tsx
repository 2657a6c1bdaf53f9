import { type PropsWithChildren, useEffect } from 'react';

import { TrackEvent } from '@/app/constants/events';
import { trackEvent } from '@/platform/analytics';
import type { ModalAnimationType } from './ModalAnimationTypes';
import { ModalWindow } from './ModalWindow';

interface RenderModalViewProps extends PropsWithChildren {
  /** For screen readers, where no header or menu inside names the window. */
  name?: string;
  type?: ModalAnimationType;
  transparent?: boolean;
  paddingTop?: number;
  /** What the back key and Escape do. */
  onBackPressed?: () => void;
  /** It holds no input, and its host takes it down for what a link or a notification opens. */
  givesWay?: boolean;
}

/** Its children in a window of their own, for as long as it is drawn. */
export function RenderModalView({ transparent = true, paddingTop, ...window }: RenderModalViewProps) {
  useEffect(() => {
    trackEvent(TrackEvent.MODAL_SHOWN);
    return () => trackEvent(TrackEvent.MODAL_HIDDEN);
  }, []);
  return <ModalWindow {...window} transparent={transparent} topInset={paddingTop} />;
}
