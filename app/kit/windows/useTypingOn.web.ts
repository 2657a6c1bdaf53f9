import { useEffect, useEffectEvent } from 'react';

/** Who types on while a notice shows means the field beneath: it has the focus again before the letter is written. */
export function useTypingOn(end: () => void): void {
  const typed = useEffectEvent(({ key }: KeyboardEvent) => {
    if (key.length === 1) end();
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => typed(event);
    window.addEventListener('keydown', listener);
    return () => window.removeEventListener('keydown', listener);
  }, []);
}
