import type { ReactElement } from 'react';
import { BehaviorSubject } from 'rxjs';

import { useHook } from '@/app/kit/hooks/useHook';
import { FailureBoundary } from '@/app/kit/layouts/FailureBoundary';
import { RenderModalView } from './RenderModalView';

const shown = new BehaviorSubject<ReactElement | null>(null);
const close = () => shown.next(null);

/**
 * Opens a window over the whole screen for a row of a list: it stays when a download takes the row away. `draw` gets the
 * function that closes it. A second tap on the row opens no second one.
 */
export function openLastingWindow(draw: (close: () => void) => ReactElement): void {
  if (!shown.value) shown.next(draw(close));
}

/** The root draws it once. */
export function LastingWindowHost() {
  const content = useHook(shown);
  return content ? (
    <RenderModalView paddingTop={0} transparent={false}>
      <FailureBoundary place="LastingWindow" onClose={close}>
        {content}
      </FailureBoundary>
    </RenderModalView>
  ) : null;
}
