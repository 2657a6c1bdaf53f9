import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { openInput } from '@/KorvaneLib/Database/keptInput';
import { trackFailure } from '@/platform/analytics';

const report = (failure: unknown) => trackFailure(TrackEvent.ACTION_ERROR, 'useKeptInput', failure);

/**
 * Keeps what an editor holds when the app leaves the front, where the phone may end it, until the editor is closed.
 * `read` gives null while nothing has been typed. Without an id there is nothing to keep. What the screen is about to say
 * has happened, such as a punch, is handed to the function that this gives, and shown once that has settled.
 */
export function useKeptInput(id: string | null, read: () => object | null): (input: object) => Promise<void> {
  const editor = useRef<ReturnType<typeof openInput>>(null);
  const keep = async (input: object | null) => {
    if (input) await editor.current?.keep(input).catch(report);
  };
  const keepAll = useEffectEvent(() => void keep(read()));
  useEffect(() => {
    if (!id) return undefined;
    const opened = openInput(id);
    editor.current = opened;
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'background') keepAll();
    });
    return () => {
      subscription.remove();
      editor.current = null;
      opened.close().catch(report);
    };
  }, [id]);
  return keep;
}
