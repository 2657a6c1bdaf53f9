import { createContext } from 'react';

/** Hears of each window that opens further inside, and gives the function that hears when it closes. */
export const WindowsInsideContext = createContext<(() => () => void) | null>(null);
