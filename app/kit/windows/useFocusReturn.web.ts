import { useEffect, useState } from 'react';

/** Once the window has closed, the keyboard goes on from the control that opened it. */
export function useFocusReturn(): void {
  const [opener] = useState(() => document.activeElement);
  useEffect(
    () => () => {
      // Another window may have taken the focus meanwhile.
      if (document.activeElement === document.body && opener instanceof HTMLElement) opener.focus();
    },
    [opener],
  );
}
