import { createContext } from 'react';

/** Tells why a map has no ground. The shell gives it: texts live above this level. */
export const PlainMapNotice = createContext('');
