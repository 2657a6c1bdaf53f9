/** The phone does it by itself. */
export const useFocusReturn = (): void => undefined;
