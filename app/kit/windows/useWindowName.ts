import { createContext, useContext, useEffect } from 'react';

export const WindowNameContext = createContext<((name: string) => void) | null>(null);

/** Gives the window around it the name that a screen reader tells when it opens. Headers and menus do it by themselves. */
export function useWindowName(name: string | undefined): void {
  const setName = useContext(WindowNameContext);
  useEffect(() => {
    if (name) setName?.(name);
  }, [name, setName]);
}
