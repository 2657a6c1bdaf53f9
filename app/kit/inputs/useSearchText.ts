import { useEffect, useEffectEvent, useState } from 'react';

/** Milliseconds without typing after which a search starts. */
const PAUSE = 400;

/** The text of a search bar. It is reported when the person pauses, and at once when it is cleared. */
export function useSearchText(given: string | null | undefined, onTextChanged?: (text: string) => void) {
  const initial = given ?? '';
  const [held, setHeld] = useState({ initial, text: initial, reported: initial });
  if (held.initial !== initial) {
    // Our own report may come back while the person is typing on.
    setHeld(initial === held.reported ? { ...held, initial } : { initial, text: initial, reported: initial });
  }
  const { text, reported } = held;

  const report = useEffectEvent(() => {
    setHeld((current) => ({ ...current, reported: text }));
    onTextChanged?.(text);
  });
  useEffect(() => {
    if (text === reported) return undefined;
    const timer = setTimeout(report, PAUSE);
    return () => clearTimeout(timer);
  }, [text, reported]);

  return {
    text,
    canClear: reported !== '',
    change: (typed: string) => setHeld((current) => ({ ...current, text: typed })),
    clear: () => {
      setHeld((current) => ({ ...current, text: '', reported: '' }));
      onTextChanged?.('');
    },
  };
}
