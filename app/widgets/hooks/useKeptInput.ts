import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { openInput } from '@/KorvaneLib/Database/keptInput';
import { trackFailure } from '@/platform/analytics';

const report = (failure: unknown) => trackFailure(TrackEvent.ACTION_ERROR, 'useKeptInput', failure);

/**
 * Keeps what an editor holds when the app leaves the front, where the phone may end it, until the editor is closed.
 * `read` gives null while nothing has been typed. Without an id there is nothing to keep.
 */
export function useKeptInput(id: string | null, read: () => object | null): void {
  const readInput = useEffectEvent(read);
  useEffect(() => {
    if (!id) return undefined;
    const editor = openInput(id);
    const subscription = AppState.addEventListener('change', (state) => {
      const input = state === 'background' ? readInput() : null;
      if (input) editor.keep(input).catch(report);
    });
    return () => {
      subscription.remove();
      editor.close().catch(report);
    };
  }, [id]);
}
