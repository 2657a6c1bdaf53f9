import { createContext, type Dispatch, type SetStateAction, useContext, useEffect } from 'react';

/** Sets the names that the screens in a window have given it. The last one counts. */
export const WindowNameContext = createContext<Dispatch<SetStateAction<string[]>> | null>(null);

/** Gives the window around it the name that a screen reader tells when it opens. Headers and menus do it by themselves. */
export function useWindowName(name: string | undefined): void {
  const setNames = useContext(WindowNameContext);
  useEffect(() => {
    if (!name) return undefined;
    setNames?.((names) => [...names, name]);
    return () => setNames?.((names) => names.filter((_, index) => index !== names.lastIndexOf(name)));
  }, [name, setNames]);
}
