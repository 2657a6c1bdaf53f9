import { type ReactElement, useSyncExternalStore } from 'react';

import { FailureBoundary } from '@/app/kit/layouts/FailureBoundary';
import { RenderModalView } from './RenderModalView';

let open: { content: ReactElement; close: () => void } | null = null;
const listeners = new Set<() => void>();

function show(next: typeof open): void {
  open = next;
  for (const listener of [...listeners]) listener();
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * Opens a window over the whole screen for a row of a list: it stays when a download takes the row away. `draw` gets the
 * function that closes it. A second tap on the row opens no second one.
 */
export function openLastingWindow(draw: (close: () => void) => ReactElement): void {
  if (open) return;
  const close = () => show(null);
  show({ content: draw(close), close });
}

/** The root draws it once. */
export function LastingWindowHost() {
  const shown = useSyncExternalStore(subscribe, () => open);
  return shown ? (
    <RenderModalView paddingTop={0} transparent={false}>
      <FailureBoundary place="LastingWindow" onClose={shown.close}>
        {shown.content}
      </FailureBoundary>
    </RenderModalView>
  ) : null;
}
