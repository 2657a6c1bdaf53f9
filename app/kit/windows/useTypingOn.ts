/** A phone's keyboard is closed while a notice shows. */
export const useTypingOn = (_end: () => void): void => undefined;
