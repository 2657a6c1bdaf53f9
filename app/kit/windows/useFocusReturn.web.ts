import { useEffect, useState } from 'react';

/** Once the window has closed, the keyboard goes on from the control that opened it. */
export function useFocusReturn(): void {
  const [opener] = useState(() => document.activeElement);
  useEffect(
    () => () => {
      const holder = document.activeElement;
      if (holder === document.body) {
        if (opener instanceof HTMLElement) opener.focus();
      } else if (holder instanceof HTMLElement) {
        // Another window has the focus already. React Native's own is about to give it to the opener all the same.
        queueMicrotask(() => holder.focus());
      }
    },
    [opener],
  );
}
