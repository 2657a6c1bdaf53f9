import { useState } from 'react';

import type { TaskCompletionRequest } from './completionDraft';
import { MultipleTasksCompletionScreen } from './MultipleTasksCompletionScreen';

/** For a screen that completes tasks: `complete` opens the window, which the screen draws. */
export function useTaskCompletion(onCompleted?: () => void) {
  const [request, complete] = useState<TaskCompletionRequest | null>(null);
  const closed = (isCompleted?: boolean) => {
    complete(null);
    if (isCompleted) onCompleted?.();
  };
  return {
    complete,
    completionWindow: request ? <MultipleTasksCompletionScreen {...request} onModalClosed={closed} /> : null,
  };
}
