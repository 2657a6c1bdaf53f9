import { useState } from 'react';

interface Held<Value> {
  stored: Value;
  text?: string;
  /** Set once the text was handed on to be stored. */
  handedOn?: { value: Value };
}

/**
 * The text that was typed over a stored value. It stays as it was typed ("2.50" for 2.5) until the value is changed by
 * somebody else, or couldn't be stored. While the person is still typing, no change replaces it.
 */
export function useTypedOver<Value extends string | number | null>(stored: Value) {
  const [held, setHeld] = useState<Held<Value>>({ stored });
  if (held.stored !== stored) {
    const isOwn = !held.handedOn || held.handedOn.value === stored;
    setHeld(isOwn ? { ...held, stored } : { stored });
  }
  return {
    /** Undefined as long as the stored value is to be shown. */
    text: held.text,
    type: (text: string) => setHeld((now) => ({ stored: now.stored, text })),
    forget: () => setHeld((now) => ({ stored: now.stored })),
    /** `store` gives false, perhaps later, when the value couldn't be stored. */
    async handOn(text: string, value: Value, store: () => unknown): Promise<void> {
      const handedOn = { value };
      setHeld((now) => ({ stored: now.stored, text, handedOn }));
      if ((await store()) === false)
        setHeld((now) => (now.handedOn === handedOn ? { stored: now.stored } : now));
    },
  };
}
