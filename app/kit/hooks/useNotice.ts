import { useEffect, useState } from 'react';

const SHOWN = 2000;

/** Whether a short notice shows, and the ways to show and to end it. It goes by itself, too. */
export function useNotice(): [isShown: boolean, show: () => void, end: () => void] {
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    if (!isShown) return;
    const timer = setTimeout(() => setIsShown(false), SHOWN);
    return () => clearTimeout(timer);
  }, [isShown]);
  return [isShown, () => setIsShown(true), () => setIsShown(false)];
}
